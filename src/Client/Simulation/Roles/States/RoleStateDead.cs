using QVEngine.LuaType;

namespace Game;

/// <summary>
/// The state of a dead role. Credits the killer and, if the role has lives left, makes it respawn after the respawn time. The death of a
/// role in the air or in a hole is postponed until it is back on the ground.
/// </summary>
public class RoleStateDead : WorldObjectStateDead
{
    // Event parameters. They are reused without being cleared, so listeners and scripts also receive values from earlier events.
    private readonly ObjectDictionary _tempData = new();
    private readonly StringIntDictionary _tempParam = new();

    public new RoleModel model => (RoleModel)base.model;
    protected Role role => model.owner;
    private int _frameRevive;
    private int _frameTick;
    private bool _isNeedRevive;

    /// <summary>Whether the role has died. False while its death is postponed.</summary>
    private bool _isDeadNow;
    private bool _isOver;

    /// <summary>Logic frames until the body vanishes from its place, or int.MaxValue if it stays until the end of the battle.</summary>
    internal int FramesLeft => _isNeedRevive || IsCreature(role) ? _frameRevive - _frameTick : int.MaxValue;

    private static MatchMeta Match => GameLogic.s_match.matchMeta;

    public override void Init()
    {
        base.Init();
        _isNeedRevive = false;
        _isOver = false;
        _isDeadNow = model.EnableDead;
        _frameRevive = Match.revive_frame;
        if (_isDeadNow) deadStart();
    }

    public override void Reset() => _frameTick = 0;

    public override void Simulate()
    {
        if (_isOver) return;
        if (!_isDeadNow)
        {
            if (!model.EnableDead) return;
            _isDeadNow = true;
            deadStart();
        }
        _frameTick++;
        bool isEnd = _frameTick >= _frameRevive;
        if (_isNeedRevive && (isEnd || _frameTick % GameConst.logicFramesPerSecond == 0))
            deadUpdate(_frameTick / GameConst.logicFramesPerSecond, false, isEnd);
        if (!isEnd) return;

        _isOver = true;
        deadEnd();
        if (_isNeedRevive) reviveStart();
    }

    protected void deadStart()
    {
        Credit();
        role.AssistKill();
        role.Die(model.DeadReason);
        if (!IsCreature(role))
        {
            if (Match.life_max > 0) model.Life--;
            _isNeedRevive = Match.life_max <= 0 || model.Life > 0;
            if (_isNeedRevive) deadUpdate(0, true, false);
        }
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
            _tempData.SetInt(EventKey.RoleID, attacker.id);
            _tempData.SetInt(EventKey.RoleAttackerID, attacker.id);
            _tempData.SetInt(EventKey.RoleVictimID, role.id);
            GameMain.s_eventManager.Send((int)EventMessageType.RoleKillComplete, _tempData);
            if (!IsCreature(attacker) && !IsCreature(role))
            {
                StringIntDictionary body = GameMain.s_pool.RetrieveStrIntDictionary();
                body.SetValue(EventKey.RoleID, attacker.id);
                body.SetValue(EventKey.RoleVictimID, role.id);
                GameUtil.SendNotification_StrInt(GameNotification.C2L_RoleKillComplete, body, true);
            }
        }
        model.DeadReason = last.typeHurt;
    }

    private static bool IsCreature(Role role) => role.IsNeutral() || role.IsSummon();

    /// <param name="second">Seconds since the role died.</param>
    protected void deadUpdate(int second, bool isReviveOpen, bool isReviveClose)
    {
        if (role.IsPlayer())
        {
            if (isReviveOpen) revivePanelOpen();
            if (isReviveClose) revivePanelClose();
            else GameLogic.s_ui.Try(second, static (_, second) => UIManager.RefreshDeadContainer(true, true, second));
        }
        else if (role.IsTeammate())
        {
            _tempParam.SetValue("id", role.id);
            _tempParam.SetValue("index", model.TeamIndex);
            _tempParam.SetValue("time", second);
            GameUtil.SendNotification_StrInt(GameNotification.C2L_RoleDeadUpdate, _tempParam, false);
        }
    }

    protected void revivePanelOpen()
    {
        _tempParam.SetValue(EventKey.C2L_RoleID, role.id);
        _tempParam.SetValue(EventKey.C2L_RoleDeadReason, (int)model.DeadReason);
        GameUtil.SendNotification_StrInt(GameNotification.C2L_RoleReviveOpen, _tempParam, false);
    }

    protected void revivePanelClose() => GameUtil.SendNotification_StrInt(GameNotification.C2L_RoleReviveClose, null, false);

    /// <summary>Called when the respawn time is over. Players and bots that have no lives left stay dead.</summary>
    protected virtual void deadEnd()
    {
        GameLogic.s_match.mode.RoleEndDeadHandler(role);
        if (_isNeedRevive || IsCreature(role)) model.EndDead();
    }

    protected void reviveStart() => model.StartRevive();
}
