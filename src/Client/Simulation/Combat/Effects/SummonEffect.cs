namespace Game;

/// <summary>Calls a creature.</summary>
public sealed class SummonEffect : BaseEffect
{
    public SummonEffect() => Type = EffectType.SummonEffect;

    public new SummonEffectMeta MetaEffect => (SummonEffectMeta)base.MetaEffect;
}
