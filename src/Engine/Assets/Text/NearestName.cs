using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;

namespace Zorva.Engine;

/// <summary>Suggests corrections for misspelled names.</summary>
public static class NearestName
{
    /// <summary>Returns ": did you mean ...?" with the most similar name, or an empty string if none is similar enough.</summary>
    public static string Offer(string wrong, IEnumerable<string> names)
    {
        (string name, int steps) = names.Where(name => !IsOtherNumber(wrong, name)).Select(name => (name, Steps(wrong, name))).DefaultIfEmpty(("", int.MaxValue)).MinBy(found => found.Item2);
        // Allow more typos in longer file names. Unrelated names often start with the same words, so at least half of the remaining letters
        // must match.
        int slips = Math.Max(1, Math.Min(FileName(wrong).Length / 3, FileName(OwnPart(wrong, name)).Length / 2));
        return steps < wrong.Length && steps <= slips ? $": did you mean \"{name}\"?" : "";
    }

    private static string FileName(string path) => Path.GetFileNameWithoutExtension(path);

    /// <summary>Returns the misspelled name without the words that both names start with.</summary>
    private static string OwnPart(string wrong, string name) =>
        wrong[(wrong.AsSpan(0, wrong.AsSpan().CommonPrefixLength(name)).LastIndexOfAny('/', '_') + 1)..];

    /// <summary>
    /// Returns whether two names differ only in digits. Such names aren't suggested as corrections, because Skill_1304 is probably not a
    /// typo for Skill_1303.
    /// </summary>
    private static bool IsOtherNumber(string wrong, string name) =>
        wrong.Length == name.Length && wrong.Zip(name).All(pair => pair.First == pair.Second || (char.IsAsciiDigit(pair.First) && char.IsAsciiDigit(pair.Second)));

    /// <summary>Returns the edit distance (insertions, deletions, replacements and swaps of neighbouring letters), ignoring case.</summary>
    private static int Steps(string from, string to)
    {
        // steps[i, k] is the distance between the first i letters of one string and the first k of the other.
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
