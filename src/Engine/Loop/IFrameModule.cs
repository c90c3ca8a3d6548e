namespace Zorva.Engine;

/// <summary>When in a frame a module runs, in this order.</summary>
public enum ModulePhase
{
    /// <summary>After the routines and before the late hooks; also without drawing.</summary>
    Animation,
    Particles,
    /// <summary>The first of the phases that only run when the frame is drawn.</summary>
    Cameras,
    Displays,
    Widgets,
    Gui,
}

/// <summary>A service of the engine layer that has its turn in every frame.</summary>
public interface IFrameModule
{
    ModulePhase Phase { get; }

    void Run(float delta);
}
