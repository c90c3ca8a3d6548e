using System.Collections.Generic;

namespace Game;

public delegate void CallBack_RecordRandom(int logicFrame, int value, RandomType rType, WorldObjectType wType, int id);

/// <summary>
/// Random numbers and angles for the simulation. Random numbers may only be drawn in logic frames: all clients and all replays must
/// draw the same numbers in the same order.
/// </summary>
public static partial class MathUtil
{
    /// <summary>Seeds the random number generator of a new battle.</summary>
    /// <param name="func">Called with each number drawn, to record it.</param>
    public static void SetRandomSeed(long seed, CallBack_RecordRandom? func)
    {
        Battle.Current.random = new RandomUtil();
        Battle.Current.random.setSeed(seed);
        Battle.Current.recordRandom = func;
    }

    /// <summary>Returns a random integer from min to max, both included, or min if max is smaller.</summary>
    public static int Random(int min, int max, RandomType rType, WorldObjectType wType, int id)
    {
        int value = Battle.Current.random.nextInt(max - min + 1) + min;
        Battle.Current.recordRandom?.Invoke(GameLogic.s_logicFrame, value, rType, wType, id);
        if (GameLog.s_logEnable && GameLog.IsLog(GameLogType.Common_Random))
        {
            GameUtil.LogInfo(
                $"MathUtil.Random: min: {min}, max: {max}, value: {value}, RandomType: {rType}, RandomTypeValue: {(int)rType}, " +
                $"WorldObjectType: {wType}, WorldObjectTypeValue: {(int)wType}, id: {id}, Logic frame: {GameLogic.s_logicFrame}",
                GameUtil.CHANNEL_SKILL, true);
        }
        return value;
    }

    /// <summary>Returns a random number from min to max, in steps of 0.01.</summary>
    public static Fix RandomFix(Fix min, Fix max, RandomType rType, WorldObjectType wType, int id) =>
        Random((min * Fix.R).toInt(), (max * Fix.R).toInt(), rType, wType, id) / Fix.R;

    /// <summary>Shuffles the list in place, drawing one random number for each item.</summary>
    public static void RandomOrder<T>(List<T> list)
    {
        for (int i = list.Count - 1; i >= 0; i--)
        {
            int j = Random(0, i, RandomType.Math_RandomOrder, WorldObjectType.Role, 0);
            (list[i], list[j]) = (list[j], list[i]);
        }
    }

    /// <summary>Returns a point on the ground at the given distance, in a random direction.</summary>
    public static FixVec3 Near(FixVec3 coord, Fix distance, int id)
    {
        Fix angle = Random(0, 359, RandomType.Role_Near, WorldObjectType.Role, id);
        return new(coord.x + distance * FixMath.Cos(angle), 0, coord.z + distance * FixMath.Sin(angle));
    }

    /// <summary>
    /// Like <see cref="Near"/>, but moves the point to the nearest position with enough room for an object with a radius of up to 0.7 units
    /// (radius level 3).
    /// </summary>
    public static FixVec3 NearLegal(FixVec3 coord, Fix distance, int id)
    {
        FixVec3 near = Near(coord, distance, id);
        GameLogic.s_collision.GetNearLegalPos(near.x, near.z, lv: 3, out Fix x, out Fix z);
        return new(x, 0, z);
    }

    /// <summary>Returns the direction of the vector (x, y) in integer degrees from 0 to 359, or -1 for a zero vector.</summary>
    public static int FAtan2(Fix y, Fix x)
    {
        if (y == 0 && x == 0) return -1;
        Fix angle = FixMath.Atan2(y, x);
        if (angle < 0) angle += 360;
        return angle.toInt();
    }

    /// <summary>
    /// Returns a vector's horizontal direction in integer degrees, where 0 is +x and 90 is +z. Returns -1 if x and z are 0.
    /// </summary>
    public static int FixVector3toAngle(FixVec3 v) => FAtan2(v.z, v.x);

    public static int RoundAngle(int angle) => angle < 0 ? angle + 360 : angle;
}
