using System;
using System.Collections.Generic;

namespace Game;

// Finds where a straight move hits an obstacle, and on which side.
public sealed partial class CollisionManager
{
    /// <summary>
    /// Returns the point where the line from ptS to ptE crosses the border of a rectangle, or null if it doesn't. The rectangle is first
    /// enlarged by the radius on every side. If the line crosses two opposite sides, returns the crossing closer to ptS. If it crosses two
    /// adjacent sides, returns the crossing with the side at the low or high x.
    /// </summary>
    /// <param name="dir">The crossed side: 1 low x, 2 high x, 3 low z, 4 high z. Only valid if the result isn't null.</param>
    /// <param name="needCheck">If true, returns null unless exactly one end of the line is inside the enlarged rectangle.</param>
    public CollisionPoint? GetRectPoint(CollideConfig_Fix rect, Fix radius, FixVec3 ptS, FixVec3 ptE, out int dir, bool needCheck)
    {
        Fix xMin = rect.x - rect.w - radius, xMax = rect.x + rect.w + radius;
        Fix zMin = rect.z - rect.h - radius, zMax = rect.z + rect.h + radius;
        dir = 0;
        if (needCheck && IsInside(ptS) == IsInside(ptE)) return null;

        bool low = Crosses(xMin, ptS.x, ptE.x, ptS.z, ptE.z, out Fix zLow) && zMin <= zLow && zLow <= zMax;
        bool high = Crosses(xMax, ptS.x, ptE.x, ptS.z, ptE.z, out Fix zHigh) && zMin <= zHigh && zHigh <= zMax;
        if (low || high)
        {
            bool isLow = low && (!high || FixMath.Abs(ptS.x - xMin) < FixMath.Abs(ptS.x - xMax));
            dir = isLow ? 1 : 2;
            return isLow ? new(xMin, zLow) : new(xMax, zHigh);
        }

        // The sides at zMin and zMax count as infinitely long, so the returned point may lie outside the rectangle.
        low = Crosses(zMin, ptS.z, ptE.z, ptS.x, ptE.x, out Fix xLow);
        high = Crosses(zMax, ptS.z, ptE.z, ptS.x, ptE.x, out Fix xHigh);
        if (low && (!high || FixMath.Abs(ptS.z - zMin) < FixMath.Abs(ptS.z - zMax)))
        {
            dir = 3;
            return new(xLow, zMin);
        }
        dir = 4;
        return high ? new(xHigh, zMax) : null;

        bool IsInside(FixVec3 p) => xMin <= p.x && p.x <= xMax && zMin <= p.z && p.z <= zMax;
    }

    // Returns whether a move crosses the infinite line through a side of a rectangle. Each parameter is a coordinate. "side", "start" and
    // "end" are on the axis perpendicular to the line, the others on the parallel axis. Sets "along" to the coordinate of the crossing
    // point.
    private static bool Crosses(Fix side, Fix start, Fix end, Fix startAlong, Fix endAlong, out Fix along)
    {
        along = 0;
        if (start == end || (start - side) * (end - side) > 0) return false;
        along = (side - start) / (end - start) * (endAlong - startAlong) + startAlong;
        return true;
    }

    /// <summary>
    /// Returns the first point on a straight move from ptS to ptE that is <paramref name="radius"/> away from the obstacle's centre, or null
    /// if there is none. The obstacle's own radius isn't added.
    /// </summary>
    public CollisionPoint? GetCirclePoint(CollideConfig_Fix circle, Fix radius, FixVec3 ptS, FixVec3 ptE)
    {
        Fix relX = circle.x - ptS.x, relZ = circle.z - ptS.z;
        Fix dx = ptE.x - ptS.x, dz = ptE.z - ptS.z;
        Fix length = FixMath.Sqrt(dx * dx + dz * dz);
        if (length == 0) return null;

        Fix ux = dx / length, uz = dz / length;
        Fix middle = relX * ux + relZ * uz;
        Fix discriminant = radius * radius - (relX * relX + relZ * relZ) + middle * middle;
        if (discriminant < 0) return null;
        Fix half = FixMath.Sqrt(discriminant);
        return At(middle - half) ?? At(middle + half);

        CollisionPoint? At(Fix way) =>
            way >= 0 && FixMath.Abs(way * ux) <= FixMath.Abs(dx) && FixMath.Abs(way * uz) <= FixMath.Abs(dz)
                ? new(ptS.x + way * ux, ptS.z + way * uz)
                : null;
    }

