namespace Game;

/// <summary>Puts somewhere else at once.</summary>
public sealed class TeleportEffect : BaseEffect
{
    public TeleportEffect() => Type = EffectType.TeleportEffect;

    public new TeleportEffectMeta MetaEffect => (TeleportEffectMeta)base.MetaEffect;
}
