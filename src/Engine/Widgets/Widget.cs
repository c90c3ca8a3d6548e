namespace Zorva.Engine;

/// <summary>
/// A part of the screen's interface. Its object's transform places the centre, in design pixels from the middle
/// of the screen, x to the right and y upwards. Widgets show below an object with a <see cref="WidgetRoot"/>.
/// </summary>
public abstract class Widget : Component
{
    public float Width { get; set; } = 100;
    public float Height { get; set; } = 100;

    /// <summary>Within a panel greater depths lie in front, and equal ones in the order of the tree.</summary>
    public int Depth { get; set; }

    public Color Color { get; set; } = Color.White;

    [NotStored]
    public float Alpha
    {
        get => Color.A;
        set => Color = Color with { A = value };
    }

    /// <summary>Paints the widget at its place.</summary>
    protected internal abstract void Paint(Painter2D painter, in WidgetPlace place);
}

/// <summary>How a widget shows.</summary>
/// <param name="Area">Pixels of the painter, from the upper left corner.</param>
/// <param name="Scale">Pixels of the painter for one unit of the widget.</param>
/// <param name="Color">The widget's own colour, tinted by what it is part of.</param>
public readonly record struct WidgetPlace(Rect Area, float Scale, Color Color);
