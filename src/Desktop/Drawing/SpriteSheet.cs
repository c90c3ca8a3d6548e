using System;
using System.Collections.Generic;
using Raylib_cs;

namespace Zorva.Desktop;

/// <summary>A rectangle in the sprite sheet, in pixels.</summary>
/// <param name="Left">The horizontal distance from the drawing position to the sprite's left edge.</param>
/// <param name="Top">
/// The vertical distance from the drawing position to the sprite's top edge. For a letter, the drawing position is on the baseline.
/// </param>
internal readonly record struct Sprite(int X, int Y, int Width, int Height, int Left = 0, int Top = 0);

/// <summary>
/// A texture atlas of glyphs, and of discs that are used to draw rounded corners. Each of them is rasterised when it is first needed at a
/// certain size. Pixels store brightness and alpha, because outlined text is white with a black outline.
/// </summary>
internal sealed unsafe class SpriteSheet
{
    public const int Side = 2048;

    /// <summary>The maximum height of letters and discs, in pixels. Anything up to this size fits into an empty sheet.</summary>
    public const int Largest = 500;

    private readonly byte[] _pixels = new byte[Side * Side * 2];
    private readonly Dictionary<(int Character, int Size, int Outline), Sprite> _glyphs = [];
    private readonly Dictionary<int, Sprite> _discs = [];
    private int _x, _y, _rowHeight;
    private int _changedFrom, _changedTo;

