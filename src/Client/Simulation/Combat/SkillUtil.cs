using QVEngine.LuaType;

namespace Game;

/// <summary>Helpers for skills. Most of them calculate where a movement ends.</summary>
public static class SkillUtil
{
    /// <summary>
    /// If the skill can be aimed freely and the player has aimed, returns the aimed position. Otherwise, returns the explosion's position.
    /// </summary>
    public static FixVec3 CaculateEndCoordByPos(Role role, bool isFree, FixVec3 bombCoord, ObjectDictionary cxt) =>
        isFree && Aimed(cxt) is { } aimed ? aimed : bombCoord;

    /// <summary>
    /// If the skill can be aimed freely, returns the position that the player aimed at. Otherwise, returns the position at the given
    /// distance straight ahead of the role, limited to the map.
    /// </summary>
    /// <returns><see cref="FixVec3.None"/> if there is no such position, because the player didn't aim or no distance is given.</returns>
    public static FixVec3 CaculateEndCoordByDistance(Role role, bool isFree, Fix distance, ObjectDictionary cxt)
    {
        if (isFree) return Aimed(cxt) ?? FixVec3.None;
        if (distance == Fix.None) return FixVec3.None;
        FixVec3 end = role.model.coord + role.model.Facing * distance;
        return CollisionUtil.CheckBorder(end, out Fix x, out Fix z) ? end : new(x, end.y, z);
    }

    /// <summary>
    /// Returns a bullet's target position, which may be outside the map. If the skill fires several bullets, the player's aim determines
    /// only the distance, not the direction.
    /// </summary>
    /// <returns><see cref="FixVec3.None"/> if the skill can be aimed freely, but the player didn't aim.</returns>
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

    /// <summary>Returns the end position of a jump. If the role climbs or dives, the map defines this position.</summary>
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

    /// <summary>
    /// Turns an angle by <paramref name="turn"/> degrees towards a target angle, in the shorter direction. The result can go past the
    /// target.
    /// </summary>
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
