namespace Zorva.Engine;

/// <summary>Paints the screen's interface over the scene.</summary>
internal sealed class WidgetPainter : IFrameModule
{
    private readonly WidgetLayers _layers = new();

    public ModulePhase Phase => ModulePhase.Widgets;

    public void Run(float delta)
    {
        _layers.Collect();
        _layers.Paint(EngineLoop.Current!.Picture.Screen);
    }
}
