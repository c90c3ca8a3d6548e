namespace Game;

/// <summary>The simulated state of a summoned creature.</summary>
public sealed class SummonModel() : RoleModel(new SummonStateDead())
{
    public new SummonMeta meta => (SummonMeta)base.meta;

    /// <summary>Number of logic frames since the creature was summoned.</summary>
    public int frameCurrent;

    /// <summary>The creature's lifetime in logic frames, or -1 if it stays until it dies.</summary>
    public int frameTotal;

    /// <summary>Copied from the config tables, so that scripts can read it. The client itself doesn't use it.</summary>
    public bool isCollide;

    public new Summon owner => (Summon)base.owner;

    internal override int FramesLeft => frameTotal == -1 ? base.FramesLeft : System.Math.Min(base.FramesLeft, frameTotal - frameCurrent);

    // Does nothing, because summoned creatures don't regenerate.
    public override void initStateRecovery() { }

    /// <summary>
    /// Makes the creature appear at a position, or at the nearest one where it can stand. If it is already in the battle, moves it there.
    /// </summary>
    public void Reset(FixVec3 coord, int lifeTime, bool isCollide)
    {
        if (Alive && !HasState(StateType.Dead) && owner.IsInBattle) LeavePlace();
        else
        {
            BecomeNew();
            GameMain.s_gameRole.summonPool.Use(owner);
        }
        frameCurrent = 0;
        frameTotal = lifeTime;
        this.isCollide = isCollide;
        GameLogic.s_roles.Add(owner);
        view.Try(static view => view.SetActive(true));
        Appear(coord);
    }

    private void Appear(FixVec3 coord)
    {
        CollisionManager map = GameLogic.s_collision;
        coord = map.GetNearStandingPos(coord, Lv);
        TerInfo ground = map.GetPosTerrain(coord.x, coord.z, true);
        CollideConfig_Fix? body = ground.body;
        Fix y = 0;
        StateType state = LandingPlace.On(ground, meta.height, ref y);
        owner.ChangePos(new(coord.x, y, coord.z));
        nextAimY = y;
        // The creature may still touch an obstacle, because the walkability map is coarse.
        collision!.CheckStrength = true;
        // Scripts expect this event before all others of the role, such as RoleEnterHighLand.
        owner.SendReady();
        LandingPlace.Enter(this, state, body);
    }

    /// <summary>Removes the creature from the battle.</summary>
    public void Remove()
    {
        GameLogic.s_roles.Remove(owner);
        view.Try(static view => view.SetActive(false));
    }

    public override void Simulate()
    {
        base.Simulate();
        frameCurrent++;
        if (frameTotal != -1 && frameCurrent >= frameTotal) Remove();
    }
}
