namespace Game;

/// <summary>Collects the stars around.</summary>
public sealed class CollectStarPowerEffect : BaseEffect
{
    public CollectStarPowerEffect() => Type = EffectType.CollectStarPowerEffect;

    public new CollectStarPowerEffectMeta MetaEffect => (CollectStarPowerEffectMeta)base.MetaEffect;
}
