/*
 * Writes timestamped messages to EngineLog. Each method except LogTemp first compares its own
 * level with the shared CurLogType and drops the message if that is lower.
 */
using System;
using System.Globalization;
using Zorva.Engine;

namespace QVEngine;

/// <summary>The log for the framework and scripts. Adds a timestamp and filters messages by level.</summary>
public static class Log
{
    /// <summary>
    /// The order matters, because the methods compare levels by number. With CurLogType at Error
    /// (2), errors and exceptions pass, but warnings (3) don't.
    /// </summary>
    public enum LogType { None, Exception, Error, Warning, Info }

    public const string TimeFormat = "yyyy-MM-dd H:mm:ss.fff ";

    /// <summary>
    /// None silences everything except LogTemp.
    /// </summary>
    public static LogType CurLogType = LogType.Info;

    /// <summary>
    /// The invariant culture keeps the timestamp's format independent of the system's regional
    /// settings.
    /// </summary>
    private static string Now => DateTime.Now.ToString(TimeFormat, CultureInfo.InvariantCulture);

    /// <summary>Logs a message regardless of <see cref="CurLogType"/>.</summary>
    public static void LogTemp(object? message, EngineObject? context = null) =>
        EngineLog.Write(LogKind.Plain, $"{Now}Temp: {message}", context);

    public static void LogInfo(object? message, EngineObject? context = null)
    {
        if (CurLogType >= LogType.Info) EngineLog.Write(LogKind.Plain, Now + message, context);
    }

    public static void LogWarning(object? message, EngineObject? context = null)
    {
        if (CurLogType >= LogType.Warning) EngineLog.Write(LogKind.Warning, Now + message, context);
    }

    public static void LogError(object? message, EngineObject? context = null)
    {
        if (CurLogType >= LogType.Error) EngineLog.Write(LogKind.Error, Now + message, context);
    }

    public static void LogException(Exception e, EngineObject? context = null)
    {
        if (CurLogType < LogType.Exception) return;
        // The exception is passed on as an object, not as text, so the timestamp needs its own
        // entry before it.
        EngineLog.Write(LogKind.Plain, Now);
        EngineLog.Error(e, context);
    }
}
