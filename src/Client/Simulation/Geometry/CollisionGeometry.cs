using System;

namespace Game;

/// <summary>
/// Overlap tests between shapes on the ground. Don't rearrange the formulas: that would change how results are rounded, and cause
/// desyncs between different builds.
/// </summary>
public static class CollisionGeometry
{
    /// <summary>Returns whether a point lies inside a rotated rectangle or on its edge.</summary>
    public static bool IsAngleRectPointCover(GameAngleRect _ar, GamePoint _p)
    {
        if (!_ar.isInit) _ar.Init();
        return IsBetween(_p, _ar.x1, _ar.z1, _ar.x2, _ar.z2, _ar.x3, _ar.z3, _ar.x4, _ar.z4)
            && IsBetween(_p, _ar.x1, _ar.z1, _ar.x3, _ar.z3, _ar.x2, _ar.z2, _ar.x4, _ar.z4);
    }

    // Returns whether a point lies between two parallel lines. If so, the Side values for the two lines have opposite signs. The values are
    // computed as long, because a Fix would overflow at distances of a few units.
    private static bool IsBetween(GamePoint p, Fix x1, Fix z1, Fix x2, Fix z2, Fix x3, Fix z3, Fix x4, Fix z4) =>
        Product(Side(p, x1, z1, x2, z2), Side(p, x3, z3, x4, z4)) <= 0;

    private static long Side(GamePoint p, Fix xa, Fix za, Fix xb, Fix zb) =>
        Product((p.x - xa).Raw, (zb - za).Raw) - Product((p.z - za).Raw, (xb - xa).Raw);

    private static long Product(long a, long b) => (a * b + 0x8000) >> Fix.FRACTIONAL_BITS;

    /// <summary>Returns whether a rotated rectangle and a circle overlap. Touching doesn't count.</summary>
    public static bool IsAngleRectCircleCover(GameAngleRect _ar, GameCircle _c)
    {
        if (!_ar.isInit) _ar.Init();
        Fix dx = _c.x - _ar.x, dz = _c.z - _ar.z;
        Fix u = FixMath.Abs(dx * _ar.cosA + dz * _ar.sinA);
        Fix v = FixMath.Abs(-dx * _ar.sinA + dz * _ar.cosA);
        return FixMath.Pow2(FixMath.Max(u - _ar.w, 0)) + FixMath.Pow2(FixMath.Max(v - _ar.h, 0)) < FixMath.Pow2(_c.r);
    }

    /// <summary>
    /// Returns whether a rotated rectangle and an axis-aligned one overlap or touch. May change the fields of the first: a rectangle
    /// rotated by 90 degrees, for example, gets direction 0 and swaps its width and height.
    /// </summary>
    public static bool IsAngleRectRectCover(GameAngleRect _ar, GameRect _r)
    {
        if (_ar.dir % 90 == 0)
        {
            if (_ar.dir is 90 or 270) (_ar.w, _ar.h, _ar.isInit) = (_ar.h, _ar.w, false);
            _ar.dir = 0;
            return FixMath.Abs(_r.x - _ar.x) <= _ar.w + _r.w && FixMath.Abs(_r.z - _ar.z) <= _ar.h + _r.h;
        }

        if (!_r.isInit) _r.Init();
        if ((_ar.z - _r.zMin) * (_ar.z - _r.zMax) <= 0 && (_ar.x - _r.xMin) * (_ar.x - _r.xMax) <= 0) return true;
        return IsAngleRectPointCover(_ar, _r)
            || IsEdgeCrossing(_r, _ar.x1, _ar.z1, _ar.x2, _ar.z2)
            || IsEdgeCrossing(_r, _ar.x1, _ar.z1, _ar.x3, _ar.z3)
            || IsEdgeCrossing(_r, _ar.x2, _ar.z2, _ar.x4, _ar.z4)
            || IsEdgeCrossing(_r, _ar.x3, _ar.z3, _ar.x4, _ar.z4);
    }

