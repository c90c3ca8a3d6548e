namespace Zorva.Engine;

/// <summary>Draws all widgets: first those attached to positions in the scene, and on top of them the rest of the UI.</summary>
internal sealed class WidgetPainter : IFrameModule
{
    private readonly WidgetLayers _layers = new();

    public ModulePhase Phase => ModulePhase.Widgets;

    public void Run(float delta)
    {
        Painter2D screen = EngineLoop.Current!.Picture.Screen;
        _layers.CollectDisplays();
        _layers.Paint(screen);
        _layers.Collect();
        _layers.Paint(screen);
    }
}
