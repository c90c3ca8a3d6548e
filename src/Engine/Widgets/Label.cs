using System.Diagnostics.CodeAnalysis;
using System.Numerics;

namespace Zorva.Engine;

public enum TextAlign { Center, Left, Right }

/// <summary>Vertically centred text. If it is wider than the widget, it overflows, unless <see cref="Shrinks"/> is set.</summary>
public class Label : Widget
{
    /// <summary>The text. Null is treated as an empty string.</summary>
    [AllowNull]
    public string Text { get; set => field = value ?? ""; } = "";

    public float FontSize { get; set; } = 24;
    public TextAlign Align { get; set; }

    /// <summary>Whether the font size is reduced until the text fits the widget's width.</summary>
    public bool Shrinks { get; set; }

    /// <summary>Whether the text has a dark outline, which keeps it readable on any background.</summary>
    public bool Outlined { get; set; }

    /// <summary>
    /// Sets the widget's size to that of its text. An anchor then aligns the text itself, instead of a larger box around it.
    /// </summary>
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
