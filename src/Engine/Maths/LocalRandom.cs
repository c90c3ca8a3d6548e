using System;

namespace Zorva.Engine;

/// <summary>Random numbers for visual effects. Never use them in the simulation, which has its own seeded generator.</summary>
public static class LocalRandom
{
    /// <summary>Returns an integer in the range [min, max).</summary>
    public static int Range(int min, int max) => max > min ? Random.Shared.Next(min, max) : min;

    public static float Range(float min, float max) => min + (max - min) * Random.Shared.NextSingle();
}
