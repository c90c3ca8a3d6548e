using Zorva.Engine;

namespace Game;

/// <summary>
/// The client's log: each line goes to the engine's console at once and, while the log file is open, to its writer.
/// Any thread may log.
/// </summary>
public sealed class LogManager
{
    public enum LogType { Info, Warning, Error, Count }

    private static LogManager? s_Instance;

    internal readonly LogItemQueue queue = new();
    private LogThreadWriter? threadWriter;

    /// <summary>Made on first use, which start-up does before any other thread logs.</summary>
    public static LogManager Instance => s_Instance ??= new LogManager();

    public string? logFilePath { get; private set; }

    public void Init(string outPath)
    {
        logFilePath = outPath;
        threadWriter = new LogThreadWriter(this);
        threadWriter.Start(outPath);
        LogInfo("/*********************************** Zorva Log Start ***********************************/", GameUtil.CHANNEL_MAIN, true);
    }

    public void Close()
    {
        LogInfo("/*********************************** Zorva Log End *************************************/", GameUtil.CHANNEL_MAIN, true);
        threadWriter?.ForceFinished();
        threadWriter = null;
        lock (queue) queue.Clear();
    }

    public void LogInfo(string msg, string tag, bool writeLog) => Log(LogType.Info, LogKind.Plain, msg, tag, writeLog);

    public void LogWarning(string msg, string tag, bool writeLog) => Log(LogType.Warning, LogKind.Warning, msg, tag, writeLog);

    public void LogError(string msg, string tag, bool writeLog) => Log(LogType.Error, LogKind.Error, msg, tag, writeLog);

    private void Log(LogType type, LogKind console, string msg, string tag, bool writeLog)
    {
        EngineLog.Write(console, msg);

        LogThreadWriter? writer = threadWriter;
        if (writer == null) return;
        lock (queue) queue.InsertBack(type, msg, tag, writeLog);
        if (writeLog) writer.SetEvent();
    }
}
