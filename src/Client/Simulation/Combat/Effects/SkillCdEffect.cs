namespace Game;

/// <summary>Only plays its animation.</summary>
public sealed class SkillCdEffect : BaseEffect
{
    public SkillCdEffect() => Type = EffectType.SkillCdEffect;

    public new SkillCdEffectMeta MetaEffect => (SkillCdEffectMeta)base.MetaEffect;
}
