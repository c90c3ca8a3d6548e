namespace Game;

/// <summary>Gives the caster charge points, once for each target.</summary>
public sealed class ChargeEffect : BaseEffect
{
    public ChargeEffect() => Type = EffectType.ChargeEffect;

    public new ChargeEffectMeta MetaEffect => (ChargeEffectMeta)base.MetaEffect;

    public override void DoEffect(Role role)
    {
        base.DoEffect(role);
        TriggerRole.model.AddCharge(caculateDelta(), false);
    }

    // The tables can contain both a fixed amount and a percentage. If max is true, uses whichever changes the charge more, otherwise the
    // other. A missing percentage counts as 0.
    private int caculateDelta() => Choose(caculateDeltaByValue(), caculateDeltaByPercent(), MetaEffect.max);

    private int caculateDeltaByValue() => ConfigMetaUtil.ChargeEffect_Value(MetaEffect, Context);

    private int caculateDeltaByPercent() => MetaEffect.percent * MetaEffect.percentType switch
    {
        PercentType.Max => TriggerRole.model.MaxCharge,
        PercentType.Cur => TriggerRole.model.Charge,
        _ => 0,
    } / Fix.IR;
}
