/*
 * Turns the painter's commands into textured quads and draws them in order, so that later ones
 * cover earlier ones. Draw scales each command to pixels and passes it to Text, Picture or Box,
 * which select a texture with Use and then collect quads with Add. Flush binds the texture and
 * calls Send, which uploads and draws the corners. A batch ends when the texture changes, the
 * array is full, the sprite sheet must be cleared or a widget needs its own shader.
 */
using System;
using System.Numerics;
using Raylib_cs;
using Zorva.Engine;

namespace Zorva.Desktop;

/// <summary>Draws the UI, in batches of quads that use the same texture.</summary>
internal sealed unsafe class ScreenDrawer
{
    private const int MaxQuads = 2048;

    private readonly SpriteSheet _sheet = new();
    private readonly GpuProgram _program = new("Screen", GpuProgram.Read("Screen.vert"), GpuProgram.Read("Screen.frag"));
    private readonly int _screen, _picture;
    private readonly Corner[] _corners = new Corner[MaxQuads * 6];
    private readonly uint _array, _buffer;
    private int _count;
    /// <summary>
    /// The texture of the quads collected so far. Null stands for the sprite sheet.
    /// </summary>
    private Texture? _texture;
    private Rect _clip;
    private Vector4 _size;

    public ScreenDrawer()
    {
        _screen = _program.Find("screen");
        _picture = _program.Find("picture");
        _array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(_array);
        _buffer = Rlgl.LoadVertexBuffer(null, _corners.Length * sizeof(Corner), true);
        // The offsets follow the layout of Corner: 8 bytes of position, 8 of texture coordinates
        // and 4 of colour, 20 in total. The colour bytes are normalised to the range from 0 to 1.
        Rlgl.SetVertexAttribute(0, 2, Rlgl.FLOAT, false, sizeof(Corner), 0);
        Rlgl.SetVertexAttribute(1, 2, Rlgl.FLOAT, false, sizeof(Corner), 8);
        Rlgl.SetVertexAttribute(2, 4, Rlgl.UNSIGNED_BYTE, true, sizeof(Corner), 16);
        for (uint i = 0; i < 3; i++) Rlgl.EnableVertexAttribute(i);
    }

    public void Draw(Painter2D painter, Vector2 size)
    {
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        // The UI doesn't need antialiasing. Round shapes in the sprite sheet are already smooth, and all straight edges are horizontal or
        // vertical.
        FrameBuffers.SmoothEdges(false);
        _program.Use();
        _size = new Vector4(size, 0, 0);
        GpuProgram.Set(_screen, _size);
        GpuProgram.Set(_picture, 0);
        // Convert the UI's coordinates to pixels first. Letters are then rasterised at their final size, which keeps them sharp.
        float scale = DesignSpace.ScaleOf(size);
        for (int i = 0; i < painter.Commands.Count; i++)
        {
            PaintCommand command = painter.Commands[i];
            _clip = Scaled(command.Clip, scale);
            if (command.Text != null) Text(command, scale);
            else if (command.Texture != null) Picture(command, scale);
            else Box(command, scale);
        }
        // The last batch is still waiting here, and must be drawn before edge smoothing is turned
        // on again.
        Flush();
        FrameBuffers.SmoothEdges(true);
    }

    private void Text(in PaintCommand command, float scale)
    {
        float em = command.Area.Height * scale;
        // The outline is a fourteenth of the size, rounded down, but at least one pixel: 1 for
        // size 20, 3 for size 42.
        int size = Math.Min((int)MathF.Round(em), SpriteSheet.Largest), outline = command.Outlined ? Math.Max(1, size / 14) : 0;
        if (size < 1) return;
        // Text above the largest sprite size is rasterised at that size and its quads are
        // enlarged. At twice the largest size, growth is 2.
        float growth = size == SpriteSheet.Largest ? em / size : 1;
        uint colour = Pixels.Pack(command.Color);
        Use(null);
        TextWalk text = new(command, scale);
        while (text.Next())
        {
            Sprite glyph;
            while (!_sheet.TryGlyph(text.Letter.Value, size, outline, out glyph)) StartNewSheet();
            Add(new Rect(text.At.X + glyph.Left * growth, text.At.Y + glyph.Top * growth, glyph.Width * growth, glyph.Height * growth), Part(glyph), colour);
        }
    }

    private void Picture(in PaintCommand command, float scale)
    {
        Use(command.Texture);
        if (command.Material?.Shader is { PaintsWidgets: true } shader)
        {
            // The widget's quad needs a batch of its own, even if the texture is unchanged. Send
            // is called directly below, because Flush would bind _texture to slot 0 again after
            // Begin.
            Flush();
            Add(Scaled(command.Area, scale), command.Uv, Pixels.Pack(command.Color));
            WidgetProgram.Of(shader).Begin(command, _size);
            Send();
            _program.Use();
            return;
        }
        Add(Scaled(command.Area, scale), command.Uv, Pixels.Pack(command.Color));
    }

