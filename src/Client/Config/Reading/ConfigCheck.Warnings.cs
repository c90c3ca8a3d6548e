using System.Collections.Generic;
using System.Linq;

namespace Game;

// Warns about settings that are valid but probably not what the modder intended.
public sealed partial class ConfigCheck
{
    /// <summary>Names of roles in conditions and filters that only exist if one of these events has triggered the skill.</summary>
    private static readonly Dictionary<string, EventMessageType[]> s_known = new()
    {
        ["attack_target"] = [EventMessageType.RoleAttackHP, EventMessageType.RoleKillComplete],
        ["attack_source"] = [EventMessageType.RoleDamageHP, EventMessageType.RoleEndDead],
        [IdCondition.Food] = [EventMessageType.RoleFoodCollect],
    };

    private static readonly HashSet<string> s_idleAttributes =
    [
        nameof(RoleModel.AttrHpRecoveryCycleBonus), nameof(RoleModel.AttrEnergyRecoveryCycleBonus), nameof(RoleModel.AttrChargeRecoveryCycleBonus),
        nameof(RoleModel.AttrGrassVisionBonus), nameof(RoleModel.AttrExpBonus), nameof(RoleModel.AttrReviveTimeBonus), nameof(RoleModel.AttrStarPowerCollectBonus),
        nameof(RoleModel.AttrSkill1DamageBonus), nameof(RoleModel.AttrSkill2DamageBonus), nameof(RoleModel.AttrSkill3DamageBonus),
        nameof(RoleModel.AttrSkill1CDBonus), nameof(RoleModel.AttrSkill2CDBonus), nameof(RoleModel.AttrSkill3CDBonus),
    ];

    private void WarnOfSkill(GameConfig config, SkillBaseMeta skill)
    {
        foreach (string name in skill.events)
            Warn(skill.type == SkillType.Passive && name == "RoleStartDead", skill, $"events: what a dead role does ends before its first effect, so {name} starts nothing; RoleEndDead works");

        foreach (ActionMeta action in skill.actions)
        {
            Warn(action.lockingRange > 0 && action.canMove && !action.canRotate, action, "lockingRange: with canMove and without canRotate the caster can't turn to the target");
            // Unknown events have ID 0 and were already reported when the row was loaded.
            foreach (ActionJumpMeta jump in action.nextActions)
                Warn(jump.eventID > 0 && !EventMessage.s_aSkillJumpEventIDs.Contains(jump.eventID), jump, $"nextEvent: only those that begin with Skill_AJP_ lead on, so {jump.nextEvent} never does");
            foreach (RangeMeta range in action.projectile.ranges)
            {
                Warn(range.type == RangeType.Fan && (range.dir == 0 || (range.range <= 0 && range.nodeRange == null)), range, "range: a Fan reaches nobody without \"range\" and \"dir\"");
                Warn(range.type == RangeType.Rect && (range.width <= 0 || range.height <= 0), range, "width: a Rect reaches nobody without \"width\" and \"height\"");
            }
            foreach (ShiftBulletMeta bullet in action.projectile.bullets.OfType<ShiftBulletMeta>()) WarnOfBullet(config, bullet);
            WarnOfReach(action.effects, action, action.type == ActionProjectileType.Range || action.projectile.ranges.Count > 0);
            foreach (EffectMeta effect in WithInner(action.effects)) WarnOfEffect(effect);
        }
        WarnOfUnknownRoles(skill);
    }

    /// <summary>Checks for effects that reach nobody, or too many. Filters narrow down the roles in range; only <see cref="TargetFilter"/> adds others.</summary>
    private void WarnOfReach(List<EffectMeta> effects, ActionMeta action, bool reachesOthers)
    {
        foreach (EffectMeta effect in effects)
        {
            Warn(effect.isSingle && action.lockingRange <= 0, effect, "isSingle: needs a lockingRange on the action, or it hits all in reach");
            if (effect is AddStateEffectMeta states)
            {
                foreach (EffectAuraStateMeta aura in states.states.OfType<EffectAuraStateMeta>()) WarnOfReach(aura.effects, action, reachesOthers: true);
            }
            if (effect is SummonEffectMeta or CollectStarPowerEffectMeta) continue;
            bool adds = effect.filters.Exists(filter => filter.type == FilterType.TargetFilter);
            Warn(reachesOthers && effect.filters.Count == 0 && IsMeantForEnemies(effect), effect, "filters: without any it hits the caster and friends, too");
            Warn(!reachesOthers && !adds, effect, "filters: reach nobody: the action needs a range in its projectile, or the effect P.itself()");
            Warn(reachesOthers && adds && effect.filters.TrueForAll(filter => filter.type == FilterType.TargetFilter), effect,
                "filters: P.itself() and other TargetFilters add a role to all in reach, who are hit as well: take P.itself_in_range(), or an action without a range");
        }
    }

    private void WarnOfUnknownRoles(SkillBaseMeta skill)
    {
        void Look(string name, object row, string key)
        {
            if (s_known.TryGetValue(name, out EventMessageType[]? events) && !events.Any(type => skill.eventIDs.Contains((int)type)))
                Warn(true, row, $"{key}: \"{name}\" is known when {string.Join(" or ", events)} starts the skill, and never here");
        }

        foreach (ConditionMeta condition in skill.conditions.Concat(skill.actions.SelectMany(action => action.nextActions).SelectMany(jump => jump.nextConditions)))
            Look(condition.v1, condition, "v1");
        foreach (FilterMeta filter in skill.actions.SelectMany(action => WithInner(action.effects)).SelectMany(effect => effect.filters).Where(filter => filter.type == FilterType.TargetFilter))
            filter.valid.ForEach(name => Look(name, filter, "valid"));
    }

