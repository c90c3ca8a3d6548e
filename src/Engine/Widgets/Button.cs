namespace Zorva.Engine;

/// <summary>
/// A click listener that displays its state: brighter under the mouse, darker and slightly lower while pressed, dimmed while disabled.
/// </summary>
public sealed class Button : ClickListener
{
    private static readonly Color s_hovered = new(1.1f, 1.1f, 1.1f);
    private static readonly Color s_pressed = new(0.9f, 0.9f, 0.9f);
    private static readonly Color s_disabled = new(0.6f, 0.6f, 0.6f, 0.6f);

    /// <summary>The name of the image that the button's first <see cref="Sprite"/> shows.</summary>
    [NotStored]
    public string NormalSprite
    {
        get => Owner.First<Sprite>(includeInactive: true)?.SpriteName ?? "";
        set
        {
            if (Owner.First<Sprite>(includeInactive: true) is { } face) face.SpriteName = value;
        }
    }

    /// <summary>The tint for all widgets of the button.</summary>
    internal Color Tint => !Enabled ? s_disabled : Pressed ? s_pressed : Hovered ? s_hovered : Color.White;

    /// <summary>The distance by which the button's widgets are currently shifted down, in units of the <see cref="WidgetRoot"/>.</summary>
    internal float Sunk => Enabled && Pressed ? 4 : 0;
}
