using System.Collections.Generic;
using System.Linq;

namespace Game;

// Skills that do what their rows say, which is rarely what was meant.
public sealed partial class ConfigCheck
{
    private void WarnOfSkill(GameConfig config, SkillBaseMeta skill)
    {
        foreach (string name in skill.events)
            Warn(skill.type == SkillType.Passive && name == "RoleStartDead", skill, $"events: what a dead role does ends before its first effect, so {name} starts nothing; RoleEndDead works");

        foreach (ActionMeta action in skill.actions)
        {
            Warn(action.lockingRange > 0 && action.canMove && !action.canRotate, action, "lockingRange: with canMove and without canRotate the caster can't turn to the target");
            foreach (ShiftBulletMeta bullet in action.projectile.bullets.OfType<ShiftBulletMeta>()) WarnOfSpeed(config, bullet);
            foreach (EffectMeta effect in WithInner(action.effects)) WarnOfEffect(effect);
        }
    }

    private void WarnOfSpeed(GameConfig config, ShiftBulletMeta bullet)
    {
        List<RoleMeta> roles = [.. config.roleMetas.All(), .. config.summonMetas.All()];
        if (roles.Count == 0 || bullet.phases.nodeSpeed != null) return;
        Fix smallest = new(roles.Min(role => role.radius.Raw));
        Warn(FixMath.Abs(bullet.phases.speed) > 2 * (bullet.radius + smallest), bullet, "speed: the bullet can fly over a role between two frames; make it slower or its radius larger");
    }

    private void WarnOfEffect(EffectMeta effect)
    {
        Warn(effect.filters.Count == 0 && IsMeantForEnemies(effect), effect, "filters: without any it hits the caster and friends, too");
        bool partAlone = effect is AmountEffectMeta { max: false, value: 0, nodeValue: null, percent: not 0 }
            or StarPowerEffectMeta { max: false, value: 0, nodeValue: null, percent: not 0 };
        Warn(partAlone, effect, "max: false takes the smaller of value and percent, and value is 0");
        if (effect is SummonEffectMeta summon)
        {
            Warn(summon.ai_rule != AIRuleType.Still, effect, "ai_rule: only scripts read it; the creature is moved by its own passives");
            Warn(summon.tag != "", effect, "tag: only scripts read it; filters know creatures by the tag \"summon\"");
        }

        if (effect is not AddStateEffectMeta states) return;
        foreach (EffectStateMeta state in states.states)
        {
            Warn(state.CanStack && state.nodeDuration != null && state.duration <= 0, state, "duration: is needed beside exp_duration, or the state ends when it is laid once more");
            Warn(!state.CanStack && state.stack > 1, state, $"stack: a role carries {state.type} only once");
        }
    }

    private static bool IsMeantForEnemies(EffectMeta effect) =>
        Hurts(effect) || effect is ShiftEffectMeta or CurveEffectMeta
        || (effect is AddStateEffectMeta states && states.states.Exists(state => state.type is EffectStateType.EffectStunState or EffectStateType.EffectSleepState));
}
