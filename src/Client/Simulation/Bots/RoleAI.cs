using System.Collections.Generic;

namespace Game;

/// <summary>What a bot has in mind: where it goes, whom it fights and whom it flees.</summary>
public sealed partial class RoleAI : WorldObjectAI
{
    /// <summary>Each enemy near that has hurt the bot makes it so much bolder.</summary>
    private static readonly Fix s_Fix = Fix.Ratio(13, 10);

    public readonly RoleModel model;
    public AIBrain? brain;

    /// <summary>Where it turns on its way to <see cref="targetCoord"/>.</summary>
    public readonly List<MapNode> wayPoints = new(20);

    public Role? AttackTarget;
    public Role? EscapeTarget;

    /// <summary><see cref="FixVec3.None"/> when it goes nowhere.</summary>
    public FixVec3 targetCoord = FixVec3.None;

    /// <summary>The enemies that it saw when it last thought.</summary>
    public readonly List<Role> EnemyAround = [];

    /// <summary>How strong it feels.</summary>
    public Fix AIAttackNature = 1;

    /// <summary>Has only the player of this machine for an enemy.</summary>
    public bool IsTestAI;

    /// <summary>Frames in which it keeps its direction.</summary>
    public int AngleLockCounter;

    public RoleAI(RoleModel model) => this.model = model;

    public override void Init()
    {
        brain = new(model.owner);
        brain.Init();
    }

    public override void Simulate()
    {
        if (!GameMain.s_gameLogic.HasPreOver()) return;
        if (AngleLockCounter > 0) AngleLockCounter--;
        brain?.Simulate();
    }

    public Fix GetBattleAbility()
    {
        int luck = MathUtil.Random(90, 110, RandomType.Role_GetBattleAbility, WorldObjectType.Role, model.owner.id);
        Fix ability = model.GetHpBattleAbility() * AIAttackNature;
        ability *= getHateValue();
        return ability * (luck / Fix.R);
    }

    private Fix getHateValue()
    {
        Fix hate = 1;
        foreach (Role enemy in EnemyAround)
        {
            if (model.HasHurt(enemy.id)) hate *= s_Fix;
        }
        return hate;
    }

    public Fix getNature() => AIAttackNature;
}
