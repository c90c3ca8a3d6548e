namespace Zorva.Engine;

/// <summary>Displays a whole texture.</summary>
public class Picture : Widget
{
    public Texture? MainTexture { get; set; }

    protected internal override void Paint(Painter2D painter, in WidgetPlace place)
    {
        // Draw the texture even if it has been destroyed, because the results screen still shows textures of the battle that has just
        // ended.
        if (MainTexture is { } texture) painter.Quad(place.Area, place.Color, texture);
    }
}
