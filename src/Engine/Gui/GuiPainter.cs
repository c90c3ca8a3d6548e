namespace Zorva.Engine;

/// <summary>Paints the immediate GUI over everything else.</summary>
internal sealed class GuiPainter : IFrameModule
{
    public ModulePhase Phase => ModulePhase.Gui;

    public void Run(float delta) => Gui.Paint(EngineLoop.Current!.Picture.Screen);
}
