using System;
using System.IO;
using System.Text;
using System.Threading;
using Zorva.Engine;

namespace Game;

/// <summary>Appends the queued lines to the log file, on a thread of its own.</summary>
public sealed class LogThreadWriter(LogManager _m)
{
    private readonly LogManager manager = _m;
    private readonly AutoResetEvent eventLock = new(false);
    private volatile bool bQuit;
    private volatile bool bQuitted;
    private volatile bool _abandoned;
    private FileStream? writer;

    public void Start(string outPath)
    {
        try
        {
            writer = new FileStream(outPath, FileMode.CreateNew, FileAccess.Write, FileShare.Read, bufferSize: 0);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            EngineLog.Write(LogKind.Error, "LogThreadWriter.ForceFinished: Create log file: " + outPath + " failed !");
        }
        new Thread(Run) { IsBackground = true, Name = "Log" }.Start();
    }

    public void SetEvent() => eventLock.Set();

    /// <summary>Gives the writer 50 ms for the lines that still wait; one that needs longer is left to itself.</summary>
    public void ForceFinished()
    {
        bQuit = true;
        SetEvent();
        for (int i = 0; i < 5 && !bQuitted; i++) Thread.Sleep(10);

        _abandoned = !bQuitted;
        EngineLog.Write(LogKind.Plain, _abandoned ? "LogThreadWriter.ForceFinished: Abort!" : "LogThreadWriter.ForceFinished: Quit!");
    }

    private void Run()
    {
        // Only this thread touches the file, its closing included: an abandoned writer can't meet a closed one.
        using (writer)
        {
            while (true)
            {
                if (TakeLine(out string? line)) Write(line);
                else if (bQuit) break;
                else eventLock.WaitOne();
            }
        }
        bQuitted = true;
    }

    /// <summary>False when no line waits; an absent line is one that only the console shows.</summary>
    private bool TakeLine(out string? line)
    {
        lock (manager.queue)
        {
            LogItem? item = _abandoned ? null : manager.queue.RemoveFront();
            line = item is { writeLog: true } ? item.GetMsgLine() : null;
            return item != null;
        }
    }

    private void Write(string? line)
    {
        if (line == null || writer == null) return;
        try
        {
            writer.Write(Encoding.UTF8.GetBytes(line + '\n'));
        }
        catch (IOException)
        {
            // A full disk costs this line; the next one is tried again.
        }
    }
}
