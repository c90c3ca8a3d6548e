using QVEngine.LuaType;

namespace Game;

/// <summary>"Last one standing": every role fights for itself, while poison spreads from the borders of the map.</summary>
public class JediMode : BaseMode
{
    private const int NoLimit = -1;

    public new JediModeMeta meta => (JediModeMeta)base.meta;
    public readonly PoisonManager poisonManager = new();

    public override PoisonManager GetPoisionManager() => poisonManager;

    /// <summary>Initializes the poison and places the roles. Both need the map, which has been loaded by now.</summary>
    public override void ProcessRoles(MatchMeta meta)
    {
        poisonManager.Reset(this.meta);
        randomRolePosition();
    }

    public override int GetTimeSecondTotal() => NoLimit;
    public override int GetTimeSecondShow() => GameLogic.GetCurTimeSecondPassed();
    public override int GetTimeSecondLeft(int logicFrame) => NoLimit;
    public override int GetFrameTotal() => NoLimit;
    public override int GetFrameMatch() => NoLimit;
    public override int GetFrameExtra() => NoLimit;

    public override void BeforeSimulate() => poisonManager.BeforeSimulate();
    public override void Simulate() => poisonManager.Simulate();

#pragma warning disable RS0030 // The duration of a rendered frame.
    public override void Render(float dt) => poisonManager.Render(dt);
#pragma warning restore RS0030

    protected override void roleDamageHP(ObjectDictionary data, Role role)
    {
        if (!IsLog(GameLogType.Event_RoleDamageHP, role)) return;
        string attacker = data.TryGetInt(EventKey.RoleAttackerID, out int id)
            ? $"Role attacker id: {id}, Role attacker name: {GameLogic.s_roles.Get(id)?.name}"
            : "No attacker !";
        Log($"RoleDamageHPHandler: Role id: {role.id}, Role name: {role.name}, {attacker}");
    }

    /// <summary>Eliminates the killed role if it has no lives left. Its rank is the number of remaining roles plus one.</summary>
    public override void RoleStartDeadHandler(Role role)
    {
        if (role.model.Life <= 0 && !role.IsNeutral() && !role.IsSummon()) GoOut(role);
        if (IsLog(GameLogType.Event_RoleStartDead, role)) Log($"RoleStartDeadHandler: Role id: {role.id}, Role name: {role.name}");
    }

    private static void GoOut(Role role)
    {
        RoleManager roles = GameLogic.s_roles;
        int alive = roles.AliveCount;
        role.Rank = alive + 1;
        if (alive == 1)
        {
            roles.SetWinner();
            GameUtil.SendNotification_StrObject(GameNotification.C2L_QuitFight, null, false);
            return;
        }
        SendElimination(role);
    }

    private static bool IsLog(GameLogType type, Role role) => GameLog.s_logEnable && GameLog.IsLogSkill(type, role.id);
    private static void Log(string text) => GameUtil.LogInfo("JediMode." + text, GameUtil.CHANNEL_SKILL, true);
}