    private static bool IsEdgeCrossing(GameRect r, Fix xs, Fix zs, Fix xe, Fix ze)
    {
        Fix dx = xe - xs, dz = ze - zs;
        return IsCrossing(r.xMin, xs, dx, zs, dz, r.zMin, r.zMax) || IsCrossing(r.xMax, xs, dx, zs, dz, r.zMin, r.zMax)
            || IsCrossing(r.zMin, zs, dz, xs, dx, r.xMin, r.xMax) || IsCrossing(r.zMax, zs, dz, xs, dx, r.xMin, r.xMax);
    }

    // Returns whether a line segment crosses a side of an axis-aligned rectangle. Parameters with "Along" in their names are measured along
    // the side, the others across it.
    private static bool IsCrossing(Fix side, Fix start, Fix way, Fix startAlong, Fix wayAlong, Fix minAlong, Fix maxAlong)
    {
        if (way == 0) return false;
        Fix t = (side - start) / way;
        if (t < 0 || t > 1) return false;
        Fix along = t * wayAlong + startAlong;
        return minAlong <= along && along <= maxAlong;
    }

    /// <summary>
    /// Returns whether a point lies inside a sector. The arc and the tip count as inside, but the straight sides don't. Angles don't wrap
    /// around at 360 degrees, so a sector from 340 to 370 degrees doesn't contain a point at 5 degrees.
    /// </summary>
    public static bool IsSectorPointCover(GameSector _s, GamePoint _p)
    {
        Fix dx = _p.x - _s.x, dz = _p.z - _s.z;
        Fix distance = dx * dx + dz * dz;
        if (distance > _s.r * _s.r) return false;
        if (distance == 0) return true;
        int angle = MathUtil.FAtan2(dz, dx), half = _s.angle / 2;
        return _s.dir - half < angle && angle < _s.dir + half;
    }

    /// <summary>
    /// Returns whether a sector and a circle overlap. Touching doesn't count. Angles don't wrap around at 360 degrees, so a sector from 340
    /// to 370 degrees may miss a circle at 5 degrees.
    /// </summary>
    public static bool IsSectorCircleCover(GameSector _s, GameCircle _c)
    {
        Fix dx = _c.x - _s.x, dz = _c.z - _s.z;
        int half = _s.angle / 2;
        int aside = MathUtil.FAtan2(dz, dx) - _s.dir;
        if (-half <= aside && aside <= half && dx * dx + dz * dz < FixMath.Pow2(_s.r + _c.r)) return true;

        // Check whether the circle reaches the nearer straight side of the sector. In the coordinates used here, the sector's tip is the
        // origin, and the x axis runs along the sector's middle.
        Fix cos = FixMath.Cos(_s.dir), sin = FixMath.Sin(_s.dir);
        Fix px = dx * cos + dz * sin, pz = FixMath.Abs(dz * cos - dx * sin);
        Fix qx = FixMath.Cos(half) * _s.r, qz = FixMath.Sin(half) * _s.r;
        Fix length = qx * qx + qz * qz;
        Fix t = length == 0 ? 0 : (px * qx + pz * qz) / length;
        t = FixMath.Min(FixMath.Max(t, 0), 1);
        return FixMath.Pow2(px - t * qx) + FixMath.Pow2(pz - t * qz) < _c.r * _c.r;
    }

    /// <summary>
    /// Returns whether a sector and a rectangle overlap. Touching a straight side of the sector counts, but touching only its arc doesn't.
    /// </summary>
    public static bool IsSectorRectCover(GameSector _s, GameRect _r)
    {
        Fix x1 = _r.x - _s.x - _r.w, x2 = _r.x - _s.x + _r.w;
        Fix z1 = _r.z - _s.z - _r.h, z2 = _r.z - _s.z + _r.h;
        if (x1 <= 0 && 0 <= x2 && z1 <= 0 && 0 <= z2) return true;

        Fix reach = _s.r * _s.r;
        SeenAngles seen = new(stackalloc int[12]);
        seen.AddCorner(x1, z1, reach);
        seen.AddCorner(x1, z2, reach);
        seen.AddCorner(x2, z1, reach);
        seen.AddCorner(x2, z2, reach);
        seen.AddCutsOfX(x1, z1, z2, reach);
        seen.AddCutsOfX(x2, z1, z2, reach);
        seen.AddCutsOfZ(z1, x1, x2, reach);
        seen.AddCutsOfZ(z2, x1, x2, reach);
        if (seen.Count < 2) return false;

        seen.Widen(_s.angle / 2, out int low, out int high);
        return high - low >= 360 || IsWithin(_s.dir) || IsWithin(_s.dir - 360) || IsWithin(_s.dir + 360);

        bool IsWithin(int dir) => low <= dir && dir <= high;
    }

