namespace Zorva.Engine;

/// <summary>Adapts a widget's width to the label on the same object, for example for a speech bubble.</summary>
public sealed class TextFitter : Component
{
    public Widget? Frame { get; set; }

    /// <summary>The margin at each side of the text.</summary>
    public float Margin { get; set; } = 12;

    public void Fit()
    {
        if (Frame != null && Owner.Get<Label>() is { } label) Frame.Width = Font.Default.Measure(label.Text, label.FontSize).X + 2 * Margin;
    }
}
