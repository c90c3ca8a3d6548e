using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Zorva.Engine;

namespace Zorva.ContentTool;

/// <summary>
/// A line of a map's source taken apart: "crate Barrel 12 8 turn 90 hits 3" is a kind, perhaps a name, two numbers, and
/// words with numbers of their own. Lengths become hundredths of a unit.
/// </summary>
internal sealed class MapRow
{
    // Far beyond any map, so that sums of lengths stay small numbers.
    private const int Longest = 1000;

    private readonly ContentLine _line;
    private readonly Dictionary<string, List<decimal>> _words = [];
    private readonly HashSet<string> _read = [];
    private readonly Area? _opposite;

    /// <param name="opposite">The size of the map, for a thing that also stands on the other side of its middle.</param>
    public MapRow(ContentLine line, Area? opposite = null)
    {
        (_line, _opposite) = (line, opposite);
        List<decimal> numbers = _words[""] = [];
        foreach (string word in line.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (decimal.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out decimal number)) numbers.Add(number);
            else if (line.MeantAsNumber(word) is { } mistake) throw mistake;
            else if (Name == null && _words.Count == 1 && numbers.Count == 0) Name = word;
            else if (!_words.TryAdd(word, numbers = [])) throw line.Error($"\"{word}\" stands here twice");
        }
    }

    public ContentLine Line => _line;

    public string Kind => _line.Key;

    /// <summary>What the thing looks like, or which of its kind it is.</summary>
    public string? Name { get; }

    /// <summary>Whether the line stands below "both".</summary>
    public bool IsBoth { get; init; }

    public bool IsOpposite => _opposite != null;

    public bool Has(string word)
    {
        _read.Add(word);
        return _words.ContainsKey(word);
    }

    public int Number(string word, int usual)
    {
        if (!Has(word)) return usual;
        decimal number = Numbers(word, 1, "a number")[0];
        if (number != decimal.Truncate(number)) throw Error($"\"{word}\" needs a whole number");
        return Math.Abs(number) <= int.MaxValue ? (int)number : throw Error($"\"{word}\" needs a smaller number");
    }

    /// <param name="least">In hundredths, as all that is returned.</param>
    public int Length(string word, int usual, int least = 1) => Has(word) ? AtLeast(least, word, Numbers(word, 1, "a number")[0]) : usual;

    public (int Width, int Depth)? Size(string word)
    {
        if (!Has(word)) return null;
        List<decimal> size = Numbers(word, 2, "a width and a depth");
        return (AtLeast(1, word, size[0]), AtLeast(1, word, size[1]));
    }

    /// <summary>The x, or the z, behind a word.</summary>
    public int? Coordinate(string word)
    {
        if (!Has(word)) return null;
        int coordinate = Hundredths(Numbers(word, 1, "a number")[0]);
        return _opposite is { } map ? (word == "x" ? map.X2 : map.Z2) - coordinate : coordinate;
    }

    /// <summary>The place behind a word, or the first one of the line.</summary>
    public (int X, int Z) Place(string word = "")
    {
        Has(word);
        List<decimal> place = Numbers(word, 2, "a place: x and z");
        int x = Hundredths(place[0]), z = Hundredths(place[1]);
        return _opposite is { } map ? (map.X2 - x, map.Z2 - z) : (x, z);
    }

    /// <summary>The first place as the smallest of areas.</summary>
    public Area Point()
    {
        (int x, int z) = Place();
        return IsOpposite ? new(x - 1, z - 1, x, z) : new(x, z, x + 1, z + 1);
    }

    /// <summary>From the first place to the one behind "to".</summary>
    public Area Corners()
    {
        if (!Has("to")) throw Error("needs two corners: X Z to X Z");
        ((int x1, int z1), (int x2, int z2)) = (Place(), Place("to"));
        if (x1 == x2 || z1 == z2) throw Error("covers no ground");
        return new(int.Min(x1, x2), int.Min(z1, z2), int.Max(x1, x2), int.Max(z1, z2));
    }

    /// <summary>The other team, for a thing on the other side.</summary>
    public int Team()
    {
        int team = Number("team", 0);
        if (team is not (0 or 1)) throw Error("\"team\" is 0 or 1");
        return IsOpposite ? 1 - team : team;
    }

    public void CheckAllRead()
    {
        if (_words[""].Count > 0 && !_read.Contains("")) throw Error("takes no place: the numbers behind it mean nothing");
        if (_words.Keys.FirstOrDefault(word => word != "" && !_read.Contains(word)) is { } word) throw Error($"\"{word}\" means nothing here{NearestName.Offer(word, _read)}");
    }

    public ContentException Error(string message) => _line.Error($"{Kind}: {message}");

    private List<decimal> Numbers(string word, int count, string meaning) =>
        _words.TryGetValue(word, out List<decimal>? numbers) && numbers.Count == count ? numbers
        : throw Error(word == "" ? "needs " + meaning : $"\"{word}\" needs {meaning}");

    private int AtLeast(int least, string word, decimal units)
    {
        int length = Hundredths(units);
        return length >= least ? length : throw Error(FormattableString.Invariant($"\"{word}\" must be at least {least / 100m}"));
    }

    private int Hundredths(decimal units) =>
        Math.Abs(units) <= Longest ? (int)decimal.Round(units * 100) : throw Error(FormattableString.Invariant($"{units} lies far beyond the map"));
}
