namespace Game;

/// <summary>Gives or takes star power.</summary>
public sealed class StarPowerEffect : BaseEffect
{
    public StarPowerEffect() => Type = EffectType.StarPowerEffect;

    public new StarPowerEffectMeta MetaEffect => (StarPowerEffectMeta)base.MetaEffect;
}
