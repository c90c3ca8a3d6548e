using Zorva.Engine;

namespace Game;

/// <summary>A kind of items that the scene has.</summary>
public abstract class ItemCategory
{
    public WorldObjectMeta meta = null!;

    /// <summary>How many are made ahead.</summary>
    public int initCount;

    /// <summary>The file of its picture.</summary>
    public string template_path = "";

    /// <summary>What was loaded from there.</summary>
    public SceneObject? asset;

    /// <summary>Where the items of the kind hang.</summary>
    public SceneObject? goParent;
}
