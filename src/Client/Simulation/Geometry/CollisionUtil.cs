using System.Collections.Generic;

namespace Game;

/// <summary>Collision checks against the map border and against roles.</summary>
public static class CollisionUtil
{
    private const int HeadDegrees = 60;

    /// <summary>Returns whether a point lies on the map. Sets x and z to its coordinates, clamped to the map border.</summary>
    public static bool CheckBorder(FixVec3 coord, out Fix x, out Fix z)
    {
        x = Inside(coord.x, TerrainParam.s_gridLenXFix, TerrainParam.s_borderMin_X, TerrainParam.s_borderMax_X);
        z = Inside(coord.z, TerrainParam.s_gridLenZFix, TerrainParam.s_borderMin_Z, TerrainParam.s_borderMax_Z);
        return x == coord.x && z == coord.z;
    }

    private static Fix Inside(Fix v, Fix length, Fix min, Fix max) => v < 0 ? min : v > length ? max : v;

    /// <summary>
    /// If an object's next position is outside the map, moves it back to the border. An object that was already slightly outside isn't
    /// moved further in, because it could end up in an obstacle.
    /// </summary>
    public static void KeepOnMap(WorldObjectModel model)
    {
        if (CheckBorder(model.nextCoord, out Fix x, out Fix z)) return;
        CheckBorder(model.coord, out Fix fromX, out Fix fromZ);
        model.SetNextCoordXZ(AtEdge(model.nextCoord.x, x, fromX), AtEdge(model.nextCoord.z, z, fromZ));
    }

    private static Fix AtEdge(Fix next, Fix inside, Fix from) =>
        next == inside ? next : next < inside ? FixMath.Min(inside, from) : FixMath.Max(inside, from);

    /// <summary>Whether two circles on the ground overlap or touch.</summary>
    public static bool CheckCircleCollision(FixVec3 coord1, FixVec3 coord2, Fix radius1, Fix radius2) =>
        FixMath.DistanceSQDimXZ(coord1, coord2) <= FixMath.Pow2(radius1 + radius2);

    /// <summary>
    /// Returns whether a circle around an object touches a living enemy of the role <paramref name="roleProjectile"/>. The object itself
    /// doesn't count.
    /// </summary>
    /// <param name="retRoles">Filled with all touched enemies. If null, the search stops at the first enemy found.</param>
    public static bool CheckCollisionRole(WorldObject owner, Fix radius, Role roleProjectile, List<Role>? retRoles)
    {
        retRoles?.Clear();
        List<Role> roles = GameLogic.s_roles.All();
        for (int i = roles.Count - 1; i >= 0; i--)
        {
            Role role = roles[i];
            if (role == owner || role.id == roleProjectile.id || !role.model.Alive || role.model.TeamID == roleProjectile.model.TeamID) continue;
            if (!CheckCircleCollision(owner.model.coord, role.model.coord, radius, role.model.meta.radius)) continue;
            if (retRoles == null) return true;
            retRoles.Add(role);
            if (GameLog.s_logEnable && GameLog.IsLog(GameLogType.Skill_CollisionRole))
            {
                GameUtil.LogInfo(
                    $"CollisionUtil.CheckCollisionRole: Collison role: Src id: {owner.id}, Src name: {owner.name}, " +
                    $"Src Model coord: {owner.model.coord}, Src Model radius: {radius}, Dst id: {role.id}, Dst name: {role.name}, " +
                    $"Dst Model coord: {role.model.coord}, Dst Model radius: {role.model.meta.radius}", GameUtil.CHANNEL_COMMON, true);
            }
        }
        return retRoles?.Count > 0;
    }

    /// <summary>Returns where the other role stands relative to the host's facing direction.</summary>
    public static CollisionPart CheckCollisionPart(Role host, Role other)
    {
        FixVec3 way = other.model.coord - host.model.coord;
        if (way == FixVec3.Zero) return CollisionPart.Body;
        FixVec3 facing = host.model.Facing;
        Fix lengths = facing.GetMagnitude() * way.GetMagnitude();
        Fix cosine = lengths == 0 ? 1 : FixMath.Min(FixMath.Max(facing.Dot(way) / lengths, -1), 1);
        Fix angle = FixMath.Acos(cosine);
        return angle < HeadDegrees ? CollisionPart.Head : angle < 180 ? CollisionPart.Body : CollisionPart.Tail;
    }
}
