using System.Collections.Generic;

namespace Game;

/// <summary>A bot's memory: its destination, the enemy it attacks and the enemy it is fleeing from.</summary>
public sealed partial class RoleAI : WorldObjectAI
{
    /// <summary>
    /// For each nearby enemy that has hit the bot, the bot's estimate of its own strength is multiplied by this factor. This makes the bot
    /// fight back.
    /// </summary>
    private static readonly Fix s_Fix = Fix.Ratio(13, 10);

    /// <summary>Number of logic frames after the end of a fight until the bot becomes restless.</summary>
    private const int Patience = 150;

    /// <summary>The minimum aggressiveness of a restless bot. High enough that it always attacks an enemy that is as strong as itself.</summary>
    private static readonly Fix s_restlessNature = Fix.Ratio(6, 5);

    public readonly RoleModel model;
    public AIBrain? brain;

    /// <summary>The remaining turning points of the path to <see cref="targetCoord"/>. Empty if the bot can run straight there.</summary>
    public readonly List<MapNode> wayPoints = new(20);

    public Role? AttackTarget;
    public Role? EscapeTarget;

    /// <summary>The position to which the bot is running, or <see cref="FixVec3.None"/>.</summary>
    public FixVec3 targetCoord = FixVec3.None;

    /// <summary>The visible enemies that were near the bot when it last looked around.</summary>
    public readonly List<Role> EnemyAround = [];

    /// <summary>
    /// The bot's aggressiveness. The bot multiplies its estimate of its own strength by this, so a higher value makes it attack stronger
    /// enemies.
    /// </summary>
    public Fix AIAttackNature = 1;

    /// <summary>Whether the bot only attacks the local player. Only for solo battles: online, clients would desync.</summary>
    public bool IsTestAI;

    /// <summary>Remaining number of logic frames for which the bot keeps its direction.</summary>
    public int AngleLockCounter;

    private int _calmFrames;

    /// <summary>
    /// Whether the bot hasn't fought for a while. It then looks for enemies and becomes more aggressive. Otherwise, the last bots would avoid
    /// each other until the poison drives them together.
    /// </summary>
    public bool IsRestless => _calmFrames >= Patience;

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
        _calmFrames = model.HasState(StateType.Fight) ? 0 : _calmFrames + 1;
        brain?.Simulate();
    }

    public Fix GetBattleAbility()
    {
        int luck = MathUtil.Random(90, 110, RandomType.Role_GetBattleAbility, WorldObjectType.Role, model.owner.id);
        Fix nature = IsRestless ? FixMath.Max(AIAttackNature, s_restlessNature) : AIAttackNature;
        Fix ability = model.GetHpBattleAbility() * nature;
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
