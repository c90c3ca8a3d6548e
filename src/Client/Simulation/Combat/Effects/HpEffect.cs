namespace Game;

/// <summary>Hurts or heals.</summary>
public sealed class HpEffect : BaseEffect
{
    public HpEffect() => Type = EffectType.HpEffect;

    public new HpEffectMeta MetaEffect => (HpEffectMeta)base.MetaEffect;
}
