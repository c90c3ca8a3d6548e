namespace Game;

/// <summary>A role's simulated state: HP and energy, attributes, states, and the stars it carries.</summary>
public partial class RoleModel : WorldObjectModel
{
    /// <summary>The role that last threw this one into the air.</summary>
    public Role? triggerBounceRole;

    public new RoleMeta meta { get => (RoleMeta)base.meta; set => base.meta = value; }
    public new Role owner { get => (Role)base.owner; set => base.owner = value; }
    public new RoleView? view { get => (RoleView?)base.view; set => base.view = value; }
    public new RoleAI? ai { get => (RoleAI?)base.ai; set => base.ai = value; }
    public new RoleCollision? collision { get => (RoleCollision?)base.collision; set => base.collision = value; }
    public new RoleCurve? curve { get => (RoleCurve?)base.curve; set => base.curve = value; }

    /// <summary>
    /// The radius within which the role picks up food and stars. If it is 0, the role can't pick them up. Doesn't apply to tools.
    /// </summary>
    public Fix CatchRadius { get; set; }

    public FixVec3 BornPos { get; set; }
    public int BornFacing { get; set; } = 90;

    /// <summary>Used only by scripts.</summary>
    public int randomStarSkillId { get; set; }

    public int GetMetaId() => meta.id;

    public override void Init()
    {
        Life = GameLogic.s_match.matchMeta.life_max;
        base.Init();
    }

    public override void initProperty()
    {
        base.initProperty();
        Hp = 0;
        Energy = 0;
        KillCount = 0;
        DeadReason = HurtType.None;
        DeadAttacker = null;
        DeadCount = 0;
        AssistKillCount = 0;
        Star = 0;
        randomStarSkillId = 0;
        IsMeGetStar = 0;
    }

    public override void initStatus()
    {
        base.initStatus();
        triggerBounceRole = null;
    }

    public override void initMeta()
    {
        base.initMeta();
        owner.Reset(meta);
        // During the first initialization, the collision component doesn't exist yet.
        if (collision != null) collision.CheckStrength = true;
        RefreshMaxHP();
        SetHP(meta.hp_max);
        RefreshMaxEnergy();
        SetEnergy(meta.energy_max);
        RefreshMaxCharge();
        RefreshCatchRadius();
    }

    public override void initState()
    {
        base.initState();
        initStateRecovery();
    }

    public virtual void initStateRecovery() => StartRecovery();

    public override void initAI()
    {
        base.initAI();
        if (!owner.IsAI()) return;
        ai = new RoleAI(this);
        ai.Init();
        AttrAngleResetCounterThreshold = 15;
    }

    public override void initCollision()
    {
        base.initCollision();
        collision = new RoleCollision(this);
        collision.Init();
    }

    public override void initCurve()
    {
        base.initCurve();
        curve = new RoleCurve(this);
    }

    public override void Destroy()
    {
        base.Destroy();
        ai?.Destroy();
        ClearHurt();
    }

    public override void BeforeSimulate()
    {
        IsMeGetStar = 0;
        base.BeforeSimulate();
    }

    public override void beforeSimulate_Move()
    {
        base.beforeSimulate_Move();
        ResetAngle();
        RefreshTerrain();
    }

    public override void Simulate()
    {
        base.Simulate();
        ai?.Simulate();
        if (collision is { HasDashed: false }) collision.CheckStrength = false;
    }

    public void RefreshCatchRadius()
    {
        if (meta != null) CatchRadius = Raised(meta.collect_radius, AttrCollectRadiusBonus);
    }

    /// <summary>Turns the role towards another one.</summary>
    public void FaceTo(Role role)
    {
        FixVec3 way = role.model.coord - coord;
        ChangeFacing(MathUtil.FAtan2(way.z, way.x));
    }
}
