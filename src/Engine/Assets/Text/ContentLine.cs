using System;
using System.Collections.Generic;
using System.Linq;

namespace Zorva.Engine;

/// <summary>
/// A line of a content file, with the deeper lines that belong to it. Its first word is the key, the rest the value.
/// Empty lines and those that begin with # say nothing.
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

    /// <summary>The whole file as the lines below an empty one.</summary>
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
            if (line._before != null && line._before._indent != indent) throw owner.MeantFartherRight(line) ?? line.Error("this line is level with no line above it");
            owner._below.Add(line);
            above.Push(line);
        }
        return root;
    }

    public ContentLine? Find(string key) => _below.FirstOrDefault(line => line.Key == key);

    /// <summary>What stands below a line that takes nothing would be passed over without a word.</summary>
    public void CheckNothingBelow()
    {
        if (_below.Count > 0) throw MeantFartherRight(_below[0]) ?? _below[0].Error($"stands deeper than \"{Key}\" above it, which takes nothing: begin it as far left");
    }

    /// <summary>To be thrown if the next line goes on as deep as those before this one, which ended them by a slip.</summary>
    private ContentException? MeantFartherRight(ContentLine next)
    {
        ContentLine? line = _before;
        while (line != null && line._indent < next._indent) line = line._below.LastOrDefault();
        return line?._indent == next._indent ? Error($"{Key}: stands farther left than the lines around it: begin it as far right") : null;
    }

    /// <summary>To be thrown for a word that was meant to be a number: 0,5 isn't one, and neither is 2m.</summary>
    public ContentException? MeantAsNumber(string word)
    {
        if (word.TrimStart('-', '+', '.') is not { Length: > 0 } rest || !char.IsAsciiDigit(rest[0])) return null;
        // A comma stands in the number, between two, or only behind it.
        string meant = word.TrimEnd(',');
        meant = meant.Replace(',', meant.Contains('.') || meant.Split(',').Length > 2 ? ' ' : '.');
        return Error($"\"{word}\" is no number{(meant != word ? ": write " + meant : "")}");
    }

    /// <summary>To be thrown: says what is wrong with this line.</summary>
    public ContentException Error(string message) => new(_file, _number, message);
}
