using System;
using System.Collections.Generic;
using System.Numerics;
using QVEngine.LuaType;

namespace Game;

// Carrying, delivering and losing stars.
public partial class RoleModel
{
    private const int MaxTries = 50;

    // The star settings of the current battle. See the fields of Battle for their meaning.
    public static ref int s_TopStarShowValue => ref Battle.Current.TopStarShowValue;
    public static ref int s_TopStarRotateValue => ref Battle.Current.TopStarRotateValue;
    public static ref int s_StarTransValue => ref Battle.Current.StarTransValue;
    public static ref int s_StarWinCount => ref Battle.Current.StarWinCount;

    // Temporary data for dropping stars: how many stars of each size to create, and which map squares are already taken.
    private readonly Dictionary<int, int> _dropCounts = [];
    private readonly Dictionary<int, int> _dropSquares = [];

    private int _star;
    private int _starPower;

    /// <summary>1 in the logic frame in which the local player delivers a star, otherwise 0.</summary>
    public int IsMeGetStar { get; set; }

    /// <summary>The number of full stars that the role carries: 0 or 1.</summary>
    public int Star
    {
        get => _star;
        set
        {
            _star = value;
            view?.ui.Try(value, static (ui, stars) => ui.RefreshStar(stars));
        }
    }

    public int StarPower
    {
        get => _starPower;
        set
        {
            _starPower = value;
            EnableStarSkill = value >= s_StarTransValue;
        }
    }

    /// <summary>The amount of star power that the role keeps when it is hit or killed.</summary>
    public int StarPowerProtect => Raised(meta.star_power_protect, AttrStarPowerProtectBonus);
    public int StarPowerDrop => Math.Max(StarPower - StarPowerProtect, 0);

    public static int TransStarPowerToStar(int sp) => sp / s_StarTransValue;

    public void SetStarPower(int value)
    {
        bool wasFull = EnableStarSkill;
        StarPower = Math.Clamp(value, 0, s_StarTransValue);
        // The speech bubble may still say that the star is full.
        if (wasFull && !EnableStarSkill) view.Try(static view => view.ui?.EndTip());
        Star = TransStarPowerToStar(StarPower);
        // A killed role keeps the star above its head for another second. StarMode then makes the star burst.
        if (Alive) ShowTopStar();
    }

    public void AddStarPower(int value)
    {
        SetStarPower(StarPower + value);
        GameDataCollect.AddStarPowerData(owner.id, value);
        // A role in the victory state is in its own base, where it delivers a full star immediately.
        if (Alive && HasState(StateType.Victory)) CommitStar();
    }

    public void AddStar(Star star)
    {
        AddStarPower(star.model.meta.star_power);
        view.Try(static view => view.gfx?.PlayGfx(GameGfx.GetGfxRoleCommonName(RoleGfxCommonType.Star_Absorb)));
    }

    private void ShowTopStar()
    {
        if (StarPower < s_TopStarShowValue)
        {
            EndStar(TopStarEndType.None);
            return;
        }
        StartStar();
        starState.SetTopStarScale(StarPower, s_TopStarRotateValue);
        starState.SetTopStarRotateEnable(StarPower >= s_TopStarRotateValue);
        if (StarPower == s_StarTransValue) starState.PlayStarEffect(TopStarEndType.Full);
        else starState.StopGlow();
    }

    /// <summary>
    /// Delivers the role's star to its team's base. Does nothing if the role hasn't collected enough star power for a star.
    /// </summary>
    public void CommitStar()
    {
        if (!EnableStarSkill || StarPower < s_StarTransValue) return;
        GameDataCollect.AddStarCommit(owner.id);
        starState.PlayStarEffect(TopStarEndType.None);
        if (owner.IsPlayer())
        {
            IsMeGetStar = 1;
            commitStarAni();
        }
        GameLogic.s_match.mode?.updateStarCount(owner.id);
        Send(EventMessageType.RoleStarCommit);
    }

    private void commitStarAni()
    {
        StringIntDictionary body = GameMain.s_pool.RetrieveStrIntDictionary();
        body.SetValue(EventKey.RoleID, owner.id);
        GameUtil.SendNotification_StrInt(GameNotification.C2L_RoleStarCommitFlyAni, body, true);
    }

#pragma warning disable RS0030 // For views.
    /// <summary>Returns the position to which a delivered star flies, or (0, 0, 0) if the role isn't in its base.</summary>
    public Vector3 GetVicPos() => GetVictoryState()?.body is { } home ? new FixVec3(home.x, home.heightY, home.z).toVector3() : default;
#pragma warning restore RS0030

