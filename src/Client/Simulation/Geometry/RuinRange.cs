using System;

namespace Game;

/// <summary>The area on the ground that a skill covers. Used to find the obstacles and the grass in this area.</summary>
internal sealed class RuinRange
{
    private readonly GameAngleRect _box = new();
    private readonly GameCircle _circle = new();
    private readonly GameSector _fan = new();

    private readonly GamePoint _point = new();
    private readonly GameCircle _round = new();
    private readonly GameRect _rect = new();

    private RangeMeta _range = null!;
    private int _dir;

    public Fix X { get; private set; }
    public Fix Z { get; private set; }

    /// <summary>
    /// The radius around the centre in which to search for obstacles and grass. If it is 0, only the 2 x 2 grid cells at the centre are
    /// searched.
    /// </summary>
    public Fix Reach { get; private set; }

    public void Place(RangeMeta range, Fix x, Fix z, int dir)
    {
        (_range, X, Z, _dir) = (range, x, z, dir);
        Reach = range.type switch
        {
            RangeType.Rect when range.range > range.height / 2 || range.range > range.width / 2 => range.range,
            RangeType.Fan when range.range > 0 => range.range,
            _ => 0,
        };
        (_circle.x, _circle.z, _circle.r) = (x, z, range.range);
        (_fan.x, _fan.z, _fan.r, _fan.angle, _fan.dir) = (x, z, range.range, Math.Abs(range.dir), dir);
    }

    public bool Covers(Fix x, Fix z)
    {
        (_point.x, _point.z) = (x, z);
        if (IsBox) return CollisionGeometry.IsAngleRectPointCover(Box(), _point);
        if (IsCircle) return CollisionGeometry.IsCirclePointCover(_circle, _point);
        return IsFan && CollisionGeometry.IsSectorPointCover(_fan, _point);
    }

    public bool Covers(CollideConfig_Fix col)
    {
        if (col.cc.gridAreaType == AreaShapeType.Rect)
        {
            (_rect.x, _rect.z, _rect.w, _rect.h, _rect.isInit) = (col.x, col.z, col.w, col.h, false);
            if (IsBox) return CollisionGeometry.IsAngleRectRectCover(Box(), _rect);
            if (IsCircle) return CollisionGeometry.IsCircleRectCover(_circle, _rect);
            return IsFan && CollisionGeometry.IsSectorRectCover(_fan, _rect);
        }
        (_round.x, _round.z, _round.r) = (col.x, col.z, col.r);
        if (IsBox) return CollisionGeometry.IsAngleRectCircleCover(Box(), _round);
        if (IsCircle) return CollisionGeometry.IsCircleCircleCover(_circle, _round);
        return IsFan && CollisionGeometry.IsSectorCircleCover(_fan, _round);
    }

    private bool IsBox => _range.type == RangeType.Rect;
    private bool IsFan => _range.type == RangeType.Fan;
    private bool IsCircle => IsFan && _fan.angle == 360;

    /// <summary>
    /// Returns the range as a rectangle for a single test. Call this again before each test, because
    /// <see cref="CollisionGeometry.IsAngleRectRectCover"/> modifies the rectangle.
    /// </summary>
    private GameAngleRect Box()
    {
        (_box.x, _box.z, _box.dir) = (X, Z, _dir);
        (_box.w, _box.h, _box.isInit) = (_range.height / 2, _range.width / 2, false);
        return _box;
    }
}
