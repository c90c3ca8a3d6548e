namespace Game;

/// <summary>Throws through the air.</summary>
public sealed class CurveEffect : BaseEffect
{
    public CurveEffect() => Type = EffectType.CurveEffect;

    public new CurveEffectMeta MetaEffect => (CurveEffectMeta)base.MetaEffect;
}
