namespace Zorva.Engine;

/// <summary>A click listener that shows its state: brighter under the mouse, sunk while pressed, dimmed while disabled.</summary>
public sealed class Button : ClickListener
{
    private static readonly Color s_hovered = new(1.1f, 1.1f, 1.1f);
    private static readonly Color s_pressed = new(0.9f, 0.9f, 0.9f);
    private static readonly Color s_disabled = new(0.6f, 0.6f, 0.6f, 0.6f);

    /// <summary>Name of the picture on the first sprite on or below the button's object.</summary>
    [NotStored]
    public string NormalSprite
    {
        get => Owner.First<Sprite>(includeInactive: true)?.SpriteName ?? "";
        set
        {
            if (Owner.First<Sprite>(includeInactive: true) is { } face) face.SpriteName = value;
        }
    }

    /// <summary>Colours everything on and below the object.</summary>
    internal Color Tint => !Enabled ? s_disabled : Pressed ? s_pressed : Hovered ? s_hovered : Color.White;

    /// <summary>How far everything on and below the object is moved down.</summary>
    internal float Sunk => Enabled && Pressed ? 4 : 0;
}
