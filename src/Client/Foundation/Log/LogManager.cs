using System;
using System.IO;
using Zorva.Engine;

namespace Game;

/// <summary>
/// The client's log. Writes messages to the engine's console and to the log file. The log file also contains the messages that other
/// code writes to the console. Thread-safe.
/// </summary>
public sealed class LogManager
{
    private static LogManager? s_Instance;

    private LogThreadWriter? _writer;

    /// <summary>Created on first use. This needs no lock, because it happens during start-up, before other threads log.</summary>
    public static LogManager Instance => s_Instance ??= new LogManager();

    /// <summary>The path of the log file. Also set if the file couldn't be created.</summary>
    public string OutPath { get; private set; } = "";

    /// <summary>Creates the log file. If that fails, for example because the file already exists, only the console is used.</summary>
    public void Init(string outPath)
    {
        OutPath = outPath;
        try
        {
            _writer = new LogThreadWriter(new FileStream(outPath, FileMode.CreateNew, FileAccess.Write, FileShare.Read, bufferSize: 0));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            EngineLog.Write(LogKind.Error, "LogThreadWriter.ForceFinished: Create log file: " + outPath + " failed !");
        }
        LogInfo("/*********************************** Zorva Log Start ***********************************/", GameUtil.CHANNEL_MAIN, true);
        EngineLog.Written += KeepOther;
    }

    public void Close()
    {
        EngineLog.Written -= KeepOther;
        LogInfo("/*********************************** Zorva Log End *************************************/", GameUtil.CHANNEL_MAIN, true);
        _writer?.ForceFinished();
        _writer = null;
    }

    public void LogInfo(string msg, string tag, bool writeLog) => Log(LogKind.Plain, msg, tag, writeLog);

    public void LogWarning(string msg, string tag, bool writeLog) => Log(LogKind.Warning, msg, tag, writeLog);

    public void LogError(string msg, string tag, bool writeLog) => Log(LogKind.Error, msg, tag, writeLog);

    private void Log(LogKind kind, string msg, string tag, bool writeLog)
    {
        EngineLog.Write(kind, msg, this);
        if (writeLog) Keep(kind, msg, tag);
    }

    private void KeepOther(LogKind kind, string text, object? context)
    {
        if (context != this) Keep(kind, text, GameUtil.CHANNEL_COMMON);
    }

    private void Keep(LogKind kind, string msg, string tag)
    {
        string level = kind switch { LogKind.Plain => ":[I]:", LogKind.Warning => ":[W]:", _ => ":[E]:" };
        _writer?.Add(TimeUtil.GetDateString() + level + tag + msg);
    }
}
