using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>A parsed line that describes a shape: its dimensions, and the numbers after each option.</summary>
internal sealed class ShapeWords
{
    private readonly ContentLine _line;
    private readonly Dictionary<string, List<float>> _numbers = [];
    private readonly List<float> _sizes = [];

    // The options that were requested with Take. These are the valid ones, and are suggested as corrections for misspelled ones.
    private readonly List<string> _asked = ["colour"];

    public ShapeWords(ContentLine line, string? text = null)
    {
        _line = line;
        List<float> current = _sizes;
        string[] words = (text ?? line.Value).Split(' ', StringSplitOptions.RemoveEmptyEntries);
        for (int i = 0; i < words.Length; i++)
        {
            if (words[i] == "colour" && i + 1 < words.Length) Colour = words[++i];
            else if (float.TryParse(words[i], NumberStyles.Float, CultureInfo.InvariantCulture, out float number)) current.Add(number);
            else if (line.MeantAsNumber(words[i]) is { } mistake) throw mistake;
            else if (!_numbers.TryAdd(words[i], current = [])) throw line.Error($"\"{words[i]}\" is used twice");
        }
    }

    public string? Colour { get; }

    /// <summary>Returns the dimensions. Throws if there aren't exactly <paramref name="count"/> of them.</summary>
    /// <param name="meaning">A description of the expected dimensions, for the error message.</param>
    public float[] Sizes(int count, string meaning) =>
        _sizes.Count == count ? [.. _sizes] : throw _line.Error($"\"{_line.Key}\" needs {meaning}");

    /// <summary>
    /// Returns the dimensions as points (x, y). Throws if the last y is missing, or if there are fewer than <paramref name="least"/>
    /// points.
    /// </summary>
    public Vector2[] Points(int least, string meaning) =>
        _sizes.Count >= least * 2 && _sizes.Count % 2 == 0
            ? [.. _sizes.Chunk(2).Select(pair => new Vector2(pair[0], pair[1]))]
            : throw _line.Error($"\"{_line.Key}\" needs {meaning}");

    /// <summary>Returns the numbers of an option, or the defaults if it is missing. A single number is used for all values.</summary>
    public float[] Take(string word, params float[] defaults)
    {
        _asked.Add(word);
        if (!_numbers.Remove(word, out List<float>? numbers)) return defaults;
        if (numbers.Count == defaults.Length) return [.. numbers];
        return numbers.Count == 1 ? [.. defaults.Select(_ => numbers[0])] : throw _line.Error($"\"{word}\" needs {defaults.Length} numbers");
    }

    public void CheckAllTaken()
    {
        if (_numbers.Keys.FirstOrDefault() is { } word) throw _line.Error($"unknown option \"{word}\"{NearestName.Offer(word, _asked)}");
    }
}
