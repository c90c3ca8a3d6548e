namespace Game;

/// <summary>Throws up.</summary>
public sealed class BounceEffect : BaseEffect
{
    public BounceEffect() => Type = EffectType.BounceEffect;

    public new BounceEffectMeta MetaEffect => (BounceEffectMeta)base.MetaEffect;
}
