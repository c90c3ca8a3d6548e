using System;
using System.Collections.Generic;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>A box, a picture or a text, within the clip area that held when it was painted.</summary>
public readonly record struct PaintCommand(Rect Area, Rect Clip, Color Color)
{
    public Texture? Texture { get; init; }
    public Rect Uv { get; init; }

    /// <summary>What the texture is shown through; none: as it is.</summary>
    public Material? Material { get; init; }

    /// <summary>The part of a whole that the area is, for the material's shader.</summary>
    public Rect Inside { get; init; }

    /// <summary>Radius of a box's round corners.</summary>
    public float Corner { get; init; }

    /// <summary>It begins at the area's top left and is as large as the area is high.</summary>
    public string? Text { get; init; }

    public bool Outlined { get; init; }
}

/// <summary>
/// What a frame paints flat on the window, in design pixels from the top left: later commands cover earlier ones.
/// </summary>
public sealed class Painter2D
{
    private readonly List<PaintCommand> _commands = [];
    private readonly Stack<Rect> _clips = [];

    public IReadOnlyList<PaintCommand> Commands => _commands;

    private Rect Clip => _clips.Count > 0 ? _clips.Peek() : new Rect(0, 0, DesignSpace.Size.X, DesignSpace.Size.Y);

    /// <summary>The part of the texture counts from its top left, 0 to 1; none given: all of it.</summary>
    public void Quad(Rect area, Color colour, Texture? texture = null, Rect? uv = null) =>
        _commands.Add(new PaintCommand(area, Clip, colour) { Texture = texture, Uv = uv ?? new Rect(0, 0, 1, 1) });

    /// <inheritdoc cref="Quad(Rect, Color, Texture?, Rect?)"/>
    /// <param name="inside">Counts from the top left too.</param>
    public void Quad(Rect area, Color colour, Texture texture, Rect uv, Material? material, Rect inside) =>
        _commands.Add(new PaintCommand(area, Clip, colour) { Texture = texture, Uv = uv, Material = material, Inside = inside });

    /// <summary>A plain box with round corners; with a radius of half its side it is a disc.</summary>
    public void Box(Rect area, Color colour, float corner) =>
        _commands.Add(new PaintCommand(area, Clip, colour) { Corner = corner });

    /// <summary>Text with its top left corner at a point. A line break starts a new line; a dark outline keeps it readable over the scene.</summary>
    public void Text(string text, Vector2 at, float size, Color colour, bool outlined = false)
    {
        if (text.Length > 0) _commands.Add(new PaintCommand(new Rect(at.X, at.Y, 0, size), Clip, colour) { Text = text, Outlined = outlined });
    }

    public Vector2 Measure(string text, float size) => Font.Default.Measure(text, size);

    /// <summary>Until the matching <see cref="PopClip"/>, paints only inside this area and those around it.</summary>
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
