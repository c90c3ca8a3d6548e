using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Numerics;
using System.Text;

namespace Zorva.Engine;

/// <summary>
/// The letters of texts: each character comes from the first file that has it. Sizes are those of an em,
/// so a Chinese character is as wide as the size. Measures are the same with and without a window.
/// </summary>
public sealed class Font(IReadOnlyList<TrueTypeFile> files)
{
    private const string SystemFonts = "/usr/share/fonts/truetype/";
    private readonly Dictionary<int, float> _widths = [];

    /// <summary>Where the letters of <see cref="Default"/> come from. Not all of these files need to be there.</summary>
    public static IReadOnlyList<string> DefaultFiles { get; } =
        [SystemFonts + "quicksand/Quicksand-Bold.ttf", SystemFonts + "dejavu/DejaVuSans-Bold.ttf", SystemFonts + "droid/DroidSansFallbackFull.ttf"];

    public static Font Default => field ??= new Font([.. DefaultFiles.Where(File.Exists).Select(file => new TrueTypeFile(File.ReadAllBytes(file)))]);

    public IReadOnlyList<TrueTypeFile> Files => files;

    /// <summary>From one line of text to the next, for size 1.</summary>
    public float LineHeight => 1.2f;

    /// <summary>From the top of a line to its base line, for size 1.</summary>
    public float BaseLine => 0.95f;

    /// <summary>Width of a character of size 1.</summary>
    public float Width(int character)
    {
        if (_widths.TryGetValue(character, out float width)) return width;
        width = FileOf(character)?.Width(character) ?? (character < 0x2E80 ? 0.6f : 1);
        _widths.Add(character, width);
        return width;
    }

    public TrueTypeFile? FileOf(int character)
    {
        foreach (TrueTypeFile file in files)
        {
            if (file.Has(character)) return file;
        }
        return files.Count > 0 ? files[0] : null;
    }

    public Vector2 Measure(ReadOnlySpan<char> text, float size)
    {
        float widest = 0, width = 0;
        int lines = 1;
        foreach (Rune character in text.EnumerateRunes())
        {
            if (character.Value == '\n')
            {
                lines++;
                width = 0;
                continue;
            }
            width += Width(character.Value);
            widest = Math.Max(widest, width);
        }
        return new Vector2(widest, lines * LineHeight) * size;
    }
}
