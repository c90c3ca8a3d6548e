using System;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using Zorva.Engine;

namespace Zorva.ContentTool;

/// <summary>
/// A parsed line of a map file: a key, an optional name, a position, and options with numbers. Lengths in the file are in units, but those
/// that this class returns are in hundredths of a unit.
/// <code>
/// crate Barrel 12 8 turn 90 hits 3
/// </code>
/// </summary>
internal sealed class MapRow
{
    // The largest valid number, in units. It is much larger than any map, but small enough that calculations can't overflow.
    private const int MaxLength = 1000;

    private readonly ContentLine _line;
    private readonly Dictionary<string, List<decimal>> _words = [];
    private readonly HashSet<string> _read = [];
    private readonly Area? _opposite;

    /// <param name="opposite">
    /// The map's area, or null. If it is set, all positions are rotated by 180 degrees around its centre. This is done when the lines of a
    /// "both" block are read a second time, for the opposite side of the map.
    /// </param>
    public MapRow(ContentLine line, Area? opposite = null)
    {
        (_line, _opposite) = (line, opposite);
        List<decimal> numbers = _words[""] = [];
        foreach (string word in line.Value.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (decimal.TryParse(word, NumberStyles.Float, CultureInfo.InvariantCulture, out decimal number)) numbers.Add(number);
            else if (line.MeantAsNumber(word) is { } mistake) throw mistake;
            else if (Name == null && _words.Count == 1 && numbers.Count == 0) Name = word;
            else if (!_words.TryAdd(word, numbers = [])) throw line.Error($"\"{word}\" is used twice");
        }
    }

    public ContentLine Line => _line;

    public string Kind => _line.Key;

    /// <summary>
    /// The name that follows the key in this line, such as that of a template, an item or a colour. Null if there is none.
    /// </summary>
    public string? Name { get; }

    /// <summary>True if the line is in a "both" block, which is repeated on the opposite side of the map.</summary>
    public bool IsBoth { get; init; }

    public bool IsOpposite => _opposite != null;

    public bool Has(string word)
    {
        _read.Add(word);
        return _words.ContainsKey(word);
    }

    public int Number(string word, int fallback)
    {
        if (!Has(word)) return fallback;
        decimal number = Numbers(word, 1, "a number")[0];
        if (number != decimal.Truncate(number)) throw Error($"\"{word}\" must be an integer");
        return Math.Abs(number) <= int.MaxValue ? (int)number : throw Error($"\"{word}\" is too large");
    }

    /// <summary>Returns the length that follows an option, such as "apart", in hundredths of a unit.</summary>
    /// <param name="least">The minimum, in hundredths of a unit.</param>
    public int Length(string word, int fallback, int least = 1) => Has(word) ? AtLeast(least, word, Numbers(word, 1, "a number")[0]) : fallback;

    public (int Width, int Depth)? Size(string word)
    {
        if (!Has(word)) return null;
        List<decimal> size = Numbers(word, 2, "a width and a depth");
        return (AtLeast(1, word, size[0]), AtLeast(1, word, size[1]));
    }

    /// <summary>Returns the coordinate after the option "x" or "z", or null if the option is missing.</summary>
    public int? Coordinate(string word)
    {
        if (!Has(word)) return null;
        int coordinate = Hundredths(Numbers(word, 1, "a number")[0]);
        return _opposite is { } map ? (word == "x" ? map.X2 : map.Z2) - coordinate : coordinate;
    }

    /// <summary>
    /// Reads the map coordinates (x and z) that follow an option, such as "to". Without an option, reads those at the start of the line.
    /// </summary>
    public (int X, int Z) Place(string word = "")
    {
        Has(word);
        List<decimal> place = Numbers(word, 2, "a position: x and z");
        int x = Hundredths(place[0]), z = Hundredths(place[1]);
        return _opposite is { } map ? (map.X2 - x, map.Z2 - z) : (x, z);
    }

    /// <summary>Returns the position given in this line of the map file, as an area that is a hundredth of a unit wide.</summary>
    public Area Point()
    {
        (int x, int z) = Place();
        return IsOpposite ? new(x - 1, z - 1, x, z) : new(x, z, x + 1, z + 1);
    }

    /// <summary>Returns the area between the two corners given in this line of the map file, as in "10 20 to 30 40".</summary>
    public Area Corners()
    {
        if (!Has("to")) throw Error("needs two corners: X Z to X Z");
        ((int x1, int z1), (int x2, int z2)) = (Place(), Place("to"));
        if (x1 == x2 || z1 == z2) throw Error("the corners must span an area");
        return new(int.Min(x1, x2), int.Min(z1, z2), int.Max(x1, x2), int.Max(z1, z2));
    }

    /// <summary>
    /// Returns the team given in this line of the map file. If the line is being repeated for the opposite side of the map, returns the
    /// other team.
    /// </summary>
    public int Team()
    {
        int team = Number("team", 0);
        if (team is not (0 or 1)) throw Error("\"team\" must be 0 or 1");
        return IsOpposite ? 1 - team : team;
    }

    public void CheckAllRead()
    {
        if (_words[""].Count > 0 && !_read.Contains("")) throw Error("has no position: remove the numbers after it");
        if (_words.Keys.FirstOrDefault(word => word != "" && !_read.Contains(word)) is { } word) throw Error($"unknown option \"{word}\"{NearestName.Offer(word, _read)}");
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
        Math.Abs(units) <= MaxLength ? (int)decimal.Round(units * 100) : throw Error(FormattableString.Invariant($"{units} is far outside the map"));
}
