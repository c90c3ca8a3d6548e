using System.Collections.Generic;

namespace Zorva.Engine;

/// <summary>Advances all running animators in each frame.</summary>
internal sealed class AnimationModule : IFrameModule
{
    // A copy of World.Animators, because that list may change during the loop: animations can activate objects that have animators.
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
