namespace Zorva.Engine;

/// <summary>Makes a widget as wide as the label beside this component needs it, such as a bubble around what is said.</summary>
public sealed class TextFitter : Component
{
    public Widget? Frame { get; set; }

    /// <summary>At each side of the text.</summary>
    public float Margin { get; set; } = 12;

    public void Fit()
    {
        if (Frame != null && Owner.Get<Label>() is { } label) Frame.Width = Font.Default.Measure(label.Text, label.FontSize).X + 2 * Margin;
    }
}
