namespace Zorva.Engine;

/// <summary>Displays a whole texture.</summary>
public class Picture : Widget
{
    public Texture? MainTexture { get; set; }

    protected internal override void Paint(Painter2D painter, in WidgetPlace place)
    {
        // The texture may be null: when a battle ends, its assets are destroyed while the results screen is still showing them.
        if (MainTexture is { } texture) painter.Quad(place.Area, place.Color, texture);
    }
}
