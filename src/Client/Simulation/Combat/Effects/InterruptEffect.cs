namespace Game;

/// <summary>Stops the skills of the targets.</summary>
public sealed class InterruptEffect : BaseEffect
{
    public InterruptEffect() => Type = EffectType.InterruptEffect;

    public new InterruptEffectMeta MetaEffect => (InterruptEffectMeta)base.MetaEffect;
}
