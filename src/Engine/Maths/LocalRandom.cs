using System;

namespace Zorva.Engine;

/// <summary>Chance for what only this machine shows. The simulation draws from its own seeded generator.</summary>
public static class LocalRandom
{
    /// <summary>A whole number from the first to below the second.</summary>
    public static int Range(int min, int max) => max > min ? Random.Shared.Next(min, max) : min;

    public static float Range(float min, float max) => min + (max - min) * Random.Shared.NextSingle();
}
