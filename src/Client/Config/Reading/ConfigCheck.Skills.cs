/*
 * Reports skills that would never start, hit nothing, or hang the battle. CheckSkills gathers the
 * skills of four tables, collects their tags, and then checks the skills one by one: CheckSkill
 * goes down from the skill to its actions, jumps, bullets and effects. CheckEffects and CheckState
 * call each other, because an aura is a state that has effects of its own. Last, CheckCircles
 * follows the jumps between actions to find endless loops, and relies on Causes, Hurts and Hits to
 * decide which events are certain to occur.
 */
using System.Collections.Generic;
using System.Linq;

namespace Game;

// Checks for skills that can't work as configured.
public sealed partial class ConfigCheck
{
    /// <summary>
    /// States that restrict or protect a role, such as a stun. They must be configured to end when the role dies, because respawning
    /// already undoes their changes. If such a state ended later, its changes would be undone twice.
    /// </summary>
    private static readonly HashSet<EffectStateType> s_controls =
    [
        EffectStateType.EffectSleepState, EffectStateType.EffectStunState, EffectStateType.EffectMoveLockState,
        EffectStateType.EffectTiredState, EffectStateType.EffectFearState, EffectStateType.EffectChaosState,
        EffectStateType.EffectFascinatedState, EffectStateType.EffectOppositeMoveState, EffectStateType.EffectInvincibleState,
        EffectStateType.EffectNoInterruptState, EffectStateType.EffectSquashState,
    ];

    private void CheckSkills(GameConfig config)
    {
        List<SkillBaseMeta> skills = SkillsOf(config);
        // Must come before the loop that calls CheckSkill, and cover all skills at once, because a
        // skill can test for a tag that only a later skill gives.
        FindTags(skills);
        foreach (SkillMeta skill in skills.OfType<SkillMeta>()) CheckButton(config, skill);
        foreach (SkillBaseMeta skill in skills)
        {
            CheckSkill(config, skill);
            WarnOfSkill(skill);
            WarnOfLengths(skill);
        }
        WarnOfOwners(config);
    }

    private static List<SkillBaseMeta> SkillsOf(GameConfig config) =>
        [.. config.skillMetas.All(), .. config.skillToolMetas.All(), .. config.skillPassiveMetas.All(), .. config.skillGlobalMetas.All()];

    private void CheckButton(GameConfig config, SkillMeta skill)
    {
        Expect(skill.type != SkillType.Passive, skill, "type: is required for a skill with a button, such as Game.SkillType.Skill");
        Expect(skill.cd >= 5, skill, "cd: must be at least 5 logic frames (a third of a second) for a skill with a button");
        if (skill.op == null) return;
        ExpectIds(config.skillOpTexMetas, skill.op.listOpTex.Select(texture => texture.texID), skill.op, "tex");
        // With a bg_num of 2, at least three entries are needed: one for the button and two for
        // the rings.
        Expect(skill.op.listOpTex.Count > skill.op.bg_num, skill.op, "tex: needs one entry, and another one for each ring in bg_num");
        CheckFavorite(skill.op.favorite, skill.op);
    }

    private void CheckSkill(GameConfig config, SkillBaseMeta skill)
    {
        Expect(skill.events.Count > 0, skill, "events: needs at least one event, or the skill never starts");
        Expect(skill.actions.Exists(action => action.id == 1), skill, "actions: needs an action with the id 1, which is the first to run");
        ExpectOwnIds(skill.actions);
        CheckConditions(config, skill.conditions);
        foreach (ActionMeta action in skill.actions)
        {
            foreach (ActionJumpMeta jump in action.nextActions)
            {
                // The id 0 passes without a matching action. Other ids must belong to an action of
                // the same skill, because jumps don't lead to other skills.
                Expect(jump.nextActionId == 0 || skill.actions.Exists(next => next.id == jump.nextActionId), jump, $"nextActionId: the skill has no action with the id {jump.nextActionId}");
                CheckConditions(config, jump.nextConditions);
            }
            // The type and the bullets must agree. At most one of the next two checks can fail,
            // depending on which of the two is missing.
            bool ranged = action.type == ActionProjectileType.Range;
            Expect(ranged || action.projectile.bullets.Count == 0, action, "type: must be Range for an action with bullets, or it fires none");
            Expect(!ranged || action.projectile.bullets.Count > 0, action, "projectile: an action of type Range needs bullets");
            CheckFavorite(action.favorite, action);
            ExpectOwnIds(action.projectile.bullets);
            foreach (BulletMeta bullet in action.projectile.bullets) CheckBullet(config, bullet);
            // In a ranged action, the bullets trigger the effects, so a frame isn't required
            // there.
            CheckEffects(config, action.effects, hasFrames: !ranged);
        }
        CheckCircles(skill, EventMessageType.Skill_AJP_DamageHP);
        CheckCircles(skill, EventMessageType.Skill_AJP_ActionInterrupted);
    }

