namespace Zorva.Engine;

/// <summary>The root of a UI tree. Its design size is scaled to fill the screen.</summary>
public sealed class WidgetRoot : Component
{
    /// <summary>
    /// Whether the widgets are attached to positions in the scene, such as health bars. They are drawn at the same scale, whatever their
    /// distance, and behind the rest of the UI. Each needs its own panel; they are sorted from back to front in the order of the tree.
    /// </summary>
    public bool InScene { get; set; }

    public float ManualWidth { get; set; } = EngineOptions.DesignSize.X;
    public float ManualHeight { get; set; } = EngineOptions.DesignSize.Y;

    protected internal override void OnEnable() => World.Current.Visible.WidgetRoots.Add(this);
    protected internal override void OnDisable() => World.Current.Visible.WidgetRoots.Remove(this);
}
