namespace Zorva.Engine;

/// <summary>Shows a whole texture; without one, nothing.</summary>
public class Picture : Widget
{
    public Texture? MainTexture { get; set; }

    protected internal override void Paint(Painter2D painter, in WidgetPlace place)
    {
        if (MainTexture.Exists()) painter.Quad(place.Area, place.Color, MainTexture);
    }
}