    /// <summary>Drops stars around the role, and reduces its star power accordingly.</summary>
    /// <param name="spDrop">The total star power of the new stars.</param>
    /// <param name="spDropSys">Bonus star power that is included in <paramref name="spDrop"/>. The role doesn't lose this part.</param>
    /// <param name="isDie">Not used. Whether the role drops the stars because it died.</param>
    public void DropStar(StarModeMeta sm, int spDrop, int spDropSys, bool isDie)
    {
        int dropped = DropStar(sm, spDrop, sm.drop_dis_min, sm.drop_dis_max);
        AddStarPower(spDropSys - dropped);
    }

    /// <summary>Creates stars around the role, without reducing its star power. Returns the total star power of the new stars.</summary>
    public int DropStar(StarModeMeta sm, int spDrop, Fix dropDisMin, Fix dropDisMax)
    {
        _dropCounts.Clear();
        _dropSquares.Clear();
        int dropped = ConfigMetaUtil.Star_Drop(owner.id, sm, spDrop, _dropCounts);
        int count = 0;
        foreach ((int spValue, int number) in _dropCounts)
        {
            for (int i = 0; i < number; i++) dropStar(coord, spValue, dropDisMin, dropDisMax);
            count += Math.Max(number, 0);
        }

        ObjectDictionary cxt = owner.GetMsgContext(RoleMsgContextType.RoleCommon, true);
        cxt.SetInt(EventKey.RoleID, owner.id);
        cxt.SetInt(EventKey.RoleStarPowerDrop, dropped);
        cxt.SetInt(EventKey.RoleStarCountDrop, count);
        GameMain.s_eventManager.Send((int)EventMessageType.RoleStarDrop, cxt);
        return dropped;
    }

    private void Throw(Star star, FixVec3 start, FixVec3 end)
    {
        star.Init(star.category?.goParent);
        DynamicDropComponent flight = star.componentStarDrop;
        flight.roleOwner = owner;
        flight.startCoord = start;
        flight.endCoord = end;
        star.AddComponent(flight, true);
    }

    private void dropStar(FixVec3 coord, int spValue, Fix dropDisMin, Fix dropDisMax)
    {
        int id = GameScene.s_gameStar.starPool.GetStarIDByStarPower(spValue);
        if (GameMain.s_gameConfig.dynamicMetas.Get(id) is not { } kind) return;
        int lv = GameLogic.s_collision.GetRadiusLv(kind.radius);

        for (int tries = 1; ; tries++)
        {
            Fix distance = MathUtil.RandomFix(dropDisMin, dropDisMax, RandomType.RoleModel_DropStar, WorldObjectType.Role, owner.id);
            FixVec3 near = MathUtil.Near(coord, distance, owner.id);
            GameLogic.s_collision.GetNearLegalPos(near.x, near.z, lv, out Fix endX, out Fix endZ);
            FixVec3 end = new(endX, 0, endZ);
            TerrainParam.fixPositionToDynamicGrid(end, out int x, out int z);
            // Keep this check after the random draws above. If it came first, fewer numbers would be drawn, and recorded battles could no
            // longer be replayed.
            if (tries > MaxTries)
            {
                GameUtil.LogError(Describe(), GameUtil.CHANNEL_SKILL, true);
                return;
            }
            if (GameLog.s_logEnable && GameLog.IsLogSkill(GameLogType.Event_RoleStarDrop_Star, owner.id)) GameUtil.LogInfo(Describe(), GameUtil.CHANNEL_SKILL, true);
            if (GameLogic.s_stars.Has(x, z) || !_dropSquares.TryAdd(x * 1000 + z, x * 1000 + z)) continue;

            if (GameScene.s_gameStar.CreateStar(id, x, z, coord, 0, AreaTerrainType.Empty) is { } star) Throw(star, coord, end);
            return;

            string Describe() =>
                $"RoleModel.dropStar: Role id: {owner.id}, role name: {owner.name}, sp: {spValue}, meta id: {kind.id}, meta name: {kind.name}, " +
                $"start coord: {coord}, end coord: {end}, x: {x}, z: {z}, times: {tries}";
        }
    }
}
