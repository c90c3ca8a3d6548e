/*
 * Shakes the camera when DoEffect finds that the roles involved call for it, using the strength,
 * duration and fade from MetaEffect.
 */
#pragma warning disable RS0030 // Visual only.
using System.Numerics;

namespace Game;

/// <summary>Shakes the camera of a player who is hit. Some skills also shake the attacker's camera.</summary>
public sealed class VibrationEffect : BaseEffect
{
    public VibrationEffect() => Type = EffectType.VibrationEffect;

    public new VibrationEffectMeta MetaEffect => (VibrationEffectMeta)base.MetaEffect;

    public override void DoEffect(Role role)
    {
        base.DoEffect(role);
        // onlySelf widens the condition: a player hitting a non-player role shakes only if it is
        // set.
        if (role.IsPlayer() || (TriggerRole.IsPlayer() && MetaEffect.onlySelf)) shake();
    }

    private void shake()
    {
        if (GameMain.s_gameLogic.JumpsAhead) return;
        // Converts logic frames to seconds; the cast precedes the division to keep fractions.
        GameMain.s_cameraController.Try(MetaEffect, static (camera, shake) => camera.CameraShakeBegin(
            new(shake.vx, shake.vy, shake.vz), Vector3.Zero, shake.shock, (float)shake.duration / GameConst.logicFramesPerSecond,
            shake.fade ? CameraShake.ShakeType.EaseOut : CameraShake.ShakeType.Constant, CameraShake.NoiseType.Sin));
    }
}
