namespace Zorva.Engine;

/// <summary>The phases of a frame in which modules run, in this order.</summary>
public enum ModulePhase
{
    /// <summary>After the coroutines and before the LateUpdate hooks. Also runs in frames that aren't rendered.</summary>
    Animation,
    Particles,
    /// <summary>From this phase on, modules only run in frames that are rendered.</summary>
    Cameras,
    Displays,
    Widgets,
    Gui,
}

/// <summary>An engine service that is called in every frame.</summary>
public interface IFrameModule
{
    ModulePhase Phase { get; }

    void Run(float delta);
}
