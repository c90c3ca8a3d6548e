namespace Game;

/// <summary>Lays states on the targets.</summary>
public sealed class AddStateEffect : BaseEffect
{
    public AddStateEffect() => Type = EffectType.AddStateEffect;

    public new AddStateEffectMeta MetaEffect => (AddStateEffectMeta)base.MetaEffect;
}
