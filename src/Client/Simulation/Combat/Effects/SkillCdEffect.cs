namespace Game;

/// <summary>Despite its name, this effect doesn't change any cooldown. It only plays its animation on the targets.</summary>
public sealed class SkillCdEffect : BaseEffect
{
    public SkillCdEffect() => Type = EffectType.SkillCdEffect;

    public new SkillCdEffectMeta MetaEffect => (SkillCdEffectMeta)base.MetaEffect;
}
