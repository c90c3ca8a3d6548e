namespace Game;

/// <summary>Breaks obstacles and flattens grass.</summary>
public sealed class DestroyColliderEffect : BaseEffect
{
    public DestroyColliderEffect() => Type = EffectType.DestroyColliderEffect;

    public new DestroyColliderEffectMeta MetaEffect => (DestroyColliderEffectMeta)base.MetaEffect;
}
