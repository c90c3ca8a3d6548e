using System;
using System.IO;
using Zorva.Engine;

namespace Game;

/// <summary>
/// The client's log: each line goes to the engine's console at once and, while the log file is open, to its writer.
/// Any thread may log.
/// </summary>
public sealed class LogManager
{
    private static LogManager? s_Instance;

    private LogThreadWriter? _writer;

    /// <summary>Made on first use, which start-up does before any other thread logs.</summary>
    public static LogManager Instance => s_Instance ??= new LogManager();

    /// <summary>The log file, also when it couldn't be opened.</summary>
    public string OutPath { get; private set; } = "";

    /// <summary>Opens the log file, which must be new. Without it there is only the console.</summary>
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
    }

    public void Close()
    {
        LogInfo("/*********************************** Zorva Log End *************************************/", GameUtil.CHANNEL_MAIN, true);
        _writer?.ForceFinished();
        _writer = null;
    }

    public void LogInfo(string msg, string tag, bool writeLog) => Log(LogKind.Plain, ":[I]:", msg, tag, writeLog);

    public void LogWarning(string msg, string tag, bool writeLog) => Log(LogKind.Warning, ":[W]:", msg, tag, writeLog);

    public void LogError(string msg, string tag, bool writeLog) => Log(LogKind.Error, ":[E]:", msg, tag, writeLog);

    private void Log(LogKind console, string level, string msg, string tag, bool writeLog)
    {
        EngineLog.Write(console, msg);
        if (writeLog) _writer?.Add(TimeUtil.GetDateString() + level + tag + msg);
    }
}
