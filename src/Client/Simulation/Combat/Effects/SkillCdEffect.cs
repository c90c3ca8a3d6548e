namespace Game;

/// <summary>Only plays an animation on the targets, as all effects can. Despite its name, it doesn't change any cooldown.</summary>
public sealed class SkillCdEffect : BaseEffect
{
    public SkillCdEffect() => Type = EffectType.SkillCdEffect;

    public new SkillCdEffectMeta MetaEffect => (SkillCdEffectMeta)base.MetaEffect;
}
