namespace Zorva.Engine;

/// <summary>A label that displays an image from an atlas, given by its text. For symbols that fonts don't contain.</summary>
public sealed class PictureLabel : Label
{
    public Atlas? Atlas { get; set; }

    protected internal override void Paint(Painter2D painter, in WidgetPlace place)
    {
        if (Atlas?.Find(Text) is { } glyph) Sprite.Paint(painter, place, glyph);
    }
}
