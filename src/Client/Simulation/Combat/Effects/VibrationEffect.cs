namespace Game;

/// <summary>Shakes the camera of this player.</summary>
public sealed class VibrationEffect : BaseEffect
{
    public VibrationEffect() => Type = EffectType.VibrationEffect;

    public new VibrationEffectMeta MetaEffect => (VibrationEffectMeta)base.MetaEffect;
}
