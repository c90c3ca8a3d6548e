using System;
using System.Numerics;

namespace Zorva.Engine;

public static class Vectors
{
    /// <summary>Normalizes a vector. Returns a zero vector if its length is almost 0.</summary>
    public static Vector3 Normalise(Vector3 v)
    {
        float length = v.Length();
        return length > 0.00001f ? v / length : Vector3.Zero;
    }

    public static Vector2 Normalise(Vector2 v)
    {
        float length = v.Length();
        return length > 0.00001f ? v / length : Vector2.Zero;
    }

    public static Vector2 ClampLength(Vector2 v, float longest)
    {
        float length = v.Length();
        return length > longest ? v / length * longest : v;
    }

    /// <summary>Interpolates linearly between two points, without extrapolating.</summary>
    public static Vector3 Lerp(Vector3 from, Vector3 to, float share) => Vector3.Lerp(from, to, Math.Clamp(share, 0, 1));

    public static bool AlmostEqual(Vector3 a, Vector3 b) => Vector3.DistanceSquared(a, b) < 1e-10f;
}
