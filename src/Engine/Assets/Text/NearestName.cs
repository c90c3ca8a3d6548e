using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;

namespace Zorva.Engine;

/// <summary>Guesses what a misspelt name was meant to be.</summary>
public static class NearestName
{
    /// <summary>What goes behind "there is no such name": the nearest one there is, or nothing when none is near.</summary>
    public static string Offer(string wrong, IEnumerable<string> names)
    {
        (string name, int steps) = names.Where(name => !IsOtherNumber(wrong, name)).Select(name => (name, Steps(wrong, name))).DefaultIfEmpty(("", int.MaxValue)).MinBy(found => found.Item2);
        // Of a path, only the file's own name tells how much can be a slip. Many begin alike: half of what comes then must stay.
        int slips = Math.Max(1, Math.Min(FileName(wrong).Length / 3, FileName(OwnPart(wrong, name)).Length / 2));
        return steps < wrong.Length && steps <= slips ? $": did you mean \"{name}\"?" : "";
    }

    private static string FileName(string path) => Path.GetFileNameWithoutExtension(path);

    /// <summary>The words behind those that both names begin with.</summary>
    private static string OwnPart(string wrong, string name) =>
        wrong[(wrong.AsSpan(0, wrong.AsSpan().CommonPrefixLength(name)).LastIndexOfAny('/', '_') + 1)..];

    /// <summary>Skill_1304 is a new one, and not a slip for Skill_1303.</summary>
    private static bool IsOtherNumber(string wrong, string name) =>
        wrong.Length == name.Length && wrong.Zip(name).All(pair => pair.First == pair.Second || (char.IsAsciiDigit(pair.First) && char.IsAsciiDigit(pair.Second)));

    /// <summary>How many letters must be put in, left out, replaced or swapped with the next to make one of the other, whatever their case.</summary>
    private static int Steps(string from, string to)
    {
        // From so many letters of the one to so many of the other.
        int[,] steps = new int[from.Length + 1, to.Length + 1];
        for (int i = 0; i <= from.Length; i++)
        {
            for (int k = 0; k <= to.Length; k++)
            {
                steps[i, k] = i == 0 || k == 0 ? i + k : Math.Min(
                    Math.Min(steps[i - 1, k], steps[i, k - 1]) + 1,
                    steps[i - 1, k - 1] + (Same(i - 1, k - 1) ? 0 : 1));
                if (i > 1 && k > 1 && Same(i - 1, k - 2) && Same(i - 2, k - 1)) steps[i, k] = Math.Min(steps[i, k], steps[i - 2, k - 2] + 1);
            }
        }
        return steps[from.Length, to.Length];

        bool Same(int i, int k) => char.ToLowerInvariant(from[i]) == char.ToLowerInvariant(to[k]);
    }
}