    /// <summary>Returns whether a point lies inside a circle or on its edge.</summary>
    public static bool IsCirclePointCover(GameCircle _c, GamePoint _p) =>
        FixMath.Pow2(_p.x - _c.x) + FixMath.Pow2(_p.z - _c.z) <= _c.r * _c.r;

    /// <summary>Returns whether two circles overlap. Touching doesn't count.</summary>
    public static bool IsCircleCircleCover(GameCircle _c1, GameCircle _c2) =>
        FixMath.Pow2(_c2.x - _c1.x) + FixMath.Pow2(_c2.z - _c1.z) < FixMath.Pow2(_c1.r + _c2.r);

    /// <summary>Returns whether a circle and an axis-aligned rectangle overlap. Touching doesn't count.</summary>
    public static bool IsCircleRectCover(GameCircle _c, GameRect _r)
    {
        Fix u = FixMath.Max(FixMath.Abs(_c.x - _r.x) - _r.w, 0);
        Fix v = FixMath.Max(FixMath.Abs(_c.z - _r.z) - _r.h, 0);
        return u * u + v * v < _c.r * _c.r;
    }

    /// <summary>
    /// Collects the directions from a sector's tip to points on a rectangle: to the corners within the sector's radius, and to the points
    /// where an edge crosses the sector's circle. The directions are integer degrees from 0 to 359, in ascending order.
    /// </summary>
    private ref struct SeenAngles(Span<int> angles)
    {
        private readonly Span<int> _angles = angles;

        public int Count { get; private set; }

        public void AddCorner(Fix x, Fix z, Fix reach)
        {
            if (x * x + z * z <= reach) Add(MathUtil.FAtan2(z, x));
        }

        public void AddCutsOfX(Fix x, Fix zMin, Fix zMax, Fix reach)
        {
            if (reach <= x * x) return;
            Fix cut = FixMath.Sqrt(reach - x * x);
            if (zMin < cut && cut < zMax) Add(MathUtil.FAtan2(cut, x));
            if (zMin < -cut && -cut < zMax) Add(MathUtil.FAtan2(-cut, x));
        }

        public void AddCutsOfZ(Fix z, Fix xMin, Fix xMax, Fix reach)
        {
            if (reach <= z * z) return;
            Fix cut = FixMath.Sqrt(reach - z * z);
            if (xMin < cut && cut < xMax) Add(MathUtil.FAtan2(z, cut));
            if (xMin < -cut && -cut < xMax) Add(MathUtil.FAtan2(z, -cut));
        }

        private void Add(int angle)
        {
            int i = Count++;
            for (; i > 0 && _angles[i - 1] > angle; i--) _angles[i] = _angles[i - 1];
            _angles[i] = angle;
        }

        /// <summary>
        /// Returns the range that contains all collected directions, widened by <paramref name="half"/> degrees at both ends. The ends can
        /// be below 0 or above 360. For example, directions from 350 to 10 degrees, widened by 5, become the range from -15 to 15.
        /// </summary>
        public readonly void Widen(int half, out int low, out int high)
        {
            low = _angles[0] - half;
            high = _angles[Count - 1] + half;
            if (_angles[0] - _angles[Count - 1] + 360 > 179) return;

            // The list contains both small and large angles, such as 10 and 350. Find the gap between these two groups.
            low = high = 0;
            for (int i = 1; i < Count; i++)
            {
                if (_angles[i] - _angles[i - 1] < 180) continue;
                low = _angles[i] - 360 - half;
                high = _angles[i - 1] + half;
            }
        }
    }
}
