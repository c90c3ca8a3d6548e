using System;
using System.Collections.Generic;
using QVEngine.LuaType;

namespace Game;

// Picking up, delivering and losing stars.
public partial class StarMode
{
    private readonly Stack<DeathDrop> _idleDrops = [];
    private readonly List<DeathDrop> _pendingDrops = [];

    public override void Simulate() => checkRoleStarCollisions();

    /// <summary>
    /// Lets roles pick up the stars that they touch. If several roles touch the same star, the first one in the list of roles gets it.
    /// </summary>
    private void checkRoleStarCollisions()
    {
        for (int i = 0; i < GameLogic.s_roles.Count(); i++)
        {
            Role role = GameLogic.s_roles.GetByIndex(i)!;
            GameLogic.s_stars.GetStarAround(role.model.coord, role.model.CatchRadius, templistCollisionStars);
            foreach (Star star in templistCollisionStars)
            {
                if (role.model.EnableStarSkill) Miss(role, star);
                else checkOneRoleStarCollision(role, star);
            }
        }
    }

    /// <summary>Shows that a role can't pick up a star, because it already carries the maximum star power.</summary>
    private static void Miss(Role role, Star star)
    {
        star.view.Try(static view => view.PlayMiss());
        if (role.IsPlayer()) role.view.Try(static view => view.ui?.ShowTip(TalkMeta.instance["collectStarFull"], true));
    }

    private static void checkOneRoleStarCollision(Role role, Star star) => Touch(role, star, role.model.CatchRadius, role.model.coord);

    /// <summary>Lets a role's skill collect a star, if the star is within <paramref name="range"/> of <paramref name="coord"/>.</summary>
    public void CheckOneSkillStarCollision(Role role, Star star, Fix range, FixVec3 coord) => Touch(role, star, range, coord);

    private static void Touch(Role role, Star star, Fix range, FixVec3 coord)
    {
        if (!role.CanEatStar(star)) return;
        if (FixMath.DistanceSQDimXZ(coord, star.model.coord) > FixMath.Pow2(range + star.model.meta.radius)) return;
        ObjectDictionary cxt = role.GetMsgContext(RoleMsgContextType.RoleCommon, true);
        cxt.SetInt(EventKey.RoleID, role.id);
        cxt.SetInt(EventKey.StarID, star.id);
        GameMain.s_eventManager.Send((int)EventMessageType.RoleStarCollision, cxt);
    }

    private StarTeam? TeamOf(int roleID) => mainTeam.HasRole(roleID) ? mainTeam : enemyTeam.HasRole(roleID) ? enemyTeam : null;

    public override void updateStarCount(int roleId) => TeamOf(roleId)?.updateRoleStar(roleId);

    public override void RoleStarCommitHandler(Role role, ObjectDictionary data)
    {
        // SetStarPower would also hide the star above the role's head. Scripts do this with RoleAnimator.PlayGfx_CommitStar, so that they can let
        // the star fly into the base first.
        role.model.StarPower = role.model.Star = 0;
        if (TeamOf(role.id) is { } team) team.TotalStar++;
        if (mainTeam.TotalStar != RoleModel.s_StarWinCount && enemyTeam.TotalStar != RoleModel.s_StarWinCount) return;
        GameMain.s_cameraController.Try(role, static (camera, role) => camera.BringIntoView(role.view?.GoHolder));
        TimeUp();
    }

    public override void RoleUseStarSkillHandler(Role role, ObjectDictionary data)
    {
        role.model.EnableStarSkill = false;
        if (role.IsPlayer()) RoleStarPowerUpdateHandler();
    }

    public override void RoleStarPowerUpdateHandler() => GameUtil.SendNotification_StrInt(GameNotification.C2L_RefreshStarPower, s_tempStarPower, false);

