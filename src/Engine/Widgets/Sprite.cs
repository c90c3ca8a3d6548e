using System;
using System.Diagnostics.CodeAnalysis;

namespace Zorva.Engine;

/// <summary>Displays an image from an atlas.</summary>
public class Sprite : Widget
{
    public Atlas? Atlas { get; set; }

    [AllowNull]
    public string SpriteName { get; set => field = value ?? ""; } = "";

    /// <summary>The fraction of the sprite that is visible, starting from the left. At 0, nothing is visible.</summary>
    public float FillAmount { get; set; } = 1;

    /// <summary>Whether the image is filled from the bottom up instead of from left to right. See <see cref="FillAmount"/>.</summary>
    public bool Rises { get; set; }

    /// <summary>The image, or null if it doesn't exist.</summary>
    public AtlasEntry? Entry => Atlas?.Find(SpriteName);

    protected internal override void Paint(Painter2D painter, in WidgetPlace place)
    {
        if (FillAmount <= 0 || Entry is not { } entry) return;
        if (FillAmount < 1) painter.PushClip(Shown(place.Area));
        Paint(painter, place, entry);
        if (FillAmount < 1) painter.PopClip();
    }

    private Rect Shown(Rect area) => Rises
        ? area with { Y = area.Y + area.Height * (1 - FillAmount), Height = area.Height * FillAmount }
        : area with { Width = area.Width * FillAmount };

    /// <summary>Displays the same image as another sprite.</summary>
    public void ShowAs(Sprite? other)
    {
        if (other == null) return;
        Atlas = other.Atlas;
        SpriteName = other.SpriteName;
    }

    internal static void Paint(Painter2D painter, in WidgetPlace place, AtlasEntry entry)
    {
        if (entry.Border > 0) PaintSliced(painter, place, entry);
        else PaintPart(painter, place, entry, place.Area, entry.Area);
    }

    /// <summary>Draws a nine-slice sprite: corners keep their size, edges are stretched in one direction, and the centre in both.</summary>
    private static void PaintSliced(Painter2D painter, in WidgetPlace place, AtlasEntry entry)
    {
        Rect area = place.Area, from = entry.Area;
        float border = Math.Min(entry.Border * place.Scale, Math.Min(area.Width, area.Height) / 2);
        ReadOnlySpan<float> x = [area.X, area.X + border, area.X + area.Width - border, area.X + area.Width];
        ReadOnlySpan<float> y = [area.Y, area.Y + border, area.Y + area.Height - border, area.Y + area.Height];
        ReadOnlySpan<float> u = [from.X, from.X + entry.Border, from.X + from.Width - entry.Border, from.X + from.Width];
        ReadOnlySpan<float> v = [from.Y, from.Y + entry.Border, from.Y + from.Height - entry.Border, from.Y + from.Height];
        for (int row = 0; row < 3; row++)
        {
            for (int column = 0; column < 3; column++)
            {
                if (x[column + 1] <= x[column] || y[row + 1] <= y[row]) continue;
                PaintPart(painter, place, entry,
                    new Rect(x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]),
                    new Rect(u[column], v[row], u[column + 1] - u[column], v[row + 1] - v[row]));
            }
        }
    }

    private static void PaintPart(Painter2D painter, in WidgetPlace place, AtlasEntry entry, Rect area, Rect pixels)
    {
        float width = entry.Texture.Width, height = entry.Texture.Height;
        painter.Quad(area, place.Color, entry.Texture, new Rect(pixels.X / width, pixels.Y / height, pixels.Width / width, pixels.Height / height));
    }
}
