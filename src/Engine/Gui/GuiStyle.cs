namespace Zorva.Engine;

/// <summary>How the immediate GUI shows a text.</summary>
public sealed class GuiStyle
{
    /// <summary>None: only the text shows.</summary>
    public Color? Background { get; set; }

    public Color TextColor { get; set; } = Color.White;
    public int FontSize { get; set; } = 16;
}
