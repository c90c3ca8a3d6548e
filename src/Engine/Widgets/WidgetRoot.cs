namespace Zorva.Engine;

/// <summary>The top of the screen's interface. The size that its widgets are laid out for fills the screen.</summary>
public sealed class WidgetRoot : Component
{
    /// <summary>
    /// Below it are displays that hover over the scene, each with a panel of its own, from back to front in the order of the
    /// tree. They show where the main camera sees their places, all in one size, and behind the rest of the interface.
    /// </summary>
    public bool InScene { get; set; }

    public float ManualWidth { get; set; } = EngineOptions.DesignSize.X;
    public float ManualHeight { get; set; } = EngineOptions.DesignSize.Y;

    protected internal override void OnEnable() => World.Current.Visible.WidgetRoots.Add(this);
    protected internal override void OnDisable() => World.Current.Visible.WidgetRoots.Remove(this);
}
