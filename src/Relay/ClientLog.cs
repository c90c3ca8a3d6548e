using System;
using System.Collections.Generic;

namespace Zorva.Relay;

/// <summary>Prints messages about clients to the console. They are rate-limited, so that a single address can't flood it.</summary>
internal static class ClientLog
{
    private const int MaxLines = 10, MaxAddresses = 20;
    private const int MaxLength = 160;

    private static readonly Dictionary<uint, HashSet<string>> s_lines = [];
    private static double s_minute;

    /// <summary>
    /// Prints a message about a client. In each minute, skips repeated messages, and limits the number of addresses and of messages per
    /// address.
    /// </summary>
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