    /// <summary>Warns about skills that their role can't use and about skills that no role has.</summary>
    private void WarnOfOwners(GameConfig config)
    {
        HashSet<int> owned = [.. config.modeMetas.jediModeMetas.All().Concat<GameModeMeta>(config.modeMetas.starModeMetas.All()).SelectMany(mode => mode.passives)];
        foreach (RoleMeta role in config.roleMetas.All().Concat(config.summonMetas.All()))
        {
            owned.UnionWith(role.passive_skill);
            List<SkillMeta> buttons = [.. role.skill.Select(config.skillMetas.Get).OfType<SkillMeta>()];
            Warn(role is not SummonMeta && buttons.Count > 0 && role.speed <= 0, role, "speed: without one the role can't run");
            foreach (SkillMeta skill in role is SummonMeta ? [] : buttons)
            {
                Warn(!skill.hasIcon, skill, "hasIcon: without it the button is empty");
                Warn(skill.op == null, skill, "op: without it players can't press the button");
            }
            foreach (SkillBaseMeta skill in buttons.Concat<SkillBaseMeta>(role.passive_skill.Select(config.skillPassiveMetas.Get).OfType<SkillPassiveMeta>()))
            {
                bool calls = skill.actions.Exists(action => action.effects.Exists(effect => effect is SummonEffectMeta));
                Warn(role is SummonMeta && calls, skill, $"actions: {role.name} was called itself, and can't call others");
                Warn(skill.energy > role.energy_max, skill, $"energy: {role.name} has at most {role.energy_max} (energy_max), so it can never pay {skill.energy}");
                Warn(skill.charge > role.charge_max, skill, $"charge: {role.name} has at most {role.charge_max} (charge_max), so it can never pay {skill.charge}");
            }
        }
        foreach (SkillPassiveMeta skill in config.skillPassiveMetas.All())
            Warn(!owned.Contains(skill.id), skill, "id: nobody has this passive: name it in the \"passives\" of a mode, for all roles, or in the \"passive_skill\" of a creature");
    }

    private void WarnOfBullet(GameConfig config, ShiftBulletMeta bullet)
    {
        Warn(bullet.tracking, bullet, "tracking: turns only the picture of the bullet to a target; it flies straight on");
        List<RoleMeta> roles = [.. config.roleMetas.All(), .. config.summonMetas.All()];
        if (roles.Count == 0 || bullet.phases.nodeSpeed != null) return;
        Fix smallest = new(roles.Min(role => role.radius.Raw));
        Warn(FixMath.Abs(bullet.phases.speed) > 2 * (bullet.radius + smallest), bullet, "speed: the bullet can fly over a role between two frames; make it slower or its radius larger");
    }

    private void WarnOfEffect(EffectMeta effect)
    {
        Warn(effect.pr == 0, effect, "pr: with a chance of 0 percent it never happens");
        bool isEmpty = effect is AmountEffectMeta { value: 0, percent: 0, nodeValue: null } and not HpEffectMeta { charge: > 0 } or EnergyEffectMeta { value: 0, nodeValue: null };
        Warn(isEmpty, effect, "value: without one nothing changes");
        Warn(effect is HpEffectMeta { value: > 0, nodeValue: null } && effect.filters.Exists(filter => filter.type == FilterType.TagFilter && filter.valid.Contains("enemy")), effect,
            "value: heals enemies; a negative one hurts them");
        bool partAlone = effect is AmountEffectMeta { max: false, value: 0, nodeValue: null, percent: not 0 }
            or StarPowerEffectMeta { max: false, value: 0, nodeValue: null, percent: not 0 };
        Warn(partAlone, effect, "max: false takes the smaller of value and percent, and value is 0");
        if (effect is SummonEffectMeta summon)
        {
            Warn(summon.lifetime == 0, effect, "lifetime: without one the creature is gone at once; -1 lets it stay until it dies");
            Warn(summon.ai_rule != AIRuleType.Still, effect, "ai_rule: only scripts read it; the creature is moved by its own passives");
            Warn(summon.tag != "", effect, "tag: only scripts read it; filters know creatures by the tag \"summon\"");
        }

        if (effect is not AddStateEffectMeta states) return;
        Warn(states.states.Count == 0, effect, "states: without one nothing happens");
        foreach (EffectStateMeta state in states.states)
        {
            Warn(state.CanStack && state.nodeDuration != null && state.duration <= 0, state, "duration: is needed beside exp_duration, or the state ends when it is laid once more");
            if (state is EffectAttributeStateMeta attribute) Warn(s_idleAttributes.Contains(attribute.attr), state, $"attr: only scripts read {attribute.attr}; it changes nothing by itself");
            Warn(state is EffectAttributeStateMeta { value: 0 }, state, "value: without one nothing changes");
            Warn(state is EffectAuraStateMeta { effects.Count: 0 }, state, "effects: without one the aura does nothing");
            Warn(!state.CanStack && state.stack > 1, state, $"stack: a role carries {state.type} only once");
        }
    }

    private static bool IsMeantForEnemies(EffectMeta effect) =>
        Hurts(effect) || effect is ShiftEffectMeta or CurveEffectMeta
        || (effect is AddStateEffectMeta states && states.states.Exists(state => state.type is EffectStateType.EffectStunState or EffectStateType.EffectSleepState));
}
