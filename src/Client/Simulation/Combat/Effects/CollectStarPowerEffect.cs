using System.Collections.Generic;

namespace Game;

/// <summary>Lets the caster collect the stars around an explosion or around itself.</summary>
public sealed class CollectStarPowerEffect : BaseEffect
{
    private readonly List<Star> templistCollisionStars = [];

    public CollectStarPowerEffect() => Type = EffectType.CollectStarPowerEffect;

    public new CollectStarPowerEffectMeta MetaEffect => (CollectStarPowerEffectMeta)base.MetaEffect;

    /// <summary>Executes the effect once for the caster, regardless of the number of targets.</summary>
    public override void DoEffect(int exeFrame) => DoEffect(TriggerRole);

    public override void DoEffect(Role role)
    {
        base.DoEffect(role);
        skillCollect(role, MetaEffect.same_level);
    }

    private void skillCollect(Role role, bool same_level)
    {
        if (GameLogic.s_match.GetStarMode(true) is not { } mode)
        {
            SkillLog.Error("CollectStarPowerEffect.skillCollect: This Effect can only apply in StarMode !");
            return;
        }
        Fix radius = Radius();
        GameLogic.s_stars.GetStarAround(BombCoord, radius, templistCollisionStars);
        for (int i = 0; i < templistCollisionStars.Count; i++)
        {
            if (same_level && !role.model.EnableStarSkill) mode.CheckOneSkillStarCollision(role, templistCollisionStars[i], radius, BombCoord);
        }
    }

    // MetaBullet is null if the effect belongs to an aura that was created by a ranged skill.
    private Fix Radius() => MetaProjectile.type == ActionProjectileType.Range
        ? MetaBullet?.splashRadius ?? 0
        : MetaProjectile.ranges.Count > 0 ? MetaProjectile.ranges[0].range : 0;
}
