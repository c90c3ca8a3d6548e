namespace Zorva.Engine;

/// <summary>
/// A label that displays an image instead of text, for symbols that fonts don't contain. Its text is the image's name in the atlas.
/// </summary>
public sealed class PictureLabel : Label
{
    public Atlas? Atlas { get; set; }

    protected internal override void Paint(Painter2D painter, in WidgetPlace place)
    {
        if (Atlas?.Find(Text) is { } glyph) Sprite.Paint(painter, place, glyph);
    }
}
