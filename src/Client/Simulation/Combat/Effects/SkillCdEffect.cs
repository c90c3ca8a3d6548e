namespace Game;

/// <summary>Only plays its animation; it doesn't change any cooldown.</summary>
public sealed class SkillCdEffect : BaseEffect
{
    public SkillCdEffect() => Type = EffectType.SkillCdEffect;

    public new SkillCdEffectMeta MetaEffect => (SkillCdEffectMeta)base.MetaEffect;
}
