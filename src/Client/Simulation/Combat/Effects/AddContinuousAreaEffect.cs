namespace Game;

/// <summary>Does nothing. Tables may name it.</summary>
public sealed class AddContinuousAreaEffect : BaseEffect
{
    public AddContinuousAreaEffect() => Type = EffectType.AddContinuousAreaEffect;

    public new AddContinuousAreaEffectMeta MetaEffect => (AddContinuousAreaEffectMeta)base.MetaEffect;
}
