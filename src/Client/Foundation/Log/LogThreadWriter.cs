using System.Collections.Generic;
using System.IO;
using System.Text;
using System.Threading;
using Zorva.Engine;

namespace Game;

/// <summary>Writes the log file on its own thread, so that logging never waits for the disk.</summary>
public sealed class LogThreadWriter
{
    private readonly Stream _file;
    private readonly Thread _thread;

    /// <summary>Lines that haven't been written yet. Also used as the lock for this object's fields.</summary>
    private readonly Queue<string> _lines = new();
    private bool _finishing;

    public LogThreadWriter(Stream file)
    {
        _file = file;
        _thread = new Thread(Run) { IsBackground = true, Name = "Log" };
        _thread.Start();
    }

    public void Add(string line)
    {
        lock (_lines)
        {
            if (_finishing) return;
            _lines.Enqueue(line);
            Monitor.Pulse(_lines);
        }
    }

    /// <summary>Closes the log file. Discards all lines that can't be written within 50 ms.</summary>
    public void ForceFinished()
    {
        lock (_lines)
        {
            _finishing = true;
            Monitor.Pulse(_lines);
        }
        bool quit = _thread.Join(50);
        if (!quit)
        {
            lock (_lines) _lines.Clear();
        }
        EngineLog.Write(LogKind.Plain, quit ? "LogThreadWriter.ForceFinished: Quit!" : "LogThreadWriter.ForceFinished: Abort!");
    }

    private void Run()
    {
        // Close the file here, not in ForceFinished, which may return while this thread is still writing a line.
        using (_file)
        {
            while (NextLine() is { } line) Write(line);
        }
    }

    /// <summary>Waits for the next line and returns it. Returns null if there is none and the log is being closed.</summary>
    private string? NextLine()
    {
        lock (_lines)
        {
            while (_lines.Count == 0 && !_finishing) Monitor.Wait(_lines);
            return _lines.TryDequeue(out string? line) ? line : null;
        }
    }

    private void Write(string line)
    {
        try
        {
            _file.Write(Encoding.UTF8.GetBytes(line + '\n'));
        }
        catch (IOException)
        {
            // Writing has failed, for example because the disk is full. Skip this line and continue, because later lines may succeed.
        }
    }
}
