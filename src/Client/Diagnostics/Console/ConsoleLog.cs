using System.Collections.Generic;

namespace Game;

/// <summary>The console's text. Only the last thousand lines are kept.</summary>
public sealed class ConsoleLog
{
    private const int MaxLines = 1000;

    private readonly List<string> _lines = [];

    public static ConsoleLog Instance => field ??= new();

    public IReadOnlyList<string> Lines => _lines;

    /// <summary>The number of lines logged since the start, including those that have been removed.</summary>
    public int Count { get; private set; }

    /// <summary>The whole text, with a line feed after each line.</summary>
    public string log => _lines.Count == 0 ? "" : string.Join('\n', _lines) + "\n";

    public void Log(string message)
    {
        foreach (string line in message.Split('\n'))
        {
            _lines.Add(line.TrimEnd('\r'));
            Count++;
        }
        if (_lines.Count > MaxLines) _lines.RemoveRange(0, _lines.Count - MaxLines);
    }
}
