using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Numerics;
using System.Text;

namespace Zorva.Engine;

/// <summary>
/// A font with fallbacks: each character is taken from the first file that contains it. The font size is the width of a Chinese character.
/// Text is measured without the graphics card, so it has the same dimensions with and without a window.
/// </summary>
public sealed class Font(IReadOnlyList<TrueTypeFile> files)
{
    private const string SystemFonts = "/usr/share/fonts/truetype/";
    private readonly Dictionary<int, float> _widths = [];

    /// <summary>The files of the <see cref="Default"/> font. Missing ones are skipped.</summary>
    public static IReadOnlyList<string> DefaultFiles { get; } =
        [SystemFonts + "quicksand/Quicksand-Bold.ttf", SystemFonts + "dejavu/DejaVuSans-Bold.ttf", SystemFonts + "droid/DroidSansFallbackFull.ttf"];

    public static Font Default => field ??= new Font([.. DefaultFiles.Where(File.Exists).Select(file => new TrueTypeFile(File.ReadAllBytes(file)))]);

    public IReadOnlyList<TrueTypeFile> Files => files;

    /// <summary>The distance between two lines, relative to the font size.</summary>
    public float LineHeight => 1.2f;

    /// <summary>The distance from the top of a line to its baseline, relative to the font size.</summary>
    public float BaseLine => 0.95f;

    /// <summary>Returns a character's width, relative to the font size.</summary>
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
