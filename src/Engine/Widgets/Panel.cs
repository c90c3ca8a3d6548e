namespace Zorva.Engine;

/// <summary>
/// Groups the widgets on its object and the object's descendants, except for those that belong to a nested panel. Panels with a greater
/// depth are drawn completely in front of panels with a smaller one.
/// </summary>
public sealed class Panel : Component
{
    public int Depth { get; set; }

    /// <summary>The opacity of the whole panel.</summary>
    public float Alpha { get; set; } = 1;
}
