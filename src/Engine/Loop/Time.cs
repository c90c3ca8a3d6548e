using System;

namespace Zorva.Engine;

public static class Time
{
    private const int DefaultFrameRate = 60;

    /// <summary>Game time in seconds: the total length of all frames so far. Doesn't change during a frame.</summary>
    public static float Now => (float)Exact;

    /// <summary>Length of the current frame in seconds of game time.</summary>
    public static float Delta { get; internal set; }

    /// <summary>Interval at which the FixedUpdate hooks are called, in seconds of game time.</summary>
    public static float FixedStep => 0.02f;

    /// <summary>Real time in seconds since the start of the engine.</summary>
    public static double SinceStart => EngineLoop.Current?.RealTime ?? 0;

    /// <summary>The speed of game time relative to real time. At 0 the game is paused, but still receives input.</summary>
    public static float Scale { get; set => field = Math.Max(value, 0); } = 1;

    /// <summary>Number of the current frame.</summary>
    public static int Frame { get; internal set; }

    /// <summary>The maximum number of frames per second, at least 1.</summary>
    public static int TargetFrameRate { get; set => field = Math.Max(value, 1); } = DefaultFrameRate;

    /// <summary><see cref="Now"/> in double precision. The rounding error of a float grows to milliseconds within hours.</summary>
    internal static double Exact { get; set; }

    internal static void Reset()
    {
        Exact = 0;
        Delta = 0;
        Frame = 0;
        Scale = 1;
        TargetFrameRate = DefaultFrameRate;
    }
}
