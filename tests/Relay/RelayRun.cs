using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Globalization;
using System.IO;
using System.Linq;
using System.Runtime.CompilerServices;
using System.Threading;

namespace Zorva.Tests;

/// <summary>A relay in a process of its own, on a free port.</summary>
internal sealed class RelayRun : IDisposable
{
    private readonly string _data = Directory.CreateTempSubdirectory("zorva-relay-").FullName;
    private readonly Process _relay;
    private readonly List<string> _lines = [];

    /// <param name="isInBackground">
    /// In that of a terminal. An empty command tells it that this was closed, as the shell does then, and another one brings it
    /// to the front.
    /// </param>
    public RelayRun(string options = "", bool isInBackground = false)
    {
        _relay = Start("Relay", $"--port 0 --seed 1 --wait 0 --uploads {Uploads} {options}", isInBackground);
        _relay.OutputDataReceived += (_, e) => Take(e.Data);
        _relay.BeginOutputReadLine();
        _relay.ErrorDataReceived += (_, e) => Take(e.Data);
        _relay.BeginErrorReadLine();
        Port = int.Parse(Line("listening on port").Split(' ', ',')[3], CultureInfo.InvariantCulture);
    }

    /// <summary>Hears in the end what the relay said last.</summary>
    public static Action<string> Tell { get; set; } = static _ => { };

    public int Port { get; }

    public string Address => $"127.0.0.1:{Port}";

    /// <summary>What the relay holds after a full collection, and what the system has given it.</summary>
    public (long Held, long WorkingSet) Memory
    {
        get
        {
            Do("memory");
            long held = long.Parse(Line("memory").Split(' ')[1], CultureInfo.InvariantCulture);
            _relay.Refresh();
            return (held, _relay.WorkingSet64);
        }
    }

    /// <summary>The most that the system ever gave it.</summary>
    public long MostMemory
    {
        get
        {
            _relay.Refresh();
            return _relay.PeakWorkingSet64;
        }
    }

    /// <summary>How many lines it wrote, and how long the longest is.</summary>
    public (int Lines, int Longest) Said { get; private set; }

    public string Uploads => _data + "/uploads";

    public void Do(string command) => _relay.StandardInput.WriteLine(command);

    /// <summary>The first line that holds these words and hasn't been asked for; waits for it.</summary>
    public string Line(string words)
    {
        string? line = null;
        Patience.Until(() => Take(words, out line), static () => Thread.Sleep(5), () => $"The relay didn't say \"{words}\" but: {string.Join(" | ", _lines)}");
        return line!;
    }

    private bool Take(string words, out string? line)
    {
        lock (_lines)
        {
            int found = _lines.FindIndex(line => line.Contains(words));
            line = found < 0 ? null : _lines[found];
            return line != null && _lines.Remove(line);
        }
    }

    /// <summary>Ends the relay and returns the last thing it says.</summary>
    public string Quit()
    {
        Do("quit");
        if (!_relay.WaitForExit(Patience.Milliseconds)) throw new TimeoutException("The relay went on.");
        _relay.WaitForExit();
        lock (_lines) return _lines.Last(line => line.Length > 0);
    }

    /// <summary>A client without a window that joins and plays by itself. Its output ends with the result.</summary>
    public Process Client(string name, string kind, int seed) =>
        Start("Desktop", $"--develop --headless --as {name} --server 127.0.0.1:{Port} --join {kind} --wander {seed}");

    public void Dispose()
    {
        if (!_relay.HasExited) _relay.Kill(entireProcessTree: true);
        lock (_lines) Tell(string.Join('\n', _lines.TakeLast(30)));
        _relay.Dispose();
        Directory.Delete(_data, recursive: true);
    }

    private void Take(string? line)
    {
        if (line == null) return;
        lock (_lines)
        {
            Said = (Said.Lines + 1, Math.Max(Said.Longest, line.Length));
            if (!line.StartsWith("[Error] Net", StringComparison.Ordinal)) _lines.Add(line);
        }
    }

    private Process Start(string program, string arguments, bool isInBackground = false, [CallerFilePath] string here = "")
    {
        string path = Path.Combine(Path.GetDirectoryName(here)!, $"../../src/{program}/bin/Release/net10.0/Zorva.{program}");
        if (isInBackground) (path, arguments) = ("script", $"-qfc \"set -m; {path} {arguments} & read line; kill -HUP $!; read line; fg\" /dev/null");
        var start = new ProcessStartInfo(path, arguments) { RedirectStandardInput = true, RedirectStandardOutput = true, RedirectStandardError = true };
        start.Environment["XDG_DATA_HOME"] = _data;
        return Process.Start(start)!;
    }
}
