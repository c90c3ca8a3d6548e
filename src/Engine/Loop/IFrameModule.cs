namespace Zorva.Engine;

/// <summary>The phases of a frame in which modules run, in this order.</summary>
public enum ModulePhase
{
    /// <summary>
    /// Animation and Particles run after the coroutines and before the LateUpdate hooks, even in frames that aren't rendered.
    /// </summary>
    Animation,
    Particles,
    /// <summary>Cameras and all later phases are skipped in frames that aren't rendered.</summary>
    Cameras,
    Displays,
    Widgets,
    Gui,
}

/// <summary>A part of the engine that runs once per frame, in a certain phase.</summary>
public interface IFrameModule
{
    ModulePhase Phase { get; }

    void Run(float delta);
}
