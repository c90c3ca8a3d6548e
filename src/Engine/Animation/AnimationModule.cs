using System.Collections.Generic;

namespace Zorva.Engine;

/// <summary>Advances all running animators in each frame.</summary>
internal sealed class AnimationModule : IFrameModule
{
    // A copy, because animations may activate and deactivate objects with other animators.
    private readonly List<Animator> _running = [];

    public ModulePhase Phase => ModulePhase.Animation;

    public void Run(float delta)
    {
        _running.Clear();
        _running.AddRange(World.Current.Animators);
        foreach (Animator animator in _running)
        {
            if (animator.IsRunning) animator.Advance(delta);
        }
    }
}
