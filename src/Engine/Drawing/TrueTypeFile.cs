using System;
using System.Buffers.Binary;
using System.IO;

namespace Zorva.Engine;

/// <summary>Reads the set of characters and their widths from a TrueType font. All lengths are in ems.</summary>
public sealed class TrueTypeFile
{
    private readonly int _characterMap;
    private readonly int _widths;
    private readonly int _widthCount;
    private readonly float _unitsPerEm;

    public TrueTypeFile(byte[] content)
    {
        Content = content;
        int header = Table("head"), horizontal = Table("hhea");
        _unitsPerEm = U16(header + 18);
        Ascent = S16(horizontal + 4) / _unitsPerEm;
        Descent = -S16(horizontal + 6) / _unitsPerEm;
        _widthCount = U16(horizontal + 34);
        _widths = Table("hmtx");
        _characterMap = FindCharacterMap(Table("cmap"));
    }

    public byte[] Content { get; }

    /// <summary>Maximum height above the baseline, in ems.</summary>
    public float Ascent { get; }

    /// <summary>Maximum depth below the baseline, in ems.</summary>
    public float Descent { get; }

    public bool Has(int character) => Glyph(character) != 0;

    public float Width(int character) => U16(_widths + 4 * Math.Min(Glyph(character), _widthCount - 1)) / _unitsPerEm;

    private int Glyph(int character) => U16(_characterMap) == 12 ? GlyphOfGroups(character) : GlyphOfSegments(character);

    // Finds a glyph in a character map of format 12: a sorted list of groups, each with its first character, last character and first glyph.
    private int GlyphOfGroups(int character)
    {
        int low = 0, high = S32(_characterMap + 12) - 1;
        while (low <= high)
        {
            int middle = (low + high) / 2, group = _characterMap + 16 + 12 * middle;
            if (character < S32(group)) high = middle - 1;
            else if (character > S32(group + 4)) low = middle + 1;
            else return S32(group + 8) + character - S32(group);
        }
        return 0;
    }

    // Finds a glyph in a character map of format 4. This is a set of parallel arrays, which contain for each segment: the last character,
    // the first character, the shift from characters to glyph numbers, and the position of a glyph list.
    private int GlyphOfSegments(int character)
    {
        if (character > 0xFFFF) return 0;
        int size = U16(_characterMap + 6), ends = _characterMap + 14, starts = ends + size + 2;
        int segment = 0;
        while (segment < size && U16(ends + segment) < character) segment += 2;
        if (segment == size || U16(starts + segment) > character) return 0;
        int shift = U16(starts + size + segment), list = starts + 2 * size + segment;
        if (U16(list) == 0) return (character + shift) & 0xFFFF;
        int glyph = U16(list + U16(list) + 2 * (character - U16(starts + segment)));
        return glyph == 0 ? 0 : (glyph + shift) & 0xFFFF;
    }

    private int FindCharacterMap(int table)
    {
        int found = 0;
        for (int i = 0; i < U16(table + 2); i++)
        {
            int map = table + S32(table + 8 + 8 * i);
            if (U16(map) == 12) return map;
            if (U16(map) == 4) found = map;
        }
        return found != 0 ? found : throw new InvalidDataException("The font has no Unicode character map.");
    }

    private int Table(string name)
    {
        for (int i = 0; i < U16(4); i++)
        {
            int entry = 12 + 16 * i;
            if (System.Text.Encoding.ASCII.GetString(Content, entry, 4) == name) return S32(entry + 8);
        }
        throw new InvalidDataException($"The font has no table \"{name}\".");
    }

    private int U16(int at) => BinaryPrimitives.ReadUInt16BigEndian(Content.AsSpan(at));
    private int S16(int at) => BinaryPrimitives.ReadInt16BigEndian(Content.AsSpan(at));
    private int S32(int at) => BinaryPrimitives.ReadInt32BigEndian(Content.AsSpan(at));
}
