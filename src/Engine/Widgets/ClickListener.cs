namespace Zorva.Engine;

/// <summary>Receives clicks and touches on the widgets of its object. A disabled listener ignores them, but still blocks the listeners behind it.</summary>
public class ClickListener : Component
{
    /// <summary>Raised after a press and release on the object. The callbacks receive the object.</summary>
    public WidgetEvent Clicked { get; } = new();

    /// <summary>Raised when the mouse moves onto the object, but not when the object appears under the mouse.</summary>
    public WidgetEvent Entered { get; } = new();

    /// <summary>Whether the object is being pressed.</summary>
    public bool Pressed { get; internal set; }

    /// <summary>Whether the mouse pointer is over the object.</summary>
    public bool Hovered { get; internal set; }

    /// <summary>
    /// Removes the callbacks. Lua functions usually reference the object, and such a cycle between Lua and C# would never be garbage collected.
    /// </summary>
    protected internal override void OnDestroy()
    {
        Clicked.Clear();
        Entered.Clear();
    }
}
