using System.Collections.Generic;
using QVEngine.LuaType;

namespace Game;

/// <summary>
/// What the battle is about: its teams, clock, end and result. The match asks it, and events of roles reach it. This one
/// has no rules.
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

    /// <summary>The star over the heads of those who carry one; nothing without stars.</summary>
    public virtual string? GetTopStarModelPath() => null;
    public virtual List<int>? GetSkillToolIDs() => null;
    public virtual int RandomSkillToolID(int roleID) => -1;

    /// <summary>Before the scene and the roles are made ready.</summary>
    public virtual void ProcessTeams(MatchMeta meta) { }

    /// <summary>Once they are.</summary>
    public virtual void ProcessRoles(MatchMeta meta) { }

    /// <summary>Turns those who begin on the far side.</summary>
    public virtual void AdjustRoles() { }

    public virtual bool IsMatchExtra() => false;

    /// <summary>Nothing is simulated any more.</summary>
    public virtual bool IsTimeUp() => false;
    public virtual void TimeUp() { }

    public virtual int GetTimeSecondTotal() => 0;

    /// <summary>What the battle's clock shows.</summary>
    public virtual int GetTimeSecondShow() => 0;
    public virtual int GetTimeSecondLeft(int logicFrame) => 0;
    public virtual int GetFrameTotal() => 0;
    public virtual int GetFrameMatch() => 0;
    public virtual int GetFrameExtra() => 0;
    public virtual int GetResult() => 0;

    public virtual void BeforeSimulate() { }
    public virtual void Simulate() { }
    public virtual void AfterSimulate() => GameUtil.SendNotification_StrObject(GameNotification.C2L_SimulateFinish, null, false);

#pragma warning disable RS0030 // A picture's time.
    public virtual void Render(float dt) { }
#pragma warning restore RS0030

    public virtual void RoleStarPowerUpdateHandler() { }
    public virtual void RoleStarCommitHandler(Role role, ObjectDictionary data) { }
    public virtual void RoleUseStarSkillHandler(Role role, ObjectDictionary data) { }

    /// <summary>Whoever is hurt in the grass is seen there for a while.</summary>
    public void RoleDamageHPHandler(ObjectDictionary data)
    {
        if (!data.TryGetInt(EventKey.RoleID, out int id) || GameLogic.s_roles.Get(id) is not { } role) return;
        role.model.GetGrassState()?.SetVisibleFromAttack(true);
        roleDamageHP(data, role);
    }

    protected virtual void roleDamageHP(ObjectDictionary data, Role role) { }

    public virtual void RoleStartDeadHandler(Role role) { }
    public virtual void RoleEndDeadHandler(Role role) { }

    /// <summary>The time is up, but nobody has won.</summary>
    public virtual void MatchStartExtraHandler() { }

    /// <summary>A role has brought its star home.</summary>
    public virtual void updateStarCount(int roleId) { }

    /// <summary>Puts each role on a spawn mark of its own. The marks that were drawn are first in their list from then on.</summary>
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
