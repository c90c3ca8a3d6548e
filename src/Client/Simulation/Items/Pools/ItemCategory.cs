using Zorva.Engine;

namespace Game;

/// <summary>A type of item that the scene uses.</summary>
public abstract class ItemCategory
{
    public WorldObjectMeta meta = null!;

    /// <summary>How many items are created in advance.</summary>
    public int initCount;

    /// <summary>The path of the view's template.</summary>
    public string template_path = "";

    /// <summary>The loaded template.</summary>
    public SceneObject? asset;

    /// <summary>The parent of all items of this type.</summary>
    public SceneObject? goParent;
}
