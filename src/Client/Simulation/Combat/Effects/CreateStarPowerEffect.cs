namespace Game;

/// <summary>Lets stars fall around the targets.</summary>
public sealed class CreateStarPowerEffect : BaseEffect
{
    public CreateStarPowerEffect() => Type = EffectType.CreateStarPowerEffect;

    public new CreateStarPowerEffectMeta MetaEffect => (CreateStarPowerEffectMeta)base.MetaEffect;
}
