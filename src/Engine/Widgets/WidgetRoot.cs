namespace Zorva.Engine;

/// <summary>The top of the screen's interface. The size that its widgets are laid out for fills the screen.</summary>
public sealed class WidgetRoot : Component
{
    public float ManualWidth { get; set; } = EngineOptions.DesignSize.X;
    public float ManualHeight { get; set; } = EngineOptions.DesignSize.Y;

    protected internal override void OnEnable() => World.Current.Visible.WidgetRoots.Add(this);
    protected internal override void OnDisable() => World.Current.Visible.WidgetRoots.Remove(this);
}
