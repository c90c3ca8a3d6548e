using System.Collections.Generic;
using System.Text.RegularExpressions;
using Zorva.Engine;

namespace Game;

/// <summary>
/// Shows errors in the console. If an error recurs, the console only shows how often it has occurred. This number is updated at most every
/// ten seconds.
/// </summary>
public sealed partial class ConsoleErrors : Behaviour
{
    private const double Pause = 10;

    /// <summary>The maximum number of different errors to remember. It limits the memory use if every message is different.</summary>
    private const int MaxKnown = 100;

    private sealed class Repeated
    {
        public int Count = 1, Shown = 1;
        public double ShownAt = Time.SinceStart;
    }

    private readonly Dictionary<string, Repeated> _known = [];

    protected override void OnCreate() => EngineLog.Received += Take;

    protected override void OnDestroy() => EngineLog.Received -= Take;

    protected override void OnUpdate()
    {
        foreach ((string text, Repeated error) in _known)
        {
            if (error.Count == error.Shown || Time.SinceStart - error.ShownAt < Pause) continue;
            ConsoleLog.Instance.Log($"{error.Count} times: {text}");
            error.Shown = error.Count;
            error.ShownAt = Time.SinceStart;
        }
    }

    private void Take(string text, string trace, LogKind kind)
    {
        if (kind is not (LogKind.Error or LogKind.Exception)) return;
        if (_known.TryGetValue(text, out Repeated? error))
        {
            error.Count++;
            return;
        }
        if (_known.Count == MaxKnown) _known.Clear();
        _known.Add(text, new Repeated());
        // The message of a script error already contains the Lua stack trace. The C# stack trace only shows how the script was called.
        if (text.Contains("stack traceback:")) trace = "";
        ConsoleLog.Instance.Log($"{text}\n{Folder().Replace(trace, " in ")}".TrimEnd());
    }

    /// <summary>Matches the folders of source files in a stack trace. They are removed to keep the lines short.</summary>
    [GeneratedRegex(" in .*/")]
    private static partial Regex Folder();
}
