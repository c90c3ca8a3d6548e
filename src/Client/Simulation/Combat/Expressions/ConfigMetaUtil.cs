using System;
using System.Collections.Generic;
using QVEngine.LuaType;

namespace Game;

/// <summary>
/// Calculates the current values of skill settings. Lengths are in world units, and speeds in world units per logic frame. If the tables
/// contain both a formula and a constant for a setting, the formula is used.
/// </summary>
public static partial class ConfigMetaUtil
{
    public static int HpEffect_Value(HpEffectMeta meta, ObjectDictionary cxt) => Value(meta.nodeValue, meta.value, cxt);
    public static int EnergyEffect_Value(EnergyEffectMeta meta, ObjectDictionary cxt) => Value(meta.nodeValue, meta.value, cxt);
    public static int ChargeEffect_Value(ChargeEffectMeta meta, ObjectDictionary cxt) => Value(meta.nodeValue, meta.value, cxt);
    public static int CreateStarPowerEffect_StarPower(CreateStarPowerEffectMeta meta, ObjectDictionary cxt) => Value(meta.nodeValue, meta.value, cxt);
    public static int StarPowerEffect_StarPower(StarPowerEffectMeta meta, ObjectDictionary cxt) => Value(meta.nodeValue, meta.value, cxt);

    public static Fix ShiftEffect_Speed(ShiftEffectMeta meta, ObjectDictionary cxt) => Value(meta.phases.nodeSpeed, meta.phases.speed, cxt);
    public static int ShiftEffect_Speed_T0(ShiftEffectMeta meta, ObjectDictionary cxt) => Value(meta.phases.nodeT0, meta.phases.t0, cxt);
    public static int ShiftEffect_Speed_T1(ShiftEffectMeta meta, ObjectDictionary cxt) => Value(meta.phases.nodeT1, meta.phases.t1, cxt);
    public static int ShiftEffect_Speed_T2(ShiftEffectMeta meta, ObjectDictionary cxt) => Value(meta.phases.nodeT2, meta.phases.t2, cxt);
    public static Fix CurveEffect_Distance(CurveEffectMeta meta, ObjectDictionary cxt) => Value(meta.nodeDistance, meta.distance, cxt);
    public static int CurveEffect_Duration(CurveEffectMeta meta, ObjectDictionary cxt) => Value(meta.nodeDuration, meta.duration, cxt);
    public static Fix TeleportEffect_Distance(TeleportEffectMeta meta, ObjectDictionary cxt) => Value(meta.nodeDistance, meta.distance, cxt);
    public static int TeleportEffect_Duration(TeleportEffectMeta meta, ObjectDictionary cxt) => Value(meta.nodeDuration, meta.duration, cxt);

    public static int EffectState_Duration(EffectStateMeta meta, ObjectDictionary cxt) => Value(meta.nodeDuration, meta.duration, cxt);

    public static Fix Range_Range(RangeMeta meta, ObjectDictionary cxt) => Value(meta.nodeRange, meta.range, cxt);

    public static int Bullet_Count(BulletMeta meta, ObjectDictionary cxt) => Value(meta.nodeCount, meta.count, cxt);
    public static int Bullet_Angle(BulletMeta meta, ObjectDictionary cxt) => Value(meta.nodeAngle, meta.angle, cxt);
    public static Fix Bullet_SplashRadius(BulletMeta meta, ObjectDictionary cxt) => Value(meta.nodeSplashRadius, meta.splashRadius, cxt);
    public static Fix BulletShift_Speed(ShiftBulletMeta meta, ObjectDictionary cxt) => Value(meta.phases.nodeSpeed, meta.phases.speed, cxt);
    public static int BulletShift_Speed_T0(ShiftBulletMeta meta, ObjectDictionary cxt) => Value(meta.phases.nodeT0, meta.phases.t0, cxt);
    public static int BulletShift_Speed_T1(ShiftBulletMeta meta, ObjectDictionary cxt) => Value(meta.phases.nodeT1, meta.phases.t1, cxt);
    public static int BulletShift_Speed_T2(ShiftBulletMeta meta, ObjectDictionary cxt) => Value(meta.phases.nodeT2, meta.phases.t2, cxt);
    public static Fix BulletCurve_Distance(CurveBulletMeta meta, ObjectDictionary cxt) => Value(meta.nodeDistance, meta.distance, cxt);
    public static int BulletCurve_Duration(CurveBulletMeta meta, ObjectDictionary cxt) => Value(meta.nodeDuration, meta.duration, cxt);

    // These methods return the phases of a straight movement, such as a dash or a bullet's flight: T0 accelerates from 0 to the given
    // speed, T1 keeps the speed, and T2 slows down to 0. A negative speed is treated like a positive one.
    public static void Shift_SpeedInfo_T0(Fix speed, int t0, out SpeedInfo si) => si = new((speed - 0) / t0 * speed.Sign(), 0, t0);
    public static void Shift_SpeedInfo_T1(Fix speed, int t1, out SpeedInfo si) => si = new(0, FixMath.Abs(speed), t1);
    public static void Shift_SpeedInfo_T2(Fix speed, int t2, out SpeedInfo si) => si = new((0 - speed) / t2 * speed.Sign(), FixMath.Abs(speed), t2);

