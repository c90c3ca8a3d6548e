namespace Zorva.Engine;

/// <summary>The style of text in the immediate-mode GUI.</summary>
public sealed class GuiStyle
{
    /// <summary>The background colour, or null for none.</summary>
    public Color? Background { get; set; }

    public Color TextColor { get; set; } = Color.White;
    public int FontSize { get; set; } = 16;
}
