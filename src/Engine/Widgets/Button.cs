namespace Zorva.Engine;

/// <summary>A click listener that shows its state: pressed while a finger rests on it, dimmed while disabled.</summary>
public sealed class Button : ClickListener
{
    private static readonly Color s_pressed = new(0.8f, 0.8f, 0.8f);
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

    internal override Color Tint => !Enabled ? s_disabled : Pressed ? s_pressed : Color.White;
}