    private void Box(in PaintCommand command, float scale)
    {
        Use(null);
        Rect area = Scaled(command.Area, scale);
        uint colour = Pixels.Pack(command.Color);
        float halfSide = MathF.Min(area.Width, area.Height) / 2;
        // The radius can't exceed half the shorter side. A box of 100 by 40 pixels with a corner
        // of 30 gets a radius of 20. The side strips are then 0 high, and Add drops them.
        int radius = (int)MathF.Round(MathF.Min(MathF.Min(command.Corner * scale, halfSide), SpriteSheet.Largest / 2f));
        if (radius < 1)
        {
            Add(area, Part(_sheet.White), colour);
            return;
        }
        Sprite disc;
        while (!_sheet.TryDisc(radius, out disc)) StartNewSheet();
        float right = area.X + area.Width - radius, bottom = area.Y + area.Height - radius;
        // The four quarters of the disc form the corners, and three white strips fill the rest.
        // With 100 by 40 pixels and a radius of 10, these are 80 by 40 in the middle and 10 by 20
        // at each side. They don't overlap, as a translucent colour would be blended twice there.
        Add(new Rect(area.X, area.Y, radius, radius), Part(disc with { Width = radius, Height = radius }), colour);
        Add(new Rect(right, area.Y, radius, radius), Part(disc with { X = disc.X + radius, Width = radius, Height = radius }), colour);
        Add(new Rect(area.X, bottom, radius, radius), Part(disc with { Y = disc.Y + radius, Width = radius, Height = radius }), colour);
        Add(new Rect(right, bottom, radius, radius), Part(disc with { X = disc.X + radius, Y = disc.Y + radius, Width = radius, Height = radius }), colour);
        Add(new Rect(area.X + radius, area.Y, area.Width - 2 * radius, area.Height), Part(_sheet.White), colour);
        Add(new Rect(area.X, area.Y + radius, radius, area.Height - 2 * radius), Part(_sheet.White), colour);
        Add(new Rect(right, area.Y + radius, radius, area.Height - 2 * radius), Part(_sheet.White), colour);
    }

    private void StartNewSheet()
    {
        // Waiting quads refer to places in the old sheet, so they must be drawn before it is
        // cleared.
        Flush();
        _sheet.Clear();
    }

    private void Use(Texture? texture)
    {
        if (texture == _texture) return;
        Flush();
        _texture = texture;
    }

    // Adds a quad to the batch. Clips it on the CPU, because the GPU would need a new batch for each clip rectangle.
    private void Add(Rect area, Rect uv, uint colour)
    {
        float left = MathF.Max(area.X, _clip.X), right = MathF.Min(area.X + area.Width, _clip.X + _clip.Width);
        float top = MathF.Max(area.Y, _clip.Y), bottom = MathF.Min(area.Y + area.Height, _clip.Y + _clip.Height);
        // This also rejects areas without width or height, so the divisions below can't be by
        // zero.
        if (left >= right || top >= bottom) return;
        // Quads add six corners at a time and the array's length is a multiple of six, so the
        // count can't skip past the end.
        if (_count == _corners.Length) Flush();

        float across = uv.Width / area.Width, along = uv.Height / area.Height;
        // Cuts the texture in proportion: if a quad from 0 to 100 is clipped at 25, its left
        // coordinate moves a quarter of the way across.
        float uvLeft = uv.X + (left - area.X) * across, uvRight = uv.X + (right - area.X) * across;
        float uvTop = uv.Y + (top - area.Y) * along, uvBottom = uv.Y + (bottom - area.Y) * along;
        var topLeft = new Corner(new Vector2(left, top), new Vector2(uvLeft, uvTop), colour);
        var bottomRight = new Corner(new Vector2(right, bottom), new Vector2(uvRight, uvBottom), colour);
        _corners[_count++] = topLeft;
        _corners[_count++] = new Corner(new Vector2(left, bottom), new Vector2(uvLeft, uvBottom), colour);
        _corners[_count++] = bottomRight;
        _corners[_count++] = topLeft;
        _corners[_count++] = bottomRight;
        _corners[_count++] = new Corner(new Vector2(right, top), new Vector2(uvRight, uvTop), colour);
    }

    private void Flush()
    {
        if (_count == 0) return;
        if (_texture != null)
        {
            GpuTexture.Use(_texture, 0);
        }
        else
        {
            // Sprites may have been added while the batch was collected, so the sheet is uploaded
            // before it is drawn from.
            _sheet.Upload();
            Rlgl.ActiveTextureSlot(0);
            Rlgl.EnableTexture(_sheet.Texture);
        }
        Send();
    }

    /// <summary>
    /// Draws with whichever program and textures are active, so callers must set them first.
    /// Resetting the count lets the next batch reuse the array and buffer from the start.
    /// </summary>
    private void Send()
    {
        Rlgl.EnableVertexArray(_array);
        fixed (Corner* corners = _corners) Rlgl.UpdateVertexBuffer(_buffer, corners, _count * sizeof(Corner), 0);
        Rlgl.DrawVertexArray(0, _count);
        _count = 0;
    }

    private static Rect Part(Sprite sprite) =>
        new(sprite.X / (float)SpriteSheet.Side, sprite.Y / (float)SpriteSheet.Side, sprite.Width / (float)SpriteSheet.Side, sprite.Height / (float)SpriteSheet.Side);

    private static Rect Scaled(Rect area, float scale) => new(area.X * scale, area.Y * scale, area.Width * scale, area.Height * scale);

    private readonly record struct Corner(Vector2 Place, Vector2 Uv, uint Colour);
}
