using System;
using System.Collections.Generic;

namespace Zorva.Relay;

/// <summary>Rate-limited console messages about clients, so that a single address can't flood the log.</summary>
internal static class ClientLog
{
    private const int MaxLines = 10, MaxAddresses = 20;
    private const int MaxLength = 160;

    private static readonly Dictionary<uint, HashSet<string>> s_lines = [];
    private static double s_minute;

    /// <summary>Prints a message unless the client's address has caused the same one, or too many, in the last minute.</summary>
    public static void Write(uint address, string text)
    {
        if (Link.Now > s_minute + 60)
        {
            s_minute = Link.Now;
            s_lines.Clear();
        }
        if (!s_lines.TryGetValue(address, out HashSet<string>? lines))
        {
            if (s_lines.Count == MaxAddresses) return;
            s_lines.Add(address, lines = []);
        }
        if (lines.Count < MaxLines && lines.Add(text)) Console.WriteLine(text.Length > MaxLength ? text[..MaxLength] + " ..." : text);
    }
}
