namespace Game;

/// <summary>Gives the caster charge for each target.</summary>
public sealed class ChargeEffect : BaseEffect
{
    public ChargeEffect() => Type = EffectType.ChargeEffect;

    public new ChargeEffectMeta MetaEffect => (ChargeEffectMeta)base.MetaEffect;
}
