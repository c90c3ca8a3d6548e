namespace Zorva.Engine;

/// <summary>Draws the immediate-mode GUI on top of everything else.</summary>
internal sealed class GuiPainter : IFrameModule
{
    public ModulePhase Phase => ModulePhase.Gui;

    public void Run(float delta) => Gui.Paint(EngineLoop.Current!.Picture.Screen);
}
