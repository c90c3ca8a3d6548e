using System.Collections.Generic;

namespace Zorva.Engine;

/// <summary>Plays on every animator that runs.</summary>
internal sealed class AnimationModule : IFrameModule
{
    // Clips show and hide objects, and with them other animators.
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
