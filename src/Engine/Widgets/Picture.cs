namespace Zorva.Engine;

/// <summary>Displays a whole texture.</summary>
public class Picture : Widget
{
    public Texture? MainTexture { get; set; }

    protected internal override void Paint(Painter2D painter, in WidgetPlace place)
    {
        // Don't check whether the texture has been destroyed: the results screen still shows textures of the battle that has just ended.
        if (MainTexture is { } texture) painter.Quad(place.Area, place.Color, texture);
    }
}
