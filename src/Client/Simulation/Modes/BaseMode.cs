using System.Collections.Generic;
using QVEngine.LuaType;

namespace Game;

/// <summary>
/// The base class of game modes. A mode defines the teams, the clock, and how a battle ends. The base class itself has no rules.
/// </summary>
public partial class BaseMode
{
    public GameModeMeta meta = null!;
    public MatchMeta metaMatch = null!;

    public virtual void LoadRes(Dictionary<string, int> mapNames) { }

    public virtual void Init(GameModeMeta metaMode, MatchMeta metaMatch)
    {
        meta = metaMode;
        this.metaMatch = metaMatch;
    }

    public virtual PoisonManager? GetPoisionManager() => null;

    /// <summary>Returns the path of the model shown above roles that carry a star, or null if there is none.</summary>
    public virtual string? GetTopStarModelPath() => null;
    public virtual List<int>? GetSkillToolIDs() => null;
    public virtual int RandomSkillToolID(int roleID) => -1;

    /// <summary>Called before the scene and the roles are initialized.</summary>
    public virtual void ProcessTeams(MatchMeta meta) { }

    /// <summary>Called after the scene and the roles have been initialized.</summary>
    public virtual void ProcessRoles(MatchMeta meta) { }

    /// <summary>Called before the battle starts. Modes with teams override this to make the teams face each other.</summary>
    public virtual void AdjustRoles() { }

    public virtual bool IsMatchExtra() => false;

    /// <summary>Returns whether the battle is over. If it is, the simulation stops.</summary>
    public virtual bool IsTimeUp() => false;
    public virtual void TimeUp() { }

    public virtual int GetTimeSecondTotal() => 0;

    /// <summary>Returns the number of seconds shown on the battle's clock.</summary>
    public virtual int GetTimeSecondShow() => 0;
    public virtual int GetTimeSecondLeft(int logicFrame) => 0;
    public virtual int GetFrameTotal() => 0;
    public virtual int GetFrameMatch() => 0;
    public virtual int GetFrameExtra() => 0;
    public virtual int GetResult() => 0;

    public virtual void BeforeSimulate() { }
    public virtual void Simulate() { }
    public virtual void AfterSimulate() => GameUtil.SendNotification_StrObject(GameNotification.C2L_SimulateFinish, null, false);

#pragma warning disable RS0030 // The duration of a rendered frame.
    public virtual void Render(float dt) { }
#pragma warning restore RS0030

    public virtual void RoleStarPowerUpdateHandler() { }
    public virtual void RoleStarCommitHandler(Role role, ObjectDictionary data) { }
    public virtual void RoleUseStarSkillHandler(Role role, ObjectDictionary data) { }

    /// <summary>Called when a role has lost HP. If it is hiding in grass, it becomes visible for a short time.</summary>
    public void RoleDamageHPHandler(ObjectDictionary data)
    {
        if (!data.TryGetInt(EventKey.RoleID, out int id) || GameLogic.s_roles.Get(id) is not { } role) return;
        role.model.GetGrassState()?.SetVisibleFromAttack(true);
        roleDamageHP(data, role);
    }

    protected virtual void roleDamageHP(ObjectDictionary data, Role role) { }

    public virtual void RoleStartDeadHandler(Role role) { }
    public virtual void RoleEndDeadHandler(Role role) { }

    /// <summary>
    /// Tells the scripts that a role has lost its last life, if it is the player's own or the player has already been eliminated.
    /// </summary>
    protected static void SendElimination(Role role)
    {
        if (role.IsPlayer()) GameMain.s_cameraController.Try(static camera => camera.SetFollowTarget(null));
        else if (GameLogic.s_roles.player is not { } player || !player.IsPlayer() || player.model.Life > 0) return;

        StringIntDictionary body = GameMain.s_pool.RetrieveStrIntDictionary();
        if (role.IsPlayer() && role.Rank > 0) body.SetValue("rank", role.Rank);
        body.SetValue("dead", role.id);
        body.SetValue("reason", (int)role.model.DeadReason);
        if (role.model.DeadAttacker is { } killer) body.SetValue("killer", killer.id);
        GameUtil.SendNotification_StrInt(GameNotification.C2L_RoleDead, body, true);
    }

    /// <summary>Called when a script sends <see cref="EventMessageType.MatchStartExtra"/>. This event doesn't extend the match itself.</summary>
    public virtual void MatchStartExtraHandler() { }

    /// <summary>Called when a role has delivered a star.</summary>
    public virtual void updateStarCount(int roleId) { }

    /// <summary>Shuffles the map's list of spawn points, and moves each role to one of them.</summary>
    protected void randomRolePosition()
    {
        GameConfig config = GameMain.s_gameConfig;
        int roles = GameLogic.s_roles.RoleCount, marks = config.GetRoleGeneraterCount();
        if (marks < roles)
        {
            GameUtil.LogError($"BaseMode.randomRolePosition: Role generater num: {marks} less than role num: {roles}", GameUtil.CHANNEL_COMMON, true);
            return;
        }
        for (int i = 0; i < roles; i++)
            config.SwapRoleGeneraterByIndex(MathUtil.Random(i, marks - 1, RandomType.Role_Pos, WorldObjectType.Role, 0), i);
        for (int i = 0; i < roles; i++)
        {
            RoleGeneraterConfig_Fix mark = config.GetRoleGeneraterByIndex(i)!;
            GameLogic.s_roles.GetByIndex(i)!.ChangePos(new(mark.x, 0, mark.z));
        }
    }
}
