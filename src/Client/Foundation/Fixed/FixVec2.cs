namespace Game;

public readonly struct FixVec2
{
    public static readonly FixVec2 Zero = new(0, 0);
    public static readonly FixVec2 One = new(1, 1);
    public static readonly FixVec2 UnitX = new(1, 0);
    public static readonly FixVec2 UnitY = new(0, 1);

    public FixVec2(Fix x, Fix y)
    {
        X = x;
        Y = y;
    }

    public Fix X { get; }
    public Fix Y { get; }

    public static implicit operator FixVec3(FixVec2 v) => new(v.X, v.Y, 0);

    public static FixVec2 operator +(FixVec2 a, FixVec2 b) => new(a.X + b.X, a.Y + b.Y);
    public static FixVec2 operator -(FixVec2 a, FixVec2 b) => new(a.X - b.X, a.Y - b.Y);
    public static FixVec2 operator -(FixVec2 a) => new(-a.X, -a.Y);
    public static FixVec2 operator +(FixVec2 a) => a;
    public static FixVec2 operator +(FixVec2 v, Fix s) => new(v.X + s, v.Y + s);
    public static FixVec2 operator +(Fix s, FixVec2 v) => v + s;
    public static FixVec2 operator -(FixVec2 v, Fix s) => new(v.X - s, v.Y - s);
    public static FixVec2 operator *(FixVec2 v, Fix s) => new(v.X * s, v.Y * s);
    public static FixVec2 operator *(Fix s, FixVec2 v) => v * s;
    public static FixVec2 operator /(FixVec2 v, Fix s) => new(v.X / s, v.Y / s);

    public FixVec2 ScalarAdd(Fix s) => this + s;
    public FixVec2 ScalarMultiply(Fix s) => this * s;
    public Fix Dot(FixVec2 r) => X * r.X + Y * r.Y;
    public Fix Cross(FixVec2 r) => X * r.Y - Y * r.X;

    /// <summary>Returns the vector's length, but at most 256, because the fixed-point square root can't return more.</summary>
    public Fix GetMagnitude() => FixMath.Length(X, Y, 0);

    /// <summary>
    /// Returns the vector scaled to length 1. The zero vector stays zero. Only works up to length 256, the limit of
    /// <see cref="GetMagnitude"/>. The result for longer vectors is longer than 1.
    /// </summary>
    public FixVec2 Normalize()
    {
        Fix length = GetMagnitude();
        return length == 0 ? Zero : this / length;
    }

    public override string ToString() => $"({X}, {Y})";
}
