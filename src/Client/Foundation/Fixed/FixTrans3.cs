/*
 * Maps 3D points with fixed-point arithmetic, using three transformed unit vectors weighted by the
 * point's coordinates, plus an origin. The rotation factories build the basic transforms, and the
 * instance methods chain further steps, each applied after those already present. Instances are
 * immutable, so the result of a chained call must be used. Products are rounded to a Fix, so
 * regrouping the steps can change the lowest bits.
 */
namespace Game;

/// <summary>A 3D affine transform. Stored as the transformed unit vectors and the transformed origin.</summary>
public readonly struct FixTrans3
{
    /// <summary>
    /// Start a chain from this value and not from default, whose vectors are all zero, so that it
    /// maps every point to zero.
    /// </summary>
    public static readonly FixTrans3 Identity = new(FixVec3.UnitX, FixVec3.UnitY, FixVec3.UnitZ, FixVec3.Zero);

    private readonly FixVec3 _x, _y, _z, _origin;

    private FixTrans3(FixVec3 x, FixVec3 y, FixVec3 z, FixVec3 origin)
    {
        _x = x;
        _y = y;
        _z = z;
        _origin = origin;
    }

    /// <summary>
    /// Takes the matrix row by row and regroups it into columns; m14, m24 and m34 are the
    /// translation.
    /// </summary>
    public FixTrans3(Fix m11, Fix m12, Fix m13, Fix m14, Fix m21, Fix m22, Fix m23, Fix m24, Fix m31, Fix m32, Fix m33, Fix m34)
        : this(new FixVec3(m11, m21, m31), new FixVec3(m12, m22, m32), new FixVec3(m13, m23, m33), new FixVec3(m14, m24, m34)) { }

    /// <summary>
    /// The order matters: scaling acts along the fixed axes after the rotation, and the position is
    /// added last, so it is neither rotated nor scaled.
    /// </summary>
    public FixTrans3(FixVec3 position, FixVec3 scale, FixVec3 rotation) => this = MakeRotation(rotation).Scale(scale).Translate(position);

    public Fix M11 => _x.x;
    public Fix M12 => _y.x;
    public Fix M13 => _z.x;
    public Fix M14 => _origin.x;
    public Fix M21 => _x.y;
    public Fix M22 => _y.y;
    public Fix M23 => _z.y;
    public Fix M24 => _origin.y;
    public Fix M31 => _x.z;
    public Fix M32 => _y.z;
    public Fix M33 => _z.z;
    public Fix M34 => _origin.z;

    public static FixTrans3 MakeRotationX(Fix degrees)
    {
        Fix c = FixMath.Cos(degrees), s = FixMath.Sin(degrees);
        return new(FixVec3.UnitX, new FixVec3(0, c, s), new FixVec3(0, -s, c), FixVec3.Zero);
    }

    public static FixTrans3 MakeRotationY(Fix degrees)
    {
        Fix c = FixMath.Cos(degrees), s = FixMath.Sin(degrees);
        // The minus sign is in the x column here, so a positive angle turns z toward x: 90 degrees
        // sends (0, 0, 1) to (1, 0, 0), and (1, 0, 0) to (0, 0, -1).
        return new(new FixVec3(c, 0, -s), FixVec3.UnitY, new FixVec3(s, 0, c), FixVec3.Zero);
    }

    public static FixTrans3 MakeRotationZ(Fix degrees)
    {
        Fix c = FixMath.Cos(degrees), s = FixMath.Sin(degrees);
        return new(new FixVec3(c, s, 0), new FixVec3(-s, c, 0), FixVec3.UnitZ, FixVec3.Zero);
    }

    /// <summary>Creates a rotation about the x axis, then the y axis, then the z axis.</summary>
    public static FixTrans3 MakeRotation(FixVec3 degrees) => MakeRotationX(degrees.x).RotateY(degrees.y).RotateZ(degrees.z);
    public static FixTrans3 MakeScale(FixVec3 scale) => Identity.Scale(scale);
    public static FixTrans3 MakeTranslation(FixVec3 delta) => Identity.Translate(delta);

    /// <summary>Combines two transforms: b is applied first, then a.</summary>
    public static FixTrans3 operator *(FixTrans3 a, FixTrans3 b) => new(a.Turn(b._x), a.Turn(b._y), a.Turn(b._z), a.Apply(b._origin));
    public static FixVec3 operator *(FixTrans3 t, FixVec3 v) => t.Apply(v);

    public FixVec3 Apply(FixVec3 v) => Turn(v) + _origin;
    private FixVec3 Turn(FixVec3 v) => _x * v.x + _y * v.y + _z * v.z;

    public FixTrans3 RotateX(Fix degrees) => MakeRotationX(degrees) * this;
    public FixTrans3 RotateY(Fix degrees) => MakeRotationY(degrees) * this;
    /// <summary>
    /// Multiplying from the left rotates the existing translation too: an origin of (1, 0, 0)
    /// turned by 90 degrees becomes (0, 1, 0).
    /// </summary>
    public FixTrans3 RotateZ(Fix degrees) => MakeRotationZ(degrees) * this;
    public FixTrans3 Rotate(FixVec3 degrees) => MakeRotation(degrees) * this;

    /// <summary>Returns a transform that applies this one and then scales the result, including the translation.</summary>
    public FixTrans3 Scale(FixVec3 scale) => new(Scale(_x, scale), Scale(_y, scale), Scale(_z, scale), Scale(_origin, scale));
    private static FixVec3 Scale(FixVec3 v, FixVec3 scale) => new(v.x * scale.x, v.y * scale.y, v.z * scale.z);

    public FixTrans3 Translate(FixVec3 delta) => new(_x, _y, _z, _origin + delta);

    public override string ToString() =>
        $"[[{M11}, {M12}, {M13}, {M14}], [{M21}, {M22}, {M23}, {M24}], [{M31}, {M32}, {M33}, {M34}]]";
}
