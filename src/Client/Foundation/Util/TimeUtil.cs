using System;
using System.Diagnostics;
using System.Globalization;
using Zorva.Engine;

namespace Game;

/// <summary>
/// The system time and a set of stopwatches, for logs, the network and statistics. Never use them in the simulation, because their
/// values differ between clients.
/// </summary>
public static class TimeUtil
{
    public static readonly DateTime s_Jan1St1970 = DateTime.UnixEpoch;

    public static readonly Stopwatch s_stopWatchTimer = new(), s_stopWatchTimer1 = new(), s_stopWatchTimer2 = new();
    public static readonly Stopwatch s_stopWatchLogic = new(), s_stopWatchLogic1 = new(), s_stopWatchLogic2 = new();
    public static readonly Stopwatch s_stopWatchLogic3 = new(), s_stopWatchLogic4 = new(), s_stopWatchLogic5 = new();
    public static readonly Stopwatch s_stopWatchRender = new(), s_stopWatchRender1 = new(), s_stopWatchRender2 = new();
    public static readonly Stopwatch s_stopWatchRender3 = new(), s_stopWatchRender4 = new(), s_stopWatchRender5 = new();

    public static double RealTimeSinceStartup => Time.SinceStart;

    /// <summary>Returns the local time in the format used in file names and logs, for example 2018-03-07_09-05-01.</summary>
    public static string GetDateString() => GetDateString(DateTime.Now);

    internal static string GetDateString(DateTime time) => time.ToString("yyyy-MM-dd_HH-mm-ss", CultureInfo.InvariantCulture);

    /// <summary>Returns the current time (UTC) in .NET ticks of 100 nanoseconds.</summary>
    public static long GetTimeStamp() => DateTime.UtcNow.Ticks;

    /// <summary>Returns the current Unix time in seconds, as a string.</summary>
    public static string GetUniversalTimeStamp() => DateTimeOffset.UtcNow.ToUnixTimeSeconds().ToString(CultureInfo.InvariantCulture);

    /// <summary>Returns the current time in milliseconds. The value wraps around to 0 every 2^32 ms (about 50 days).</summary>
    public static uint GetTimeStampMS() => (uint)GetTimeStampMS_L();

    public static long GetTimeStampMS_L() => DateTime.UtcNow.Ticks / TimeSpan.TicksPerMillisecond;

    /// <summary>Returns the current Unix time in milliseconds.</summary>
    public static double GetTimeMilliSecondF() => (DateTime.UtcNow - s_Jan1St1970).TotalMilliseconds;

    public static long GetTimeMilliSecondL() => (long)GetTimeMilliSecondF();

    /// <summary>Always returns uint.MaxValue: the time is too large for a uint, and the cast saturates. Kept for old scripts.</summary>
    public static uint GetTimeMilliSecondI() => (uint)GetTimeMilliSecondF();

    /// <summary>Returns the milliseconds between two times that were returned by <see cref="GetTimeStamp"/>.</summary>
    public static long GetTimeMillisecond(long ts1, long ts2) => (ts2 - ts1) / TimeSpan.TicksPerMillisecond;

    public static uint GetTimeMillisecondTrunck(long ts1, long ts2) => (uint)(ts2 - ts1) / (uint)TimeSpan.TicksPerMillisecond;

    public static void BeginWatchTimer() => s_stopWatchTimer.Restart();
    public static void BeginWatchTimer1() => s_stopWatchTimer1.Restart();
    public static void BeginWatchTimer2() => s_stopWatchTimer2.Restart();
    public static void BeginWatchLogic() => s_stopWatchLogic.Restart();
    public static void BeginWatchLogic1() => s_stopWatchLogic1.Restart();
    public static void BeginWatchLogic2() => s_stopWatchLogic2.Restart();
    public static void BeginWatchLogic3() => s_stopWatchLogic3.Restart();
    public static void BeginWatchLogic4() => s_stopWatchLogic4.Restart();
    public static void BeginWatchLogic5() => s_stopWatchLogic5.Restart();
    public static void BeginWatchRender() => s_stopWatchRender.Restart();
    public static void BeginWatchRender1() => s_stopWatchRender1.Restart();
    public static void BeginWatchRender2() => s_stopWatchRender2.Restart();
    public static void BeginWatchRender3() => s_stopWatchRender3.Restart();
    public static void BeginWatchRender4() => s_stopWatchRender4.Restart();
    public static void BeginWatchRender5() => s_stopWatchRender5.Restart();

    public static double EndWatchTimer() => End(s_stopWatchTimer);
    public static double EndWatchTimer1() => End(s_stopWatchTimer1);
    public static double EndWatchTimer2() => End(s_stopWatchTimer2);
    public static double EndWatchLogic() => End(s_stopWatchLogic);
    public static double EndWatchLogic1() => End(s_stopWatchLogic1);
    public static double EndWatchLogic2() => End(s_stopWatchLogic2);
    public static double EndWatchLogic3() => End(s_stopWatchLogic3);
    public static double EndWatchLogic4() => End(s_stopWatchLogic4);
    public static double EndWatchLogic5() => End(s_stopWatchLogic5);
    public static double EndWatchRender() => End(s_stopWatchRender);
    public static double EndWatchRender1() => End(s_stopWatchRender1);
    public static double EndWatchRender2() => End(s_stopWatchRender2);
    public static double EndWatchRender3() => End(s_stopWatchRender3);
    public static double EndWatchRender4() => End(s_stopWatchRender4);
    public static double EndWatchRender5() => End(s_stopWatchRender5);

    private static double End(Stopwatch watch)
    {
        watch.Stop();
        return watch.Elapsed.TotalMilliseconds;
    }
}