    public SpriteSheet()
    {
        Texture = Rlgl.LoadTexture(null, Side, Side, PixelFormat.UncompressedGrayAlpha, 1);
        Rlgl.TextureParameters(Texture, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(Texture, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Clear();
    }

    public uint Texture { get; }

    /// <summary>A white area, which is used to draw plain rectangles.</summary>
    public Sprite White { get; private set; }

    /// <summary>Empties the sheet. Call this only after everything that uses its sprites has been drawn.</summary>
    public void Clear()
    {
        _glyphs.Clear();
        _discs.Clear();
        Array.Clear(_pixels);
        // The cleared pixels needn't be uploaded, because unused areas of the texture are never drawn.
        (_changedFrom, _changedTo) = (Side, 0);
        (_x, _y, _rowHeight) = (0, 0, 0);
        TryPlace(4, 4, out Sprite white);
        for (int i = 0; i < 16; i++) Set(white.X + i % 4, white.Y + i / 4, 255, 255);
        White = white with { X = white.X + 2, Y = white.Y + 2, Width = 0, Height = 0 };
    }

    /// <summary>Uploads the rows that have changed since the last call.</summary>
    public void Upload()
    {
        if (_changedFrom >= _changedTo) return;
        fixed (byte* pixels = _pixels)
        {
            Rlgl.UpdateTexture(Texture, 0, _changedFrom, Side, _changedTo - _changedFrom, PixelFormat.UncompressedGrayAlpha, pixels + _changedFrom * Side * 2);
        }
        (_changedFrom, _changedTo) = (Side, 0);
    }

    /// <summary>
    /// Finds the sprite of a letter. If there is none yet, adds it to the sheet. Returns false if the sheet has no space left for it.
    /// </summary>
    /// <param name="size">The font size in pixels, at most <see cref="Largest"/>.</param>
    /// <param name="outline">The width of the outline in pixels, or 0.</param>
    public bool TryGlyph(int character, int size, int outline, out Sprite sprite)
    {
        if (_glyphs.TryGetValue((character, size, outline), out sprite)) return true;
        if (Font.Default.FileOf(character) is { } file)
        {
            int height = (int)MathF.Round(size * (file.Ascent + file.Descent));
            // Widen the strokes of the fallback fonts by up to one pixel, because they look thin next to the main font.
            float growth = file == Font.Default.Files[0] ? 0 : Math.Min(size / 40f, 1);
            int margin = 2 * outline + (growth > 0 ? 1 : 0);
            fixed (byte* content = file.Content)
            {
                GlyphInfo* glyph = Raylib.LoadFontData(content, file.Content.Length, height, &character, 1, FontType.Default);
                bool placed = glyph->Image.Data == null || TryPlace(glyph->Image.Width + margin, glyph->Image.Height + margin, out sprite);
                if (placed && glyph->Image.Data != null)
                {
                    Draw((byte*)glyph->Image.Data, glyph->Image.Width, glyph->Image.Height, growth, outline, sprite);
                    // Raylib's offsets are relative to the top of the line, but a sprite's offsets are relative to the baseline.
                    int baseLine = (int)(height * file.Ascent / (file.Ascent + file.Descent));
                    sprite = sprite with { Left = glyph->OffsetX - outline, Top = glyph->OffsetY - baseLine - outline };
                }
                Raylib.UnloadFontData(glyph, 1);
                if (!placed) return false;
            }
        }
        _glyphs.Add((character, size, outline), sprite);
        return true;
    }

    /// <summary>Finds the sprite of a white disc with smooth edges, or creates it. Returns false if the sheet is full.</summary>
    /// <param name="radius">The radius in pixels, at most half of <see cref="Largest"/>.</param>
    public bool TryDisc(int radius, out Sprite sprite)
    {
        if (_discs.TryGetValue(radius, out sprite)) return true;
        if (!TryPlace(2 * radius, 2 * radius, out sprite)) return false;
        for (int y = 0; y < 2 * radius; y++)
        {
            for (int x = 0; x < 2 * radius; x++)
            {
                float distance = MathF.Sqrt((x + 0.5f - radius) * (x + 0.5f - radius) + (y + 0.5f - radius) * (y + 0.5f - radius));
                Set(sprite.X + x, sprite.Y + y, 255, (byte)(Math.Clamp(radius - distance + 0.5f, 0, 1) * 255));
            }
        }
        _discs.Add(radius, sprite);
        return true;
    }

    private void Draw(byte* glyph, int width, int height, float growth, int outline, Sprite at)
    {
        for (int y = 0; y < at.Height; y++)
        {
            for (int x = 0; x < at.Width; x++)
            {
                byte inside = Cover(x - outline, y - outline);
                if (outline == 0)
                {
                    Set(at.X + x, at.Y + y, 255, inside);
                    continue;
                }
                byte around = inside;
                for (int dy = -outline; dy <= outline; dy++)
                {
                    for (int dx = -outline; dx <= outline; dx++)
                    {
                        if (dx * dx + dy * dy <= outline * outline + 1) around = Math.Max(around, Cover(x - outline + dx, y - outline + dy));
                    }
                }
                Set(at.X + x, at.Y + y, around == 0 ? (byte)0 : (byte)(inside * 255 / around), around);
            }
        }

        byte Cover(int x, int y) => growth == 0 ? Pixel(x, y) : Math.Max(Pixel(x, y), (byte)(growth * Pixel(x - 1, y)));
        byte Pixel(int x, int y) => x < 0 || y < 0 || x >= width || y >= height ? (byte)0 : glyph[y * width + x];
    }

    private bool TryPlace(int width, int height, out Sprite sprite)
    {
        if (_x + width + 1 > Side)
        {
            _y += _rowHeight;
            (_x, _rowHeight) = (0, 0);
        }
        sprite = new Sprite(_x, _y, width, height);
        if (_y + height + 1 > Side || width + 1 > Side) return false;
        _x += width + 1;
        _rowHeight = Math.Max(_rowHeight, height + 1);
        _changedFrom = Math.Min(_changedFrom, _y);
        _changedTo = Math.Max(_changedTo, _y + height + 1);
        return true;
    }

    private void Set(int x, int y, byte brightness, byte opacity)
    {
        int at = (y * Side + x) * 2;
        (_pixels[at], _pixels[at + 1]) = (brightness, opacity);
    }
}