    private void CheckFavorite(ActionFavoriteType favorite, object record) =>
        Expect(favorite < ActionFavoriteType.HpLowestFriend, record, $"favorite: {favorite} isn't supported and never selects a target");

    private void CheckBullet(GameConfig config, BulletMeta bullet)
    {
        ExpectIds(config.bulletViewMetas, [bullet.bulletId], bullet, "bulletId");
        Expect(bullet.frame > 0, bullet, "frame: must be at least 1, or nothing is fired");
        // A formula in nodeCount replaces the fixed count and gets its value later, so a count of
        // 0 is accepted if there is one.
        Expect(bullet.count > 0 || bullet.nodeCount != null, bullet, "count: must be at least 1, or nothing is fired");
        Expect(bullet.count <= 360, bullet, "count: must be at most 360 (one per degree), or the battle freezes");
        Expect(bullet.splashRadius != Fix.None || bullet.nodeSplashRadius != null, bullet, "splashRadius: is required: without it, the bullet hits every role on the map");
        if (bullet is ShiftBulletMeta straight) Expect(Moves(straight.phases), bullet, "t1: t0, t1 and t2 are all 0, so the bullet never moves");
    }

    /// <summary>
    /// One phase that lasts is enough: t0 = 0, t1 = 10 and t2 = 0 add up to 10. If there is a
    /// formula for any phase, the result is true, because its value isn't known here.
    /// </summary>
    private static bool Moves(SpeedPhases phases) =>
        phases.t0 + phases.t1 + phases.t2 > 0 || (phases.nodeT0 ?? phases.nodeT1 ?? phases.nodeT2) != null;

    /// <param name="hasFrames">
    /// True if each effect occurs in the logic frame that its frame value specifies. False if a bullet or an aura triggers the effects.
    /// </param>
    private void CheckEffects(GameConfig config, List<EffectMeta> effects, bool hasFrames)
    {
        ExpectOwnIds(effects);
        foreach (EffectMeta effect in effects)
        {
            Expect(!hasFrames || effect.frame > 0, effect, "frame: must be at least 1, or the effect never happens");
            Expect(effect.type is not (EffectType.AddContinuousAreaEffect or EffectType.SkillCdEffect), effect, $"type: {effect.type} isn't supported and does nothing");
            CheckFilters(effect.filters);
            if (effect is ShiftEffectMeta push) Expect(Moves(push.phases), effect, "t1: t0, t1 and t2 are all 0, so the target doesn't move");
            if (effect is SummonEffectMeta summon) ExpectIds(config.summonMetas, [summon.summon_id], summon, "summon_id");
            if (effect is not AddStateEffectMeta states) continue;
            foreach (EffectStateMeta state in states.states) CheckState(config, state);
        }
    }

