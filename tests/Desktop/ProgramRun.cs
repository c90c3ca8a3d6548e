using System;
using System.Diagnostics;
using System.IO;
using System.Linq;
using System.Text;
using System.Threading;
using System.Threading.Tasks;
using Xunit;

namespace Zorva.Tests;

/// <summary>A running program. Collects its output, and kills it at the end, so that a failed test leaves nothing running.</summary>
internal sealed class ProgramRun : IDisposable
{
    private readonly Process _program;
    private readonly StringBuilder _output = new(), _errors = new();
    private readonly Task _reading;

    /// <param name="program">A program whose output and errors are redirected.</param>
    public ProgramRun(Process program)
    {
        _program = program;
        _reading = Task.WhenAll(Collect(program.StandardOutput, _output), Collect(program.StandardError, _errors));
    }

    public string Output => Read(_output);

    public string Errors => Read(_errors);

    public bool HasEnded => _program.HasExited;

    public void Dispose()
    {
        _program.Kill(entireProcessTree: true);
        _program.Dispose();
    }

    /// <param name="name">Such as "TERM".</param>
    public void Signal(string name)
    {
        using Process kill = Process.Start("bash", $"-c \"kill -{name} {_program.Id}\"");
        kill.WaitForExit();
    }

    /// <summary>Returns whether the program has written this line to its standard output.</summary>
    public bool Prints(string line) => Output.Split('\n').Contains(line);

    /// <summary>Returns the content of the game's log file, or "" if it doesn't exist yet.</summary>
    public string ReadLog()
    {
        const string Label = "Log file: ";
        string? line = Array.Find(Errors.Split('\n'), static line => line.StartsWith(Label));
        return line == null ? "" : File.ReadAllText(line[Label.Length..]);
    }

    /// <summary>Waits until something has happened in the running program.</summary>
    public void WaitFor(string what, Func<bool> condition) => Patience.Until(condition, () =>
    {
        if (HasEnded && !condition()) Assert.Fail($"The program ended before {what}. {Output}{Errors}");
        Thread.Sleep(20);
    }, () => $"Waited two minutes for {what}. {Output}{Errors}");

    /// <summary>Waits until the program has ended. Returns its exit code.</summary>
    public int End()
    {
        Patience.Until(() => HasEnded, static () => Thread.Sleep(5), () => $"The program didn't end within two minutes. {Output}{Errors}");
        // Reads the rest of the output. Limits the time, because a background process may keep the pipes open.
        _reading.Wait(5000);
        return _program.ExitCode;
    }

    private static async Task Collect(StreamReader from, StringBuilder to)
    {
        while (await from.ReadLineAsync() is { } line)
        {
            lock (to) to.Append(line).Append('\n');
        }
    }

    private static string Read(StringBuilder text)
    {
        lock (text) return text.ToString();
    }
}
