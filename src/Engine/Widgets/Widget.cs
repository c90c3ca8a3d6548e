using System.Numerics;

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

    /// <summary>Where it came in the last picture: later ones are drawn over earlier ones. -1 before the first.</summary>
    [NotStored]
    public int RenderQueue { get; internal set; } = -1;

    /// <summary>The depth of its panel in the last picture.</summary>
    [NotStored]
    public int SortingOrder { get; internal set; } = -1;

    /// <summary>Changes what a <see cref="FilledWidget"/> is about to show.</summary>
    [NotStored]
    public WidgetFilled? Filled { get; set; }

    /// <summary>What it is drawn with; none for most.</summary>
    public virtual Material? Material => null;

    /// <summary>Tells that what it shows has changed.</summary>
    public virtual void MarkAsChanged() { }

    /// <summary>Everything on and below an object, in that object's own space.</summary>
    public static Rect BoundsOf(SceneObject o)
    {
        Vector2 low = new(float.PositiveInfinity), high = -low;
        Measure(o, o.Transform.WorldToLocal, ref low, ref high);
        return low.X > high.X ? default : new Rect(low.X, low.Y, high.X - low.X, high.Y - low.Y);
    }

    private static void Measure(SceneObject o, in Matrix4x4 toLocal, ref Vector2 low, ref Vector2 high)
    {
        if (!o.ActiveInTree) return;
        if (o.Get<Widget>() is { IsRunning: true } widget)
        {
            Matrix4x4 place = o.Transform.LocalToWorld * toLocal;
            Vector2 half = new Vector2(widget.Width * place.M11, widget.Height * place.M22) / 2, centre = new(place.M41, place.M42);
            low = Vector2.Min(low, centre - half);
            high = Vector2.Max(high, centre + half);
        }
        foreach (Transform child in o.Transform.Children) Measure(child.Owner, toLocal, ref low, ref high);
    }

    /// <summary>Runs before each picture in which it shows.</summary>
    protected internal virtual void OnPicture() { }

    /// <summary>Paints the widget at its place.</summary>
    protected internal abstract void Paint(Painter2D painter, in WidgetPlace place);
}

/// <summary>How a widget shows.</summary>
/// <param name="Area">Pixels of the painter, from the upper left corner.</param>
/// <param name="Scale">Pixels of the painter for one unit of the widget.</param>
/// <param name="Color">The widget's own colour, tinted by what it is part of.</param>
public readonly record struct WidgetPlace(Rect Area, float Scale, Color Color);
