using System;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>Conversions for rotations. Euler angles are in degrees, applied in the order z, x, y.</summary>
public static class Rotations
{
    private const float Degree = MathF.PI / 180;

    public static Quaternion FromEuler(Vector3 degrees) =>
        Quaternion.CreateFromYawPitchRoll(degrees.Y * Degree, degrees.X * Degree, degrees.Z * Degree);

    /// <summary>Converts to Euler angles from 0 to 360. At a pitch of ±90 degrees (gimbal lock), the roll becomes part of the yaw.</summary>
    public static Vector3 ToEuler(Quaternion q)
    {
        q = Quaternion.Normalize(q);
        float sinPitch = 2 * (q.W * q.X - q.Y * q.Z);
        Vector3 angles = MathF.Abs(sinPitch) > 0.99999f
            ? new(MathF.CopySign(MathF.PI / 2, sinPitch), 2 * MathF.Atan2(q.Y, q.W), 0)
            : new(
                MathF.Asin(sinPitch),
                MathF.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y)),
                MathF.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z)));
        return Normalise(angles / Degree);
    }

    /// <summary>Replaces the pitch of a rotation.</summary>
    public static Quaternion WithPitch(Quaternion q, float degrees) => FromEuler(ToEuler(q) with { X = degrees });

    /// <summary>Replaces the yaw of a rotation.</summary>
    public static Quaternion WithYaw(Quaternion q, float degrees) => FromEuler(ToEuler(q) with { Y = degrees });

    /// <summary>Normalizes angles to the range [0, 360).</summary>
    public static Vector3 Normalise(Vector3 degrees) => new(Turn(degrees.X), Turn(degrees.Y), Turn(degrees.Z));

    /// <summary>Returns the rotation whose forward axis points in a direction, or the identity for a zero vector.</summary>
    public static Quaternion Look(Vector3 direction) => Look(direction, Vector3.UnitY);

    public static Quaternion Look(Vector3 direction, Vector3 up)
    {
        Vector3 forward = Vectors.Normalise(direction);
        if (forward == Vector3.Zero) return Quaternion.Identity;
        Vector3 right = Vectors.Normalise(Vector3.Cross(up, forward));
        if (right == Vector3.Zero) return FromTo(Vector3.UnitZ, forward);
        Vector3 above = Vector3.Cross(forward, right);
        return Quaternion.CreateFromRotationMatrix(new(
            right.X, right.Y, right.Z, 0,
            above.X, above.Y, above.Z, 0,
            forward.X, forward.Y, forward.Z, 0,
            0, 0, 0, 1));
    }

    /// <summary>Returns the smallest rotation that turns one direction into another. Also works for opposite directions.</summary>
    public static Quaternion FromTo(Vector3 from, Vector3 to)
    {
        from = Vectors.Normalise(from);
        to = Vectors.Normalise(to);
        float cos = Vector3.Dot(from, to);
        if (cos < -0.99999f)
        {
            Vector3 axis = Vectors.Normalise(Vector3.Cross(Vector3.UnitY, from));
            return Quaternion.CreateFromAxisAngle(axis == Vector3.Zero ? Vector3.UnitX : axis, MathF.PI);
        }
        return Quaternion.Normalize(new(Vector3.Cross(from, to), 1 + cos));
    }

    private static float Turn(float degrees)
    {
        degrees %= 360;
        if (degrees < 0) degrees += 360;
        // Adding 360 to a tiny negative angle can give exactly 360, because of floating-point rounding.
        return degrees < 360 ? degrees : 0;
    }
}
