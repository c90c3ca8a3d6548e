namespace Zorva.Engine;

/// <summary>Takes the fingers that touch a widget on or below its object. Disabled, it still takes them, but reports no click.</summary>
public class ClickListener : Component
{
    /// <summary>A finger went down and up on the object, which the callbacks receive.</summary>
    public WidgetEvent Clicked { get; } = new();

    /// <summary>Whether a finger that went down on the object rests on it.</summary>
    public bool Pressed { get; internal set; }

    /// <summary>Whether the mouse points at the object.</summary>
    public bool Hovered { get; internal set; }

    /// <summary>A script's callback mostly holds the object: as long as the object held the callback too, both would stay for ever.</summary>
    protected internal override void OnDestroy() => Clicked.Clear();
}
