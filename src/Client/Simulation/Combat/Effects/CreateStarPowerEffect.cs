/*
 * For each target, calculates an amount from the configuration and the shared Context, and lets
 * the target drop it within the configured radius.
 */
namespace Game;

/// <summary>Drops new stars around the targets, without taking any stars from them.</summary>
public sealed class CreateStarPowerEffect : BaseEffect
{
    public CreateStarPowerEffect() => Type = EffectType.CreateStarPowerEffect;

    public new CreateStarPowerEffectMeta MetaEffect => (CreateStarPowerEffectMeta)base.MetaEffect;

    public override void DoEffect(Role role)
    {
        base.DoEffect(role);
        int spDrop = ConfigMetaUtil.CreateStarPowerEffect_StarPower(MetaEffect, Context);
        // Outside star mode nothing is dropped, but base.DoEffect has already run for the target.
        if (GameLogic.s_match.GetStarMode(true) is { } mode) role.model.DropStar(mode.meta, spDrop, 0, MetaEffect.radius);
        else SkillLog.Error("CreateStarPowerEffect.DoEffect: This Effect can only apply in StarMode !");
    }
}
