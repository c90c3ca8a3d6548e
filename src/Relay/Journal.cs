using System;
using System.Collections.Generic;

namespace Zorva.Relay;

/// <summary>What the relay says about its clients: a few lines a minute for each address, or one could bury all others.</summary>
internal static class Journal
{
    private const int MostLines = 10, MostAddresses = 20;
    private const int LongestLine = 160;

    private static readonly Dictionary<uint, int> s_lines = [];
    private static double s_minute;

    public static void Tell(uint address, string text)
    {
        if (Line.Now > s_minute + 60)
        {
            s_minute = Line.Now;
            s_lines.Clear();
        }
        if (!s_lines.TryGetValue(address, out int lines) && s_lines.Count == MostAddresses || lines > MostLines) return;
        s_lines[address] = lines + 1;
        if (lines == MostLines) text = "... and more like that, from the same address";
        Console.WriteLine(text.Length > LongestLine ? text[..LongestLine] + " ..." : text);
    }
}
