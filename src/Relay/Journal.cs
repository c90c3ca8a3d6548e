using System;
using System.Collections.Generic;

namespace Zorva.Relay;

/// <summary>What the relay says about its clients: each thing once a minute, and few of each address, or one could bury all others.</summary>
internal static class Journal
{
    private const int MostLines = 10, MostAddresses = 20;
    private const int LongestLine = 160;

    private static readonly Dictionary<uint, HashSet<string>> s_lines = [];
    private static double s_minute;

    /// <param name="address">Whose doing it is.</param>
    public static void Tell(uint address, string text)
    {
        if (Line.Now > s_minute + 60)
        {
            s_minute = Line.Now;
            s_lines.Clear();
        }
        if (!s_lines.TryGetValue(address, out HashSet<string>? lines))
        {
            if (s_lines.Count == MostAddresses) return;
            s_lines.Add(address, lines = []);
        }
        if (lines.Count < MostLines && lines.Add(text)) Console.WriteLine(text.Length > LongestLine ? text[..LongestLine] + " ..." : text);
    }
}
