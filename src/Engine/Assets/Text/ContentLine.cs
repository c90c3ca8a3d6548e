using System;
using System.Collections.Generic;
using System.Linq;

namespace Zorva.Engine;

/// <summary>
/// A line of a content file, with the indented lines below it as children. The first word is the key, the rest is the value. Empty lines
/// and lines starting with # are ignored.
/// </summary>
public sealed class ContentLine
{
    private readonly string _file;
    private readonly int _number;
    private readonly List<ContentLine> _below = [];
    private int _indent = -1;
    private ContentLine? _before;

    private ContentLine(string file, int number, string text)
    {
        _file = file;
        _number = number;
        int space = text.IndexOf(' ');
        Key = space < 0 ? text : text[..space];
        Value = space < 0 ? "" : text[space..].Trim();
    }

    public string Key { get; }

    public string Value { get; }

    public IReadOnlyList<ContentLine> Below => _below;

    /// <summary>Parses a file. Returns an empty root line with all top-level lines as children.</summary>
    public static ContentLine Parse(string file, string text)
    {
        ContentLine root = new(file, 0, "");
        Stack<ContentLine> above = new([root]);
        int number = 0;
        foreach (string raw in text.Split('\n'))
        {
            number++;
            string content = raw.Trim();
            if (content.Length == 0 || content[0] == '#') continue;
            ContentLine line = new(file, number, content.Replace('\t', ' '));
            int indent = line._indent = raw.IndexOf(content, StringComparison.Ordinal);
            if (raw.AsSpan(0, indent).Contains('\t')) throw line.Error("indent with spaces, not with tabs");
            while (above.Peek()._indent >= indent) line._before = above.Pop();
            ContentLine owner = above.Peek();
            if (line._before != null && line._before._indent != indent) throw owner.MeantFartherRight(line) ?? line.Error("the indentation matches no line above");
            owner._below.Add(line);
            above.Push(line);
        }
        return root;
    }

    public ContentLine? Find(string key) => _below.FirstOrDefault(line => line.Key == key);

    /// <summary>Throws if this line has children. Without this check, they would be silently ignored.</summary>
    public void CheckNothingBelow()
    {
        if (_below.Count > 0) throw MeantFartherRight(_below[0]) ?? _below[0].Error($"is indented below \"{Key}\", which takes no lines below it: align the two lines");
    }

    /// <summary>
    /// Returns an error if the lines before and after this one have the same indentation, but this line has less, which is probably a
    /// mistake. Otherwise returns null.
    /// </summary>
    private ContentException? MeantFartherRight(ContentLine next)
    {
        ContentLine? line = _before;
        while (line != null && line._indent < next._indent) line = line._below.LastOrDefault();
        return line?._indent == next._indent ? Error($"{Key}: is indented less than the lines around it: align it with them") : null;
    }

    /// <summary>Returns an error if a word was probably meant to be a number, such as "0,5" or "2m". Otherwise returns null.</summary>
    public ContentException? MeantAsNumber(string word)
    {
        if (word.TrimStart('-', '+', '.') is not { Length: > 0 } rest || !char.IsAsciiDigit(rest[0])) return null;
        // Suggest a correction. A comma may be meant as a decimal point or as a separator between two numbers. A comma at the end is left
        // out.
        string meant = word.TrimEnd(',');
        meant = meant.Replace(',', meant.Contains('.') || meant.Split(',').Length > 2 ? ' ' : '.');
        return Error($"\"{word}\" isn't a number{(meant != word ? ": write " + meant : "")}");
    }

    /// <summary>Creates an exception about this line.</summary>
    public ContentException Error(string message) => new(_file, _number, message);
}
