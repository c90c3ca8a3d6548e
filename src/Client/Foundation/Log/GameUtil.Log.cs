using System;
using System.Collections.Concurrent;
using System.Runtime.CompilerServices;

namespace Game;

// The client's logging functions.
public static partial class GameUtil
{
    public const string CHANNEL_MAIN = "[main]:";
    public const string CHANNEL_DYNAMIC = "[dyn]:";
    public const string CHANNEL_LUA = "[lua]:";
    public const string CHANNEL_COMMON = "[com]:";
    public const string CHANNEL_NET = "[net]:";
    public const string CHANNEL_REPLAY = "[rp]:";
    public const string CHANNEL_SCENE = "[scene]";
    public const string CHANNEL_SKILL = "[skill]:";
    public const string CHANNEL_AI = "[ai]:";

    private const int LastingErrorMS = 60_000;

    private static readonly ConditionalWeakTable<object, object?> s_faulty = [];
    private static readonly ConcurrentDictionary<string, long> s_lastingErrors = [];

    /// <param name="writeLog">Whether to write the message to the log file as well, not only to the console.</param>
    public static void LogInfo(string msg, string tag, bool writeLog) => LogManager.Instance.LogInfo(msg, tag, writeLog);

    public static void LogWarning(string msg, string tag, bool writeLog) => LogManager.Instance.LogWarning(msg, tag, writeLog);

    public static void LogError(string msg, string tag, bool writeLog) => LogManager.Instance.LogError(msg, tag, writeLog);

    /// <summary>
    /// Logs an error that may recur constantly, such as an unreachable server. The same message is logged at most once a minute.
    /// </summary>
    internal static void LogLastingError(string msg, string tag)
    {
        long now = Environment.TickCount64;
        if (s_lastingErrors.TryGetValue(msg, out long logged) && now - logged < LastingErrorMS) return;
        s_lastingErrors[msg] = now;
        LogError(msg, tag, true);
    }

    /// <summary>
    /// Returns true the first time it is called for an object, and false from then on. Use it to log only the first error that concerns an
    /// object, such as a role or a table row, instead of one in every logic frame.
    /// </summary>
    public static bool IsFirstFault(object faulty) => s_faulty.TryAdd(faulty, null);
}
