using System.Numerics;

namespace Zorva.Engine;

/// <summary>
/// Base class for UI elements. The object's transform sets the position of the widget's centre, in design pixels from the centre of the
/// screen, x to the right and y upwards. Only widgets below a <see cref="WidgetRoot"/> are displayed.
/// </summary>
public abstract class Widget : Component
{
    public float Width { get; set; } = 100;
    public float Height { get; set; } = 100;

    /// <summary>Within a panel, widgets with a greater depth are in front. Widgets with the same depth are drawn in scene order.</summary>
    public int Depth { get; set; }

    public Color Color { get; set; } = Color.White;

    [NotStored]
    public float Alpha
    {
        get => Color.A;
        set => Color = Color with { A = value };
    }

    /// <summary>
    /// The widget's place in the drawing order of the last frame; higher numbers are drawn later. -1 before the first frame.
    /// </summary>
    [NotStored]
    public int RenderQueue { get; internal set; } = -1;

    /// <summary>
    /// The depth of the widget's panel in the last frame, or -1 before the first frame. Panels with a higher depth are drawn later.
    /// </summary>
    [NotStored]
    public int SortingOrder { get; internal set; } = -1;

    /// <summary>
    /// Optional callback that modifies the vertices of a <see cref="FilledWidget"/> before it is drawn. Other widgets ignore it.
    /// </summary>
    [NotStored]
    public WidgetFilled? Filled { get; set; }

    /// <summary>The material with which the widget is drawn, or null for the default shader.</summary>
    public virtual Material? Material => null;

    /// <summary>
    /// Must be called after changing the content of a widget that caches its content. Does nothing for widgets without a cache.
    /// </summary>
    public virtual void MarkAsChanged() { }

    /// <summary>Returns the bounding rectangle of all widgets on an object and its descendants, in the object's local space.</summary>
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

    /// <summary>Called in each rendered frame, immediately before the widget is drawn.</summary>
    protected internal virtual void OnRender() { }

    protected internal abstract void Paint(Painter2D painter, in WidgetPlace place);
}

/// <summary>Where and how to draw a widget.</summary>
/// <param name="Area">The area in design pixels, from the upper left corner of the window.</param>
/// <param name="Scale">Design pixels per unit of the widget.</param>
/// <param name="Color">The widget's colour, including the tint of its parents.</param>
public readonly record struct WidgetPlace(Rect Area, float Scale, Color Color);
