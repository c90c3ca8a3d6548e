/*
 * Holds the fixed-point vector that the simulation calculates with. The operators work component
 * by component and return a new vector, and the named methods such as ScalarAdd reuse them.
 * Squared distance and length come from FixMath, and Normalize builds on GetMagnitude. Results
 * stay in Fix until toVector3 or toVector3y0 turns them into floats for views.
 */
using System;
using System.Numerics;

namespace Game;

/// <summary>A position, direction or velocity in the simulation. The y axis points up.</summary>
public struct FixVec3 : IEquatable<FixVec3>
{
    /// <summary>Means "no position".</summary>
    public static readonly FixVec3 None = new(Fix.None, Fix.None, Fix.None);
    public static readonly FixVec3 Zero = new(0, 0, 0);
    public static readonly FixVec3 One = new(1, 1, 1);
    public static readonly FixVec3 UnitX = new(1, 0, 0);
    public static readonly FixVec3 UnitY = new(0, 1, 0);
    public static readonly FixVec3 UnitZ = new(0, 0, 1);

    public FixVec3(Fix x, Fix y, Fix z)
    {
        this.x = x;
        this.y = y;
        this.z = z;
    }

    /// <summary>
    /// The vector is a struct, so setting a component changes only the copy it is called on.
    /// </summary>
    public Fix x { get; set; }
    public Fix y { get; set; }
    public Fix z { get; set; }

    public static FixVec3 operator +(FixVec3 a, FixVec3 b) => new(a.x + b.x, a.y + b.y, a.z + b.z);
    public static FixVec3 operator -(FixVec3 a, FixVec3 b) => new(a.x - b.x, a.y - b.y, a.z - b.z);
    public static FixVec3 operator -(FixVec3 a) => new(-a.x, -a.y, -a.z);
    public static FixVec3 operator +(FixVec3 a) => a;
    public static FixVec3 operator +(FixVec3 v, Fix s) => new(v.x + s, v.y + s, v.z + s);
    public static FixVec3 operator +(Fix s, FixVec3 v) => v + s;
    public static FixVec3 operator -(FixVec3 v, Fix s) => new(v.x - s, v.y - s, v.z - s);
    public static FixVec3 operator *(FixVec3 v, Fix s) => new(v.x * s, v.y * s, v.z * s);
    public static FixVec3 operator *(Fix s, FixVec3 v) => v * s;
    public static FixVec3 operator /(FixVec3 v, Fix s) => new(v.x / s, v.y / s, v.z / s);

    public static bool operator ==(FixVec3 a, FixVec3 b) => a.x == b.x && a.y == b.y && a.z == b.z;
    public static bool operator !=(FixVec3 a, FixVec3 b) => !(a == b);

    public static Fix DistanceSQ(FixVec3 v1, FixVec3 v2) => FixMath.DistanceSQ(v1, v2);

    /// <summary>
    /// Returning a struct by value already makes an independent copy.
    /// </summary>
    public readonly FixVec3 Copy() => this;
    public readonly FixVec3 ScalarAdd(Fix s) => this + s;
    public readonly FixVec3 ScalarMultiply(Fix s) => this * s;
    /// <summary>
    /// Sums the products of matching components: (1, 2, 3) and (4, 5, 6) give 4 + 10 + 18 = 32.
    /// </summary>
    public readonly Fix Dot(FixVec3 r) => x * r.x + y * r.y + z * r.z;
    /// <summary>
    /// The order matters: UnitX.Cross(UnitY) is UnitZ, while UnitY.Cross(UnitX) is -UnitZ.
    /// </summary>
    public readonly FixVec3 Cross(FixVec3 r) => new(y * r.z - z * r.y, z * r.x - x * r.z, x * r.y - y * r.x);

    /// <summary>Returns the vector's length, but at most 256, because the fixed-point square root can't return more.</summary>
    public readonly Fix GetMagnitude() => FixMath.Length(x, y, z);

    /// <summary>
    /// Returns the vector scaled to length 1. The zero vector stays zero. The result is too long for vectors longer than 256, because
    /// <see cref="GetMagnitude"/> never returns more than that.
    /// </summary>
    public readonly FixVec3 Normalize()
    {
        Fix length = GetMagnitude();
        // The test prevents a division by zero. For (512, 0, 0), the length is capped at 256, so
        // the result is (2, 0, 0).
        return length == 0 ? Zero : this / length;
    }

#pragma warning disable RS0030 // Only views use these methods, not the simulation.
    public readonly Vector3 toVector3() => new(x.toFloat(), y.toFloat(), z.toFloat());
    /// <summary>
    /// Drops the height, so that the result lies on the ground plane y = 0.
    /// </summary>
    public readonly Vector3 toVector3y0() => new(x.toFloat(), 0, z.toFloat());
#pragma warning restore RS0030

    public readonly bool Equals(FixVec3 other) => this == other;
    public readonly override bool Equals(object? obj) => obj is FixVec3 other && Equals(other);
    /// <summary>
    /// XOR ignores order, so (1, 2, 3) and (3, 2, 1) share a hash code. Equal hash codes therefore
    /// don't prove equality.
    /// </summary>
    public readonly override int GetHashCode() => x.Raw ^ y.Raw ^ z.Raw;
    /// <summary>
    /// Leaves out y, so positions that differ only in height get the same number.
    /// </summary>
    public readonly int GetHashCodeXZ() => x.Raw ^ z.Raw;
    public readonly string GetHashString() => ToString();
    public readonly override string ToString() => $"({x}, {y}, {z})";
}