    /// <summary>Returns how much star power a role loses when it is hit.</summary>
    /// <param name="spCurrent">The star power that the role carries.</param>
    /// <param name="spDrop">The part of the carried star power that can be lost.</param>
    public static int StarPower_Drop(StarModeMeta meta, int damageHP, int maxHP, int spCurrent, int spDrop)
    {
        StarPowerDropMeta? band = FindBand(meta.listSPDM, spCurrent, static band => (band.spMin, band.spMax));
        int damage = maxHP == 0 ? 100 : Math.Clamp(damageHP * 100 / maxHP, 0, 100);
        StarPowerDropLevelMeta? level = band == null ? null : FindBand(band.listSPDLM, damage, static level => (level.dpMin, level.dpMax));
        if (level == null) return 0;

        int chance = level.nodeDropStarPro == null
            ? level.dropStarPro
            : Math.Clamp(ExpressionManager.DoExpression_StarDropPro(level.nodeDropStarPro, damageHP, maxHP), 0, 100);
        // The random number can be 100, so even a chance of 100 fails one time in 101. Fixing this would desync older clients.
        if (MathUtil.Random(0, 100, RandomType.StarPower_DropPro, WorldObjectType.Star, 0) >= chance) return 0;

        int least = level.nodeDropStarMin == null ? level.dropStarMin : ExpressionManager.DoExpression_StarDrop(level.nodeDropStarMin, spDrop);
        int most = level.nodeDropStarMax == null ? level.dropStarMax : ExpressionManager.DoExpression_StarDrop(level.nodeDropStarMax, spDrop);
        return least + MathUtil.Random(0, 100, RandomType.StarPower_Drop, WorldObjectType.Star, 0) * (most - least) / 100;
    }

    /// <summary>
    /// Splits lost star power into stars, starting with the largest ones. Returns the total power of the stars, which can differ from
    /// <paramref name="spDrop"/>.
    /// </summary>
    /// <param name="mapStarDropSort">Filled with the number of stars to drop, by star power.</param>
    public static int Star_Drop(int roleID, StarModeMeta meta, int spDrop, Dictionary<int, int> mapStarDropSort)
    {
        foreach (StarDropMeta band in meta.listSDM)
        {
            if (band.spMin <= spDrop && spDrop < band.spMax) return Split(roleID, band, spDrop, mapStarDropSort);
        }
        return 0;
    }

    private static int Split(int roleID, StarDropMeta band, int spDrop, Dictionary<int, int> mapStarDropSort)
    {
        int left = spDrop, total = 0;
        for (int i = band.listSDLM.Count - 1; i >= 0; i--)
        {
            StarDropLevelMeta level = band.listSDLM[i];
            if (level.nodeDropStar == null || level.spValue >= left) continue;
            int count = ExpressionManager.DoExpression_StarDrop(level.nodeDropStar, left);
            if (count < 1 || !GameScene.s_gameStar.starPool.HasStarIDByStarPower(level.spValue)) continue;

            mapStarDropSort[level.spValue] = mapStarDropSort.GetValueOrDefault(level.spValue) + count;
            total += level.spValue * count;
            left -= level.spValue * count;
            if (GameLog.s_logEnable && GameLog.IsLogSkill(GameLogType.Event_RoleStarDrop_StarPower, roleID))
            {
                GameUtil.LogInfo(
                    $"ConfigMetaUtil.Star_Drop: Role id: {roleID}, star power: {level.spValue}, star count: {count}, " +
                    $"sp drop src: {spDrop}, sp drop left: {left}, sp drop real: {total}", GameUtil.CHANNEL_SKILL, true);
            }
        }
        return total;
    }

    private static int Value(ExpressionNode? formula, int number, ObjectDictionary cxt) =>
        formula == null ? number : ExpressionManager.DoExpression(formula, cxt);

    private static Fix Value(ExpressionNode? formula, Fix number, ObjectDictionary cxt) =>
        formula == null ? number : ExpressionManager.DoExpression(formula, cxt);

    /// <summary>Returns the first range that contains the value, or null. Only the last range includes its upper end.</summary>
    private static T? FindBand<T>(List<T> bands, int value, Func<T, (int Min, int Max)> ends) where T : class
    {
        for (int i = 0; i < bands.Count; i++)
        {
            (int min, int max) = ends(bands[i]);
            if (min <= value && (value < max || (value == max && i == bands.Count - 1))) return bands[i];
        }
        return null;
    }
}

/// <summary>A phase of a movement in a straight line.</summary>
/// <param name="a">The acceleration per logic frame.</param>
/// <param name="v">The initial speed.</param>
/// <param name="frame">The duration in logic frames.</param>
public readonly record struct SpeedInfo(Fix a, Fix v, int frame);
