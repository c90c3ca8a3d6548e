namespace Zorva.Engine;

/// <summary>A label whose text names one picture of an atlas, for glyphs that no font has.</summary>
public sealed class PictureLabel : Label
{
    public Atlas? Atlas { get; set; }

    protected internal override void Paint(Painter2D painter, in WidgetPlace place)
    {
        if (Atlas?.Find(Text) is { } glyph) Sprite.Paint(painter, place, glyph);
    }
}
