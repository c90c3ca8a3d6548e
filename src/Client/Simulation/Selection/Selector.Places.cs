namespace Game;

// Filters that select roles by position. Only Angle takes heights into account.
public static partial class Selector
{
    private static readonly GameAngleRect s_angleRect = new();
    private static readonly GameCircle s_circle = new();

    /// <summary>Keeps roles that overlap or touch a circle.</summary>
    public static void MaxRange(FixVec3 center, Fix maxRadius) => Keep((center, maxRadius), static (role, range) =>
    {
        bool kept = FixMath.DistanceSQDimXZ(range.center, role.model.coord) <= FixMath.Pow2(range.maxRadius + role.model.meta.radius);
        if (LogOf(role) is { } log) Log("MaxRange", log, role, kept, $"Center:[{range.center.x},{range.center.z}], MaxRadius:{range.maxRadius}");
        return kept;
    });

    /// <summary>Keeps roles whose centre is outside a circle or exactly on it.</summary>
    public static void MinRange(FixVec3 center, Fix minRadius) => Keep((center, minRadius), static (role, range) =>
    {
        bool kept = FixMath.DistanceSQDimXZ(range.center, role.model.coord) >= FixMath.Pow2(range.minRadius);
        if (LogOf(role) is { } log) Log("MinRange", log, role, kept, $"Center:[{range.center.x},{range.center.z}], MinRadius:{range.minRadius}");
        return kept;
    });

    /// <summary>Keeps roles that overlap a rectangle. Roles that only touch it are removed.</summary>
    /// <param name="center">The attacker's position.</param>
    /// <param name="face">The direction of the attack. The rectangle is aligned with it.</param>
    /// <param name="width">Half the rectangle's width, measured across the direction of the attack.</param>
    /// <param name="height">Half the rectangle's length, measured along the direction of the attack.</param>
    /// <param name="offset">How far the rectangle's centre is in front of the attacker.</param>
    public static void Rect(FixVec3 center, FixVec3 face, Fix width, Fix height, Fix offset)
    {
        FixVec3 ahead = face.Normalize();
        FixVec3 middle = center + offset * ahead;
        s_angleRect.dir = MathUtil.FixVector3toAngle(face);
        (s_angleRect.x, s_angleRect.z, s_angleRect.w, s_angleRect.h) = (middle.x, middle.z, height, width);
        s_angleRect.Init();
        Keep((center, ahead, middle, width, height, offset), static (role, range) =>
        {
            (s_circle.x, s_circle.z, s_circle.r) = (role.model.coord.x, role.model.coord.z, role.model.meta.radius);
            bool kept = CollisionGeometry.IsAngleRectCircleCover(s_angleRect, s_circle);
            if (LogOf(role) is { } log)
            {
                Log("Rect", log, role, kept,
                    $"SrcCenter:[{range.center.x},{range.center.z}], WHO:[{range.width},{range.height},{range.offset}], " +
                    $"Face:[{range.ahead.x},{range.ahead.y},{range.ahead.z}], NewCenter:[{range.middle.x},{range.middle.z}]");
            }
            return kept;
        });
    }

    /// <summary>Keeps roles within a cone in front of a position, and roles exactly at the position.</summary>
    /// <param name="deg">The maximum angle between <paramref name="front"/> and the direction to a role, in degrees.</param>
    public static void Angle(FixVec3 originalCoord, FixVec3 front, int deg) =>
        Keep((originalCoord, front, ahead: front.Normalize(), cosine: FixMath.Cos(deg), deg), static (role, range) =>
        {
            FixVec3 way = role.model.coord - range.originalCoord;
            bool self = way == FixVec3.Zero;
            // The maximum angle applies to each side, so 180 degrees covers the full circle. This case is checked separately, because
            // rounding could make the formula miss a role directly behind.
            bool kept = self || range.deg is >= 180 or <= -180 || way.Normalize().Dot(range.ahead) >= range.cosine;
            if (LogOf(role) is { } log)
            {
                Log("Angle", log, role, kept,
                    $"Self: {self}, OriginalCoord:[{range.originalCoord.x},{range.originalCoord.z}], V1:[{way.x},{way.y},{way.z}], " +
                    $"V2(front):[{range.front.x},{range.front.y},{range.front.z}], Deg:{range.deg}]");
            }
            return kept;
        });

    /// <summary>Returns which of the two selector logs is enabled for a role, or null if neither is.</summary>
    private static string? LogOf(Role role)
    {
        if (!GameLog.s_logEnable) return null;
        if (GameLog.IsLogSkill(GameLogType.Skill_MeleeSelector, role.id)) return "MeleeSelector";
        return GameLog.IsLogSkill(GameLogType.Skill_RangeSelector, role.id) ? "RangeSelector" : null;
    }

    private static void Log(string filter, string log, Role role, bool kept, string range) => GameUtil.LogInfo(
        $"Selector.{filter}: {log}: Collision: {kept}, {range}, RoleCenter:[{role.model.coord.x},{role.model.coord.z}], " +
        $"RoleRadius:{role.model.meta.radius}, Role id: {role.id}, Role name: {role.name}", GameUtil.CHANNEL_SKILL, true);
}