    protected override void roleDamageHP(ObjectDictionary data, Role role)
    {
        RoleModel model = role.model;
        int maxHP = model.MaxHP, spCurrent = model.StarPower, spToDrop = 0, spDrop = 0;
        if (data.TryGetInt(EventKey.RoleDamageHP, out int damage))
        {
            spToDrop = model.StarPowerDrop;
            if (spCurrent >= 1 && spToDrop >= 1)
            {
                data.SetInt(EventKey.RoleStarPowerDrop, spToDrop);
                spDrop = ConfigMetaUtil.StarPower_Drop(meta, damage, maxHP, spCurrent, spToDrop);
                if (spDrop >= 1) model.DropStar(meta, spDrop, 0, false);
            }
        }
        if (!IsLog(GameLogType.Event_RoleDamageHP, role)) return;
        string attacker = data.TryGetInt(EventKey.RoleAttackerID, out int id)
            ? $"Role attacker id: {id}, Role attacker name: {GameLogic.s_roles.Get(id)?.name}, "
            : "No attacker !, ";
        Log($"RoleDamageHPHandler: Role id: {role.id}, Role name: {role.name}, {attacker}damage hp: {damage}, max hp: {maxHP}, sp current: {spCurrent}, " +
            $"sp to drop: {spToDrop}, sp after: {model.StarPower}, sp drop: {spDrop}, hurt type: {(HurtType)data.GetInt(EventKey.RoleHurtType)}");
    }

    /// <summary>Called when a role dies. Starts a timer that drops the role's stars after one second, but before it respawns.</summary>
    public override void RoleStartDeadHandler(Role role)
    {
        role.view.Try(static view => view.animator?.PlayTopStarAnim(TopStarAnimCommonType.Die));
        int spDropSys = getKillDropSp(role.id);
        if (!_idleDrops.TryPop(out DeathDrop? drop)) drop = new(this);
        drop.Begin(role, role.model.StarPowerDrop + spDropSys, spDropSys);
        if (metaMatch.life_max > 0 && role.model.Life <= 0) SendElimination(role);
        if (IsLog(GameLogType.Event_RoleStartDead, role)) Log($"RoleStartDeadHandler: Role id: {role.id}, Role name: {role.name}");
    }

    /// <summary>
    /// Called when a dead role is about to respawn. If it hasn't dropped its stars yet, drops them now. Otherwise, it could deliver them
    /// first.
    /// </summary>
    public override void RoleEndDeadHandler(Role role)
    {
        for (int i = _pendingDrops.Count - 1; i >= 0; i--)
        {
            if (_pendingDrops[i].Role == role) _pendingDrops[i].Fall();
        }
    }

    private static bool IsLog(GameLogType type, Role role) => GameLog.s_logEnable && GameLog.IsLogSkill(type, role.id);
    private static void Log(string text) => GameUtil.LogInfo("StarMode." + text, GameUtil.CHANNEL_SKILL, true);

    /// <summary>
    /// Returns how much star power a killed role drops in addition to its own. The amount is larger if the role's team is far ahead.
    /// </summary>
    private int getKillDropSp(int roleID)
    {
        if (TeamOf(roleID) is not { } team) return meta.die_sp_drop_normal;
        StarTeam other = team == mainTeam ? enemyTeam : mainTeam;
        return team.TotalStar >= other.TotalStar + meta.die_sp_drop_max_req ? meta.die_sp_drop_max : meta.die_sp_drop_normal;
    }

    private sealed class DeathDrop
    {
        private readonly StarMode _mode;
        private readonly Action _fall;
        private Framer? _timer;
        private int _spDrop, _spDropSys;

        public DeathDrop(StarMode mode)
        {
            _mode = mode;
            _fall = Fall;
        }

        public Role Role { get; private set; } = null!;

        public void Begin(Role role, int spDrop, int spDropSys)
        {
            (Role, _spDrop, _spDropSys) = (role, spDrop, spDropSys);
            _mode._pendingDrops.Add(this);
            _timer = FramerUtil.CreateFramer(FramerType.RoleDieDropStar, GameConst.logicFramesPerSecond, _fall, Framer.Piority.Default, 0, false);
        }

        public void Fall()
        {
            _timer?.Destroy();
            _mode._pendingDrops.Remove(this);
            Role.view.Try(static view => view.animator?.StopTopStarAnim(TopStarAnimCommonType.Die));
            Role.model.EndStar(TopStarEndType.Die);
            Role.model.DropStar(_mode.meta, _spDrop, _spDropSys, true);
            _mode._idleDrops.Push(this);
        }
    }
}
