using Zorva.Engine;

namespace Game;

/// <summary>A type of item that can appear in the current battle, and the settings of its pool.</summary>
public abstract class ItemCategory
{
    public WorldObjectMeta meta = null!;

    /// <summary>The number of items of this type that the pool creates in advance.</summary>
    public int initCount;

    /// <summary>The path from which <see cref="asset"/> is loaded.</summary>
    public string template_path = "";

    /// <summary>The template that is copied for the view of each item. Null until it is loaded.</summary>
    public SceneObject? asset;

    /// <summary>The scene object that contains all items of this type.</summary>
    public SceneObject? goParent;
}
