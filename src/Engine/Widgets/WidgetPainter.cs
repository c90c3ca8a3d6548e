namespace Zorva.Engine;

/// <summary>Paints over the scene what hovers in it, and over that the screen's interface.</summary>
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
