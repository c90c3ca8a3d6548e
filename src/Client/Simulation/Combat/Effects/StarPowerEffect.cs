namespace Game;

/// <summary>Gives star power to the targets, or takes it away. A role with enough star power can deliver a star to its base.</summary>
public sealed class StarPowerEffect : BaseEffect
{
    public StarPowerEffect() => Type = EffectType.StarPowerEffect;

    public new StarPowerEffectMeta MetaEffect => (StarPowerEffectMeta)base.MetaEffect;

    public override void DoEffect(Role role)
    {
        base.DoEffect(role);
        role.model.AddStarPower(caculateDamageValue(role));
    }

    private int caculateDamageValue(Role role) => caculateDelta(role);

    private int caculateDelta(Role role)
    {
        int value = caculateDeltaByValue(), percent = caculateDeltaByPercent(role);
        return percent == 0 && !MetaEffect.max ? value : Choose(value, percent, MetaEffect.max);
    }

    private int caculateDeltaByValue() => ConfigMetaUtil.StarPowerEffect_StarPower(MetaEffect, Context);

    private int caculateDeltaByPercent(Role role) => MetaEffect.percent * MetaEffect.percent_type switch
    {
        StarPowerPercentType.Max => RoleModel.s_StarTransValue,
        StarPowerPercentType.Cur => role.model.StarPower,
        _ => 0,
    } / Fix.IR;
}
