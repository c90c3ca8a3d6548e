namespace Zorva.Engine;

/// <summary>Adjusts the width of another widget, such as a speech bubble, to the text of the label on this object.</summary>
public sealed class TextFitter : Component
{
    public Widget? Frame { get; set; }

    /// <summary>The space to the left and right of the text.</summary>
    public float Margin { get; set; } = 12;

    public void Fit()
    {
        if (Frame != null && Owner.Get<Label>() is { } label) Frame.Width = Font.Default.Measure(label.Text, label.FontSize).X + 2 * Margin;
    }
}
