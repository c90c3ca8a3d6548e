using System;

namespace Game;

/// <summary>Draws an item to whoever picked it up.</summary>
public class CatchComponent : BaseComponent
{
    public Role? role;

    /// <summary>Called when the item has arrived.</summary>
    public Action? callback;

    public CatchComponent() => (name, cType) = ("CatchComponent", ComponentType.Catch);
}
