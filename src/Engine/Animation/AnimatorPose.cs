using System;
using System.Collections.Generic;
using System.Numerics;

namespace Zorva.Engine;

/// <summary>The nodes that an animator moves: how they rest, how they showed before a fade, and how they show now.</summary>
internal sealed class AnimatorPose
{
    public AnimatorPose(SceneObject owner, AnimatorController controller) { }

    /// <summary>Keeps what shows now, to fade from there.</summary>
    public void Keep() { }

    public void Show(Animator animator, float share) { }
}
