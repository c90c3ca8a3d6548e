using QVEngine.LuaType;

namespace Game;

/// <summary>
/// A death: it is credited, carried out, counted down and, if the role has a life left, undone. In a flight or under the
/// ground nobody dies, so there the death waits.
/// </summary>
public class RoleStateDead : WorldObjectStateDead
{
    // Never emptied.
    private readonly ObjectDictionary tempData = new();
    private readonly StringIntDictionary tempParam = new();

    protected RoleModel model = null!;
    protected Role role = null!;
    private int frameRevive;
    private int frameTick;
    private bool isNeedRevive;

    /// <summary>The death has been carried out.</summary>
    private bool isDeadNow;
    private bool _isOver;

    private static MatchMeta Match => GameLogic.s_match.matchMeta;

    public override void Init(WorldObjectModel model)
    {
        base.Init(model);
        this.model = (RoleModel)model;
        role = this.model.owner;
        isNeedRevive = false;
        _isOver = false;
        isDeadNow = model.EnableDead;
        frameRevive = Match.revive_frame;
        Reset();
        if (isDeadNow) deadStart();
    }

    public override void Reset() => frameTick = 0;

    public override void Simulate()
    {
        if (_isOver) return;
        if (!isDeadNow && model.EnableDead)
        {
            isDeadNow = true;
            deadStart();
        }
        frameTick++;
        if (isNeedRevive && frameTick % GameConst.logicFramesPerSecond == 0)
            deadUpdate(frameTick / GameConst.logicFramesPerSecond, false, frameTick >= frameRevive);
        if (!isDeadNow || frameTick < frameRevive) return;

        _isOver = true;
        deadEnd();
        if (isNeedRevive) reviveStart();
    }

    protected virtual void deadStart()
    {
        Credit();
        role.AssistKill();
        role.Die(model.DeadReason);
        if (Match.life_max > 0) model.Life--;
        isNeedRevive = Match.life_max <= 0 || model.Life > 0;
        if (isNeedRevive) deadUpdate(0, true, false);
        GameLogic.s_match.mode.RoleStartDeadHandler(role);
    }

    private void Credit()
    {
        model.DeadReason = HurtType.None;
        model.DeadAttacker = null;
        if (!model.HasHurts()) return;

        HurtInfo last = model.listHurtInfos[^1];
        if (last.typeHurt == HurtType.RoleAttack && GameLogic.s_roles.Get(last.attackerID) is { } attacker)
        {
            model.DeadAttacker = attacker;
            attacker.Kill(role);
            tempData.SetInt(EventKey.RoleID, attacker.id);
            tempData.SetInt(EventKey.RoleAttackerID, attacker.id);
            tempData.SetInt(EventKey.RoleVictimID, role.id);
            GameMain.s_eventManager.Send((int)EventMessageType.RoleKillComplete, tempData);
            if (!IsCreature(attacker) && !IsCreature(role))
            {
                StringIntDictionary body = GameMain.s_pool.RetrieveStrIntDictionary();
                body.SetValue(EventKey.RoleID, attacker.id);
                body.SetValue(EventKey.RoleVictimID, role.id);
                GameUtil.SendNotification_StrInt("C2L_RoleKillComplete", body, true);
            }
        }
        model.DeadReason = last.typeHurt;
    }

    private static bool IsCreature(Role role) => role.IsNeutral() || role.IsSummon();

    /// <param name="second">Since the death began.</param>
    protected virtual void deadUpdate(int second, bool isReviveOpen, bool isReviveClose)
    {
        if (role.IsPlayer())
        {
            if (isReviveOpen) revivePanelOpen();
            if (isReviveClose) revivePanelClose();
            else UIManager.s_instance?.RefreshDeadContainer(1, 1, second);
        }
        else if (role.IsTeammate())
        {
            tempParam.SetValue("id", role.id);
            tempParam.SetValue("index", model.TeamIndex);
            tempParam.SetValue("time", second);
            GameUtil.SendNotification_StrInt("RoleDeadUpdate", tempParam, false);
        }
    }

    protected virtual void revivePanelOpen()
    {
        tempParam.SetValue(EventKey.C2L_RoleID, role.id);
        tempParam.SetValue(EventKey.C2L_RoleDeadReason, (int)model.DeadReason);
        GameUtil.SendNotification_StrInt("RoleReviveOpen", tempParam, false);
    }

    protected virtual void revivePanelClose() => GameUtil.SendNotification_StrInt("RoleReviveClose", null, false);

    /// <summary>Without a life left a role stays dead. Creatures leave the battle instead.</summary>
    protected virtual void deadEnd()
    {
        GameLogic.s_match.mode.RoleEndDeadHandler(role);
        if (isNeedRevive || IsCreature(role)) model.EndDead();
    }

    protected virtual void reviveStart() => model.StartRevive();
}