    private void CheckState(GameConfig config, EffectStateMeta state)
    {
        // A control state with -1 gets only this message, even if it has a formula. For other
        // states, -1 falls through to the general rule and is reported unless there is a formula.
        if (state.duration == -1 && s_controls.Contains(state.type)) Expect(false, state, $"duration: can't be -1 for {state.type}, which must end when the role dies: use 1000000");
        else Expect(state.duration > 0 || state.nodeDuration != null, state, "duration: must be above 0: use 1000000 for a permanent state");
        if (state is EffectAttributeStateMeta attribute) ExpectNames([attribute.attr], RoleAttribute.Names, state, "attr: unknown attribute");
        if (state is not EffectAuraStateMeta aura) return;
        Expect(aura.radius != Fix.None, aura, "radius: is required: without it, the aura reaches nobody");
        // This call checks auras within auras as well, to any depth. The aura triggers its
        // effects, so their frames don't matter.
        CheckEffects(config, aura.effects, hasFrames: false);
    }

    /// <summary>
    /// Finds infinite loops of actions. In such a loop, each action causes an event in its first logic frame, and this event immediately
    /// starts the next action.
    /// </summary>
    private void CheckCircles(SkillBaseMeta skill, EventMessageType type)
    {
        // Returns the action that is certain to start in the same logic frame, or null if the
        // chain ends here.
        ActionMeta? Next(ActionMeta action)
        {
            // Only effects in frame 1 count. Anything later lets at least one logic frame pass, so
            // the loop wouldn't be endless within a single frame.
            if (!action.effects.Exists(effect => effect.frame == 1 && Causes(effect, action, type))) return null;
            // Only follow jumps without conditions, because a loop with a condition may end.
            ActionJumpMeta? jump = action.nextActions.Find(jump => jump.eventID == (int)type && jump.nextConditions.Count == 0);
            return jump == null ? null : skill.actions.Find(next => next.id == jump.nextActionId);
        }

        foreach (ActionMeta start in skill.actions)
        {
            ActionMeta? action = Next(start);
            // The limit on steps ends the walk if it enters a loop that doesn't contain the start.
            // Take three actions with the jumps 1 to 2, 2 to 3 and 3 to 2: from 1, the walk stops
            // at 2 and reports nothing, but the walks from 2 and 3 return to their start, so these
            // two are reported.
            for (int steps = 1; action != null && action != start && steps < skill.actions.Count; steps++) action = Next(action);
            Expect(action != start, start, $"next: {type} leads back to this action in the same logic frame, which is an infinite loop");
        }
    }

    /// <summary>
    /// Damage must hit an enemy to count, whereas an interruption must hit the caster itself,
    /// because it's the caster's own action that has to be interrupted.
    /// </summary>
    private static bool Causes(EffectMeta effect, ActionMeta action, EventMessageType type) => type == EventMessageType.Skill_AJP_DamageHP
        ? Hurts(effect) && Hits("enemy", effect, action)
        : effect is InterruptEffectMeta && Hits("self", effect, action);

    /// <summary>
    /// Only certain damage counts. A value of -5 with a percent of 0 gives -5 and hurts. A value of
    /// -5 with a percent of 10 doesn't count, because it may heal, and neither does a formula,
    /// whose result is unknown here.
    /// </summary>
    private static bool Hurts(EffectMeta effect) => effect is HpEffectMeta { nodeValue: null, value: <= 0, percent: <= 0 } hp && hp.value + hp.percent < 0;

    /// <summary>
    /// Returns whether an effect is certain to hit all roles in range that have this tag. Always false for ranged actions, because their
    /// bullets can miss.
    /// </summary>
    private static bool Hits(string tag, EffectMeta effect, ActionMeta action)
    {
        if (action.type == ActionProjectileType.Range) return false;
        // Starts as true if there is a fan, and is then updated in the order of the filters. A
        // TargetFilter can only turn it to true, other filters only to false. Without a fan, a
        // TargetFilter for "self" gives true for the tag "self", and a following TagFilter with an
        // invalid tag makes it false again, since the hit is no longer certain.
        bool hit = action.projectile.ranges.Exists(range => range.type == RangeType.Fan);
        foreach (FilterMeta filter in effect.filters)
        {
            if (filter.type == FilterType.TargetFilter) hit |= filter.valid.Contains(tag);
            else hit &= filter.type == FilterType.TagFilter && (filter.valid.Count == 0 || filter.valid.Contains(tag)) && filter.invalid.Count == 0;
        }
        return hit;
    }
}
