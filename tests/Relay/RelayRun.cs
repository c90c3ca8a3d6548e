using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Globalization;
using System.IO;
using System.Linq;
using System.Threading;

namespace Zorva.Tests;

/// <summary>Runs a relay in its own process, on a free port.</summary>
internal sealed class RelayRun : IDisposable
{
    private readonly string _data = Directory.CreateTempSubdirectory("zorva-relay-").FullName;
    private readonly Process _relay;
    private readonly List<string> _lines = [];

    /// <param name="isInBackground">
    /// Whether a shell starts the relay as a background job. The first empty line that is written with <see cref="Do"/> makes the shell
    /// send SIGHUP to the relay, as if the terminal were closed. The second one brings the relay to the foreground.
    /// </param>
    public RelayRun(string options = "", bool isInBackground = false)
    {
        _relay = Start($"--port 0 --seed 1 --wait 0 --uploads {Uploads} {options}", isInBackground);
        _relay.OutputDataReceived += (_, e) => Take(e.Data);
        _relay.BeginOutputReadLine();
        _relay.ErrorDataReceived += (_, e) => Take(e.Data);
        _relay.BeginErrorReadLine();
        try
        {
            Port = int.Parse(Line("listening on port").Split(' ', ',')[3], CultureInfo.InvariantCulture);
        }
        catch
        {
            // Nobody else can stop the relay, because the test doesn't get this object.
            Dispose();
            throw;
        }
    }

    /// <summary>Called at the end of each run, with the last lines that the relay printed.</summary>
    public static Action<string> LastOutput { get; set; } = static _ => { };

    public int Port { get; }

    public string Address => $"127.0.0.1:{Port}";

    /// <summary>Managed bytes in use after a full garbage collection, and the process's working set.</summary>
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

    /// <summary>The process's peak working set, in bytes.</summary>
    public long PeakMemory
    {
        get
        {
            _relay.Refresh();
            return _relay.PeakWorkingSet64;
        }
    }

    /// <summary>How many lines the relay printed, and the length of the longest.</summary>
    public (int Lines, int Longest) Output { get; private set; }

    public string Uploads => _data + "/uploads";

    public void Do(string command) => _relay.StandardInput.WriteLine(command);

    /// <summary>Stops the relay's process for a while, as if its computer were asleep.</summary>
    public void Freeze(int seconds)
    {
        // The shell's own "kill", because some systems have no program of this name.
        Process.Start("sh", ["-c", $"kill -STOP {_relay.Id}; sleep {seconds}; kill -CONT {_relay.Id}"]).WaitForExit();
    }

    /// <summary>Waits for a line that contains this text. Each line is returned only once.</summary>
    public string Line(string words)
    {
        string? line = null;
        Patience.Until(() => Take(words, out line), static () => Thread.Sleep(5), () => $"The relay didn't print \"{words}\" but: {string.Join(" | ", _lines)}");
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

    /// <summary>Stops the relay and returns the last line it printed.</summary>
    public string Quit()
    {
        Do("quit");
        if (!_relay.WaitForExit(Patience.Milliseconds)) throw new TimeoutException("The relay didn't stop.");
        _relay.WaitForExit();
        lock (_lines) return _lines.Last(line => line.Length > 0);
    }

    public void Dispose()
    {
        if (!_relay.HasExited) _relay.Kill(entireProcessTree: true);
        lock (_lines) LastOutput(string.Join('\n', _lines.TakeLast(30)));
        _relay.Dispose();
        Directory.Delete(_data, recursive: true);
    }

    private void Take(string? line)
    {
        if (line == null) return;
        lock (_lines)
        {
            Output = (Output.Lines + 1, Math.Max(Output.Longest, line.Length));
            if (!line.StartsWith("[Error] Net", StringComparison.Ordinal)) _lines.Add(line);
        }
    }

    private Process Start(string arguments, bool isInBackground)
    {
        string path = BuiltProgram.Find("Relay");
        var start = isInBackground
            ? new ProcessStartInfo("script", ["-qfc", $"set -m; \"$RELAY\" {arguments} & read line; kill -HUP $!; read line; fg", "/dev/null"])
            : new ProcessStartInfo(path, arguments);
        start.RedirectStandardInput = start.RedirectStandardOutput = start.RedirectStandardError = true;
        start.Environment["RELAY"] = path;
        start.Environment["XDG_DATA_HOME"] = _data;
        // "script" runs its command with this shell.
        start.Environment["SHELL"] = "/bin/bash";
        return Process.Start(start)!;
    }
}
