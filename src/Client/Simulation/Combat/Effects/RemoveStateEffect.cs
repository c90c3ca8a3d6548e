namespace Game;

/// <summary>Frees the targets from states.</summary>
public sealed class RemoveStateEffect : BaseEffect
{
    public RemoveStateEffect() => Type = EffectType.RemoveStateEffect;

    public new RemoveStateEffectMeta MetaEffect => (RemoveStateEffectMeta)base.MetaEffect;
}
