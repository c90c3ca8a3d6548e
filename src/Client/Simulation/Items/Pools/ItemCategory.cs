using Zorva.Engine;

namespace Game;

/// <summary>A kind of items that the scene has.</summary>
public sealed class ItemCategory
{
    public required WorldObjectMeta meta;

    /// <summary>How many are made ahead.</summary>
    public required int initCount;

    /// <summary>The file of its picture.</summary>
    public string template_path = "";

    /// <summary>What was loaded from there.</summary>
    public SceneObject? asset;

    /// <summary>Where the items of the kind hang.</summary>
    public SceneObject? goParent;
}
