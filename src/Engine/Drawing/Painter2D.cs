using System;
using System.Collections.Generic;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>A rectangle, image or text to draw, with its clip area.</summary>
public readonly record struct PaintCommand(Rect Area, Rect Clip, Color Color)
{
    public Texture? Texture { get; init; }
    public Rect Uv { get; init; }

    /// <summary>The material for the texture, or null to draw it unchanged.</summary>
    public Material? Material { get; init; }

    /// <summary>
    /// A second set of texture coordinates for the material's shader: the area's position within the whole widget, from 0 to 1 on both axes.
    /// </summary>
    public Rect Inside { get; init; }

    /// <summary>The radius of a rectangle's rounded corners in design pixels.</summary>
    public float Corner { get; init; }

    /// <summary>The text, which starts at the area's top left. The area's height is the font size.</summary>
    public string? Text { get; init; }

    public bool Outlined { get; init; }
}

/// <summary>
/// Collects the 2D draw commands of a frame. Coordinates are in design pixels from the top left. Later commands are drawn on top.
/// </summary>
public sealed class Painter2D
{
    private readonly List<PaintCommand> _commands = [];
    private readonly Stack<Rect> _clips = [];

    public IReadOnlyList<PaintCommand> Commands => _commands;

    private Rect Clip => _clips.Count > 0 ? _clips.Peek() : new Rect(0, 0, DesignSpace.Size.X, DesignSpace.Size.Y);

    /// <summary>Draws a texture or a plain rectangle.</summary>
    /// <param name="uv">
    /// The part of the texture to draw, in coordinates from 0 to 1 with the origin at the top left. By default, the whole texture.
    /// </param>
    public void Quad(Rect area, Color colour, Texture? texture = null, Rect? uv = null) =>
        _commands.Add(new PaintCommand(area, Clip, colour) { Texture = texture, Uv = uv ?? new Rect(0, 0, 1, 1) });

    /// <inheritdoc cref="Quad(Rect, Color, Texture?, Rect?)"/>
    /// <param name="inside">
    /// A second set of texture coordinates for the material's shader: the area's position within the whole widget, from 0 to 1 on both axes.
    /// </param>
    public void Quad(Rect area, Color colour, Texture texture, Rect uv, Material? material, Rect inside) =>
        _commands.Add(new PaintCommand(area, Clip, colour) { Texture = texture, Uv = uv, Material = material, Inside = inside });

    /// <summary>Draws a rectangle with rounded corners. A square with a radius of half its side becomes a disc.</summary>
    public void Box(Rect area, Color colour, float corner) =>
        _commands.Add(new PaintCommand(area, Clip, colour) { Corner = corner });

    /// <summary>Draws text, which may contain line breaks.</summary>
    /// <param name="outlined">Whether to add a dark outline, which keeps the text readable on top of the scene.</param>
    public void Text(string text, Vector2 at, float size, Color colour, bool outlined = false)
    {
        if (text.Length > 0) _commands.Add(new PaintCommand(new Rect(at.X, at.Y, 0, size), Clip, colour) { Text = text, Outlined = outlined });
    }

    public Vector2 Measure(string text, float size) => Font.Default.Measure(text, size);

    /// <summary>Restricts drawing to an area within the current clip area, until the matching <see cref="PopClip"/>.</summary>
    public void PushClip(Rect area)
    {
        Rect outer = Clip;
        float left = Math.Max(area.X, outer.X), top = Math.Max(area.Y, outer.Y);
        float right = Math.Min(area.X + area.Width, outer.X + outer.Width), bottom = Math.Min(area.Y + area.Height, outer.Y + outer.Height);
        _clips.Push(new Rect(left, top, Math.Max(0, right - left), Math.Max(0, bottom - top)));
    }

    public void PopClip() => _clips.Pop();

    public void Clear()
    {
        _commands.Clear();
        _clips.Clear();
    }
}
