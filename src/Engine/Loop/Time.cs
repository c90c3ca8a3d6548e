using System;

namespace Zorva.Engine;

public static class Time
{
    private const int DefaultFrameRate = 60;

    /// <summary>Game time in seconds: the sum of all frames. It stands still during a frame.</summary>
    public static float Now => (float)Exact;

    /// <summary>Length of the current frame in seconds.</summary>
    public static float Delta { get; internal set; }

    /// <summary>Length of a fixed step in seconds.</summary>
    public static float FixedStep => 0.02f;

    /// <summary>Real time in seconds since the start.</summary>
    public static double SinceStart => EngineLoop.Current?.RealTime ?? 0;

    /// <summary>How fast game time runs against real time. At 0 all that moves stands still; input still arrives.</summary>
    public static float Scale { get; set => field = Math.Max(value, 0); } = 1;

    /// <summary>Number of the current frame.</summary>
    public static int Frame { get; internal set; }

    /// <summary>Frames a second that the loop keeps to, at least 1.</summary>
    public static int TargetFrameRate { get; set => field = Math.Max(value, 1); } = DefaultFrameRate;

    /// <summary><see cref="Now"/> without its rounding, which grows to milliseconds within hours.</summary>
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