    /// <summary>
    /// Enlarges each rectangle by the line's radius, then finds the point where the line first hits one of them. Rectangles that contain
    /// the line's start are ignored. So are hits at a Manhattan distance of 100 units or more from the start.
    /// </summary>
    /// <param name="interSection">The x and z coordinates are set to the crossing, or to 0 if there is none.</param>
    /// <param name="N">Set to the outward normal of the crossed side, or unchanged if there is no crossing.</param>
    public bool CalLineInterSection(LineInfo lineInfo, List<CollideConfig_Fix> cfgs, ref FixVec3 interSection, ref FixVec3 N)
    {
        Fix sx = lineInfo.sx, sz = lineInfo.sz;
        Fix dx = lineInfo.ax - sx, dz = lineInfo.az - sz;
        Fix nearest = 100;
        CollisionPoint crossing = default;
        bool found = false;
        foreach (CollideConfig_Fix cfg in cfgs)
        {
            if (cfg.cc.gridAreaType != AreaShapeType.Rect || IsFarAside(cfg, lineInfo, dx, dz)) continue;
            Fix xMin = cfg.x - cfg.w - lineInfo.r, xMax = cfg.x + cfg.w + lineInfo.r;
            Fix zMin = cfg.z - cfg.h - lineInfo.r, zMax = cfg.z + cfg.h + lineInfo.r;

            Sides start = Beyond(sx, sz, xMin, xMax, zMin, zMax), aim = Beyond(lineInfo.ax, lineInfo.az, xMin, xMax, zMin, zMax);
            if (start == Sides.None || start == aim || (start & aim) != Sides.None) continue;

            Sides reached = start | aim;
            if ((reached & Sides.LowX) != 0 && IsNearer(xMin, sx, dx, sz, dz, zMin, zMax, ref nearest, out Fix other))
                (found, crossing, N) = (true, new(xMin, other), -FixVec3.UnitX);
            if ((reached & Sides.HighX) != 0 && IsNearer(xMax, sx, dx, sz, dz, zMin, zMax, ref nearest, out other))
                (found, crossing, N) = (true, new(xMax, other), FixVec3.UnitX);
            if ((reached & Sides.LowZ) != 0 && IsNearer(zMin, sz, dz, sx, dx, xMin, xMax, ref nearest, out other))
                (found, crossing, N) = (true, new(other, zMin), -FixVec3.UnitZ);
            if ((reached & Sides.HighZ) != 0 && IsNearer(zMax, sz, dz, sx, dx, xMin, xMax, ref nearest, out other))
                (found, crossing, N) = (true, new(other, zMax), FixVec3.UnitZ);
        }
        interSection.x = crossing.x;
        interSection.z = crossing.z;
        return found;
    }

    // A quick test, which lets the caller skip the full calculation. Returns true only if the line clearly misses the rectangle. Near
    // misses return false, because the full calculation may round them to hits.
    private static bool IsFarAside(CollideConfig_Fix rect, LineInfo line, Fix dx, Fix dz)
    {
        long x = dx.Raw, z = dz.Raw;
        long aside = Math.Abs(x * (rect.z - line.sz).Raw - z * (rect.x - line.sx).Raw);
        long touching = Math.Abs(x) * (rect.h + line.r + Fix.Epsilon).Raw + Math.Abs(z) * (rect.w + line.r + Fix.Epsilon).Raw;
        return aside > touching + Fix.FRACTION_RANGE;
    }

    [Flags]
    private enum Sides
    {
        None = 0,
        LowX = 1,
        HighX = 2,
        LowZ = 4,
        HighZ = 8,
    }

    private static Sides Beyond(Fix x, Fix z, Fix xMin, Fix xMax, Fix zMin, Fix zMax) =>
        (x <= xMin ? Sides.LowX : 0) | (x >= xMax ? Sides.HighX : 0) | (z <= zMin ? Sides.LowZ : 0) | (z >= zMax ? Sides.HighZ : 0);

    // Returns whether a move hits a side of a rectangle sooner than all sides checked before. Parameters with "Along" in their names are
    // measured along the side, the others across it.
    private static bool IsNearer(Fix side, Fix start, Fix way, Fix startAlong, Fix wayAlong, Fix minAlong, Fix maxAlong, ref Fix nearest, out Fix along)
    {
        along = 0;
        Fix distance = side - start;
        if (FixMath.Abs(distance) >= nearest) return false;
        Fix distanceAlong = wayAlong * distance / way;
        Fix length = FixMath.Abs(distance) + FixMath.Abs(distanceAlong);
        along = startAlong + distanceAlong;
        if (length >= nearest || along < minAlong || along > maxAlong) return false;
        nearest = length;
        return true;
    }
}
