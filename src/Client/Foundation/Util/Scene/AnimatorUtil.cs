using System;
using System.Linq;
using Zorva.Engine;

namespace Game;

/// <summary>Plays, pauses and seeks animations. Does nothing if the animator is null.</summary>
public static class AnimatorUtil
{
    public static void EnableAnimation(Animator? anim, bool enable)
    {
        if (!anim.Exists()) return;
        anim.Enabled = enable;
        anim.Speed = 1;
    }

    public static void StopAnimation(Animator? anim) => EnableAnimation(anim, false);

    public static void PauseAnimation(Animator? anim)
    {
        if (anim.Exists()) anim.Speed = 0;
    }

    /// <param name="time">Normalized time: 0 at the start of the layer's state, 1 at its end.</param>
    public static void PlayAnimation(Animator? anim, int layer, float time)
    {
        EnableAnimation(anim, true);
        if (anim.Exists()) anim.Replay(layer, time);
    }

    /// <param name="time">Seconds from the start of the clip.</param>
    public static void SetAnimationTime(Animator? anim, int layer, float time, float timeNoise)
    {
        if (Share(anim, layer, time + timeNoise) is { } share) anim!.Replay(layer, share);
    }

    /// <summary>Like <see cref="SetAnimationTime"/>, but hides the layer once the clip has ended.</summary>
    public static void SetAnimationTimeOrPause(Animator? anim, int layer, float time, float timeNoise)
    {
        if (Share(anim, layer, time + timeNoise) is not { } share) return;
        if (share >= 1) anim!.SetWeight(layer, 0);
        else anim!.Replay(layer, share);
    }

    private static float? Share(Animator? anim, int layer, float seconds) =>
        anim.Exists() && anim.State(layer) is { } state ? Math.Clamp(seconds / state.Clip.Length, 0, 1) : null;

    public static void SetAnimationLoop(Animator? anim, int layer, bool bLoop)
    {
        if (anim.Exists() && anim.State(layer) is { } state) state.Clip.Wrap = bLoop ? WrapMode.Loop : WrapMode.Default;
    }

    public static void ChangeAnimatorStage(Animator? anim, string name, bool enable)
    {
        if (anim.Exists()) anim.SetBool(name, enable);
    }

    public static void ChangeAnimatorController(Animator? anim, AnimatorController? c)
    {
        if (anim.Exists() && c.Exists()) anim.Controller = c;
    }

    public static void ChangeRuntimeAnimatorController(Animator? animator, Animator? animatorSrc)
    {
        if (animatorSrc.Exists()) ChangeAnimatorController(animator, animatorSrc.Controller);
    }

    /// <summary>Replaces the controller's first clip.</summary>
    public static void ChangeAnimatorAnimationClip(Animator? anim, AnimationClip? newClip)
    {
        if (anim.Exists()) ChangeAnimatorAnimationClipByName(anim, anim.Controller?.Clips.FirstOrDefault()?.Name, newClip);
    }

    public static void ChangeAnimatorAnimationClipByName(Animator? anim, string? animName, AnimationClip? newClip)
    {
        if (anim.Exists() && anim.Controller.Exists() && animName != null && newClip.Exists())
            anim.Controller = anim.Controller.Replace(animName, newClip);
    }
}
