using System.Collections.Generic;
using System.IO;
using System.Text;
using System.Threading;
using Zorva.Engine;

namespace Game;

/// <summary>Appends lines to the log file, on a thread of its own: who logs never waits for the disk.</summary>
public sealed class LogThreadWriter
{
    private readonly Stream _file;
    private readonly Thread _thread;

    /// <summary>What is still to be written, oldest first. It is also the lock.</summary>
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

    /// <summary>Gives the writer 50 ms for the lines that still wait; one that needs longer is left to itself.</summary>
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
        // Only this thread touches the file, its closing included: a writer left to itself can't meet a closed one.
        using (_file)
        {
            while (NextLine() is { } line) Write(line);
        }
    }

    /// <summary>Waits for a line; none when the writer shall finish.</summary>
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
            // A full disk costs this line; the next one is tried again.
        }
    }
}
