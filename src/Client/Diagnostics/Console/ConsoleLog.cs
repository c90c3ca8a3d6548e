using System.Collections.Generic;

namespace Game;

/// <summary>What the console shows: the last thousand lines.</summary>
public sealed class ConsoleLog
{
    private const int MostLines = 1000;

    private readonly List<string> _lines = [];

    public static ConsoleLog Instance => field ??= new();

    public IReadOnlyList<string> Lines => _lines;

    /// <summary>How many lines there ever were.</summary>
    public int Count { get; private set; }

    /// <summary>The whole text. Each line ends with a line feed.</summary>
    public string log => _lines.Count == 0 ? "" : string.Join('\n', _lines) + "\n";

    public void Log(string message)
    {
        foreach (string line in message.Split('\n'))
        {
            _lines.Add(line.TrimEnd('\r'));
            Count++;
        }
        if (_lines.Count > MostLines) _lines.RemoveRange(0, _lines.Count - MostLines);
    }
}
