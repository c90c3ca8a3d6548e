/*
 * Calculates the change from the configuration and the Context that earlier effects may have
 * written to, separately for each target.
 */
namespace Game;

/// <summary>Changes the energy of the targets.</summary>
public sealed class EnergyEffect : BaseEffect
{
    public EnergyEffect() => Type = EffectType.EnergyEffect;

    public new EnergyEffectMeta MetaEffect => (EnergyEffectMeta)base.MetaEffect;

    public override void DoEffect(Role role)
    {
        base.DoEffect(role);
        role.model.AddEnergy(ConfigMetaUtil.EnergyEffect_Value(MetaEffect, Context));
    }
}
