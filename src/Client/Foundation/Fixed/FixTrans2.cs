/*
 * Maps 2D points with fixed-point arithmetic: Apply weights the two transformed unit vectors by
 * the point's coordinates and adds the origin. Instances are immutable, so Rotate, Scale and
 * Translate each return a new transform that performs the added step after the existing ones.
 * Products are rounded to a Fix, so regrouping the steps can change the lowest bits.
 */
namespace Game;

/// <summary>A 2D affine transform. Stored as the transformed unit vectors and the transformed origin.</summary>
public readonly struct FixTrans2
{
    public static readonly FixTrans2 Identity = new(FixVec2.UnitX, FixVec2.UnitY, FixVec2.Zero);

    private readonly FixVec2 _x, _y, _origin;

    private FixTrans2(FixVec2 x, FixVec2 y, FixVec2 origin)
    {
        _x = x;
        _y = y;
        _origin = origin;
    }

    public FixTrans2(Fix m11, Fix m12, Fix m13, Fix m21, Fix m22, Fix m23)
        : this(new FixVec2(m11, m21), new FixVec2(m12, m22), new FixVec2(m13, m23)) { }

    /// <summary>
    /// Scaling follows the rotation and so stretches along the fixed axes, not the rotated ones:
    /// with scale (2, 1) and rotation 90, (1, 0) goes to (0, 1), but (0, 1) goes to (-2, 0).
    /// </summary>
    public FixTrans2(FixVec2 position, FixVec2 scale, Fix rotation) => this = MakeRotation(rotation).Scale(scale).Translate(position);

    public Fix M11 => _x.X;
    public Fix M12 => _y.X;
    public Fix M13 => _origin.X;
    public Fix M21 => _x.Y;
    public Fix M22 => _y.Y;
    public Fix M23 => _origin.Y;

    public static FixTrans2 MakeRotation(Fix degrees)
    {
        Fix c = FixMath.Cos(degrees), s = FixMath.Sin(degrees);
        return new(new FixVec2(c, s), new FixVec2(-s, c), FixVec2.Zero);
    }

    public static FixTrans2 MakeScale(FixVec2 scale) => Identity.Scale(scale);
    public static FixTrans2 MakeTranslation(FixVec2 delta) => Identity.Translate(delta);

    /// <summary>Combines two transforms: b is applied first, then a.</summary>
    public static FixTrans2 operator *(FixTrans2 a, FixTrans2 b) => new(a.Turn(b._x), a.Turn(b._y), a.Apply(b._origin));
    public static FixVec2 operator *(FixTrans2 t, FixVec2 v) => t.Apply(v);

    public FixVec2 Apply(FixVec2 v) => Turn(v) + _origin;
    /// <summary>
    /// Leaves out the origin, because the product of two transforms turns b's unit vectors as
    /// directions; only b's origin is a point and needs Apply.
    /// </summary>
    private FixVec2 Turn(FixVec2 v) => _x * v.X + _y * v.Y;

    public FixTrans2 Rotate(Fix degrees) => MakeRotation(degrees) * this;

    /// <summary>Returns a transform that applies this one and then scales the result, including the translation.</summary>
    public FixTrans2 Scale(FixVec2 scale) => new(Scale(_x, scale), Scale(_y, scale), Scale(_origin, scale));
    private static FixVec2 Scale(FixVec2 v, FixVec2 scale) => new(v.X * scale.X, v.Y * scale.Y);

    public FixTrans2 Translate(FixVec2 delta) => new(_x, _y, _origin + delta);

    public override string ToString() => $"[[{M11}, {M12}, {M13}], [{M21}, {M22}, {M23}]]";
}
