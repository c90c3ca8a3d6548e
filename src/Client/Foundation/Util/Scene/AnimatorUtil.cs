using System;
using System.Linq;
using Zorva.Engine;

namespace Game;

/// <summary>Plays, pauses and seeks animations. All methods do nothing if the animator is null.</summary>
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

    /// <param name="time">Where to start in the layer's animation: 0 is its start, 1 is its end.</param>
    public static void PlayAnimation(Animator? anim, int layer, float time)
    {
        EnableAnimation(anim, true);
        if (anim.Exists()) anim.Replay(layer, time);
    }

    /// <summary>Seeks to a position in the layer's current clip.</summary>
    /// <param name="time">Seconds from the start of the clip.</param>
    /// <param name="timeNoise">An offset in seconds, added to <paramref name="time"/>.</param>
    public static void SetAnimationTime(Animator? anim, int layer, float time, float timeNoise)
    {
        if (Share(anim, layer, time + timeNoise) is { } share) anim!.Replay(layer, share);
    }

    /// <summary>
    /// Like <see cref="SetAnimationTime"/>, but sets the layer's weight to 0 if the time is at or after the end of the clip.
    /// </summary>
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

    /// <summary>Replaces the first clip of the animator's controller.</summary>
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
