using System;

namespace Zorva.Engine;

/// <summary>Smooth 2D gradient noise for visual effects. Not for the simulation.</summary>
public static class Noise
{
    /// <summary>Returns a value from 0 to 1. At integer coordinates it is 0.5.</summary>
    public static float At(float x, float y)
    {
        if (!float.IsFinite(x) || !float.IsFinite(y)) return 0.5f;
        float left = MathF.Floor(x), below = MathF.Floor(y);
        // Wrap large coordinates, which would overflow an integer.
        int column = (int)(left % 65536), row = (int)(below % 65536);
        x -= left;
        y -= below;
        float lower = Mix(Slope(column, row, x, y), Slope(column + 1, row, x - 1, y), Fade(x));
        float upper = Mix(Slope(column, row + 1, x, y - 1), Slope(column + 1, row + 1, x - 1, y - 1), Fade(x));
        return Math.Clamp(0.5f + Mix(lower, upper, Fade(y)) / MathF.Sqrt(2), 0, 1);
    }

    private static float Fade(float t) => t * t * t * (t * (t * 6 - 15) + 10);

    private static float Mix(float a, float b, float share) => a + (b - a) * share;

    /// <summary>Returns the dot product of a grid corner's random gradient and the offset (x, y) from that corner.</summary>
    private static float Slope(int column, int row, float x, float y)
    {
        uint hash = (uint)column * 0x9E3779B1 ^ (uint)row * 0x85EBCA77;
        hash = (hash ^ hash >> 15) * 0x2C1B3C6D;
        (float sin, float cos) = MathF.SinCos((hash >> 8) * (MathF.Tau / (1 << 24)));
        return x * cos + y * sin;
    }
}
