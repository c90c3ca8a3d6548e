namespace Zorva.Engine;

/// <summary>Shows a whole texture; without one, nothing.</summary>
public class Picture : Widget
{
    public Texture? MainTexture { get; set; }

    protected internal override void Paint(Painter2D painter, in WidgetPlace place)
    {
        // A battle's end destroys its assets while the results still show them.
        if (MainTexture is { } texture) painter.Quad(place.Area, place.Color, texture);
    }
}
