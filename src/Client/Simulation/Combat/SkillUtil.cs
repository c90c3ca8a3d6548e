using QVEngine.LuaType;

namespace Game;

/// <summary>Calculates the end points of movements caused by skills, and other helpers for skills.</summary>
public static class SkillUtil
{
    /// <summary>Returns the position the player aims at if the skill is aimed freely, otherwise the explosion's position.</summary>
    public static FixVec3 CaculateEndCoordByPos(Role role, bool isFree, FixVec3 bombCoord, ObjectDictionary cxt) =>
        isFree && Aimed(cxt) is { } aimed ? aimed : bombCoord;

    /// <summary>Returns the position the player aims at if the skill is aimed freely, otherwise a position straight ahead, inside the map.</summary>
    /// <returns><see cref="FixVec3.None"/>, meaning the current position, if the skill has no distance or the player didn't aim.</returns>
    public static FixVec3 CaculateEndCoordByDistance(Role role, bool isFree, Fix distance, ObjectDictionary cxt)
    {
        if (isFree) return Aimed(cxt) ?? FixVec3.None;
        if (distance == Fix.None) return FixVec3.None;
        FixVec3 end = role.model.coord + role.model.Facing * distance;
        return CollisionUtil.CheckBorder(end, out Fix x, out Fix z) ? end : new(x, end.y, z);
    }

    /// <summary>
    /// Returns a bullet's target position, which may be outside the map. If the skill fires several bullets, each flies in its own
    /// direction, as far as the player aims.
    /// </summary>
    public static FixVec3 CaculateEndCoordByDistance(Bullet bullet, bool isMultiBullet, bool isFree, Fix distance, ObjectDictionary cxt)
    {
        BulletModel model = bullet.model;
        if (isFree)
        {
            if (Aimed(cxt) is not { } aimed) return FixVec3.None;
            if (!isMultiBullet) return aimed;
            distance = FixMath.Distance(model.coord, aimed);
        }
        return model.coord + model.Facing * distance;
    }

    /// <summary>Returns a jump's end position. Climbing and diving have fixed ones, given by the terrain.</summary>
    public static FixVec3 CaculateEndCoord(Role role, bool isFree, Fix distance, ObjectDictionary cxt)
    {
        if (cxt.Get<ClimbConfig_Fix>(EventKey.Climb)?.climb_Target is { } top) return new(top.x, 0, top.z);
        if (cxt.Get<DiveConfig_Fix>(EventKey.Dive) is { } dive)
        {
            FixVec3 from = role.model.coord;
            return dive.dc.diveCoordType == DiveCoordType.Vertical ? new(from.x, 0, dive.f_coordValue) : new(dive.f_coordValue, 0, from.z);
        }
        return CaculateEndCoordByDistance(role, isFree, distance, cxt);
    }

    private static FixVec3? Aimed(ObjectDictionary cxt) => cxt.GetValue(EventKey.SkillFixedPos) as FixVec3?;

    public static bool IsEnableTag(SkillBaseMeta meta, TagType type) => meta.skillTags.Contains(GameTag.GetTagName(type));

    /// <summary>Turns an angle toward another by <paramref name="turn"/> degrees, in the shorter direction.</summary>
    public static int CaculateAngleChange(int from, int to, int turn)
    {
        int way = to - from;
        if (way is > 0 and < 180 or <= -180)
        {
            int up = from + turn;
            return up >= 360 ? up - 360 : up;
        }
        int down = from - turn;
        return down < 0 ? down + 360 : down;
    }
}
