namespace Zorva.Engine;

/// <summary>The root of a UI tree. Its design size is scaled to fill the screen.</summary>
public sealed class WidgetRoot : Component
{
    /// <summary>
    /// Whether this root is for health bars and other widgets that are attached to positions in the scene. They are drawn behind the rest of
    /// the UI, and their size doesn't depend on their distance from the camera. Each health bar needs its own <see cref="Panel"/>.
    /// </summary>
    public bool InScene { get; set; }

    public float ManualWidth { get; set; } = EngineOptions.DesignSize.X;
    public float ManualHeight { get; set; } = EngineOptions.DesignSize.Y;

    protected internal override void OnEnable() => World.Current.Visible.WidgetRoots.Add(this);
    protected internal override void OnDisable() => World.Current.Visible.WidgetRoots.Remove(this);
}
