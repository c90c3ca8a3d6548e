namespace Game;

/// <summary>Pushes along the ground.</summary>
public sealed class ShiftEffect : BaseEffect
{
    public ShiftEffect() => Type = EffectType.ShiftEffect;

    public new ShiftEffectMeta MetaEffect => (ShiftEffectMeta)base.MetaEffect;
}
