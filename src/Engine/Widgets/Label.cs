using System.Diagnostics.CodeAnalysis;
using System.Numerics;

namespace Zorva.Engine;

public enum TextAlign { Center, Left, Right }

/// <summary>Text in the middle of the widget's height. Where it is wider than the widget, it runs over its sides or shrinks.</summary>
public class Label : Widget
{
    /// <summary>None shows as an empty one.</summary>
    [AllowNull]
    public string Text { get; set => field = value ?? ""; } = "";

    public float FontSize { get; set; } = 24;
    public TextAlign Align { get; set; }

    /// <summary>Its letters get as small as the widget's width asks for.</summary>
    public bool Shrinks { get; set; }

    /// <summary>A dark line around the letters keeps them readable over anything.</summary>
    public bool Outlined { get; set; }

    /// <summary>Makes the widget as large as its text, so that an anchor places the letters themselves.</summary>
    public void Fit()
    {
        Vector2 extent = Font.Default.Measure(Text, FontSize);
        (Width, Height) = (extent.X, extent.Y);
    }

    protected internal override void Paint(Painter2D painter, in WidgetPlace place)
    {
        float size = FontSize * place.Scale;
        Vector2 extent = painter.Measure(Text, size);
        if (Shrinks && extent.X > place.Area.Width)
        {
            size *= place.Area.Width / extent.X;
            extent = painter.Measure(Text, size);
        }
        float free = place.Area.Width - extent.X;
        float x = place.Area.X + Align switch { TextAlign.Left => 0, TextAlign.Right => free, _ => free / 2 };
        float y = place.Area.Y + (place.Area.Height - extent.Y) / 2;
        painter.Text(Text, new Vector2(x, y), size, place.Color, Outlined);
    }
}
