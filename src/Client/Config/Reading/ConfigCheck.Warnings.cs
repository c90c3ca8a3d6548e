/*
 * Adds warnings to ConfigCheck's list for settings that load without error but have no effect or
 * an unlikely one. WarnOfSkill walks one skill: its actions, ranges, bullets and effects, then the
 * places and role names it uses. WarnOfOwners needs the whole config, since it compares roles with
 * their skills. Both end in Warn, which looks up the record's place, so a record must have been
 * passed to Remember before it is checked here. A message has to start with the config key and a
 * colon, because Warn uses that part to drop warnings caused by a misspelt key.
 */
using System;
using System.Collections.Generic;
using System.Linq;

namespace Game;

// Warns about settings that are valid but probably not what the modder intended.
public sealed partial class ConfigCheck
{
    /// <summary>
    /// Some names in conditions and filters only exist in skills that react to certain events. This table lists the events for each of
    /// these names. For example, an attack_source only exists if the role was hit or killed.
    /// </summary>
    private static readonly Dictionary<string, EventMessageType[]> s_known = new()
    {
        ["attack_target"] = [EventMessageType.RoleAttackHP, EventMessageType.RoleKillComplete],
        ["attack_source"] = [EventMessageType.RoleDamageHP, EventMessageType.RoleEndDead],
        [IdCondition.Food] = [EventMessageType.RoleFoodCollect],
    };

    /// <summary>
    /// WarnOfEffect compares these names with the attr of an attribute state. They come from
    /// nameof, so renaming a RoleModel member also changes the text that modders' tables are
    /// compared with.
    /// </summary>
    private static readonly HashSet<string> s_idleAttributes =
    [
        nameof(RoleModel.AttrHpRecoveryCycleBonus), nameof(RoleModel.AttrEnergyRecoveryCycleBonus), nameof(RoleModel.AttrChargeRecoveryCycleBonus),
        nameof(RoleModel.AttrGrassVisionBonus), nameof(RoleModel.AttrExpBonus), nameof(RoleModel.AttrReviveTimeBonus), nameof(RoleModel.AttrStarPowerCollectBonus),
        nameof(RoleModel.AttrSkill1DamageBonus), nameof(RoleModel.AttrSkill2DamageBonus), nameof(RoleModel.AttrSkill3DamageBonus),
        nameof(RoleModel.AttrSkill1CDBonus), nameof(RoleModel.AttrSkill2CDBonus), nameof(RoleModel.AttrSkill3CDBonus),
    ];

    /// <summary>Typical values of the parameters of formulas, to find out whether a formula deals damage or heals.</summary>
    private static readonly int[] s_sampleValues = [.. Enum.GetValues<ExpressionParamType>().Select(static type => type switch
    {
        ExpressionParamType.Hp_Current or ExpressionParamType.Hp_Max => 1000,
        ExpressionParamType.Target_Number or ExpressionParamType.Is_Back => 1,
        _ => 100,
    })];

    /// <summary>
    /// 0.35 units, the role radius that WarnOfBullet assumes.
    /// </summary>
    private static readonly Fix s_usualRadius = Fix.Ratio(35, 100);

    /// <summary>
    /// Nested effects are handled in two ways. WarnOfReach gets the outer list and goes into auras
    /// itself, because their reach differs from the action's. WarnOfEffect doesn't descend, so it
    /// is called for each effect that WithInner returns.
    /// </summary>
    private void WarnOfSkill(SkillBaseMeta skill)
    {
        foreach (string name in skill.events)
            Warn(skill.type == SkillType.Passive && name == "RoleStartDead", skill, $"events: a skill started by {name} ends before its first effect, because the role is dead: use RoleEndDead, which occurs when it respawns");

        foreach (ActionMeta action in skill.actions)
        {
            // A target is locked by turning to it, so this combination leaves the caster facing
            // the wrong way. With canMove false, nothing is reported.
            Warn(action.lockingRange > 0 && action.canMove && !action.canRotate, action, "lockingRange: the caster can't turn to the target if canMove is true and canRotate isn't");
            // Unknown events have ID 0 and were already reported when the row was loaded.
            foreach (ActionJumpMeta jump in action.nextActions)
                Warn(jump.eventID > 0 && !EventMessage.s_aSkillJumpEventIDs.Contains(jump.eventID), jump, $"nextEvent: {jump.nextEvent} never starts the next action: only events that start with Skill_AJP_ do");
            foreach (RangeMeta range in action.projectile.ranges)
            {
                // A formula in nodeRange can supply the length, so a range of 0 is accepted if
                // there is one. A dir of 0 is reported either way.
                Warn(range.type == RangeType.Fan && (range.dir == 0 || (range.range <= 0 && range.nodeRange == null)), range, "range: a Fan needs \"range\" and \"dir\", or it reaches nobody");
                Warn(range.type == RangeType.Rect && (range.width <= 0 || range.height <= 0), range, "width: a Rect needs \"width\" and \"height\", or it reaches nobody");
            }
            foreach (ShiftBulletMeta bullet in action.projectile.bullets.OfType<ShiftBulletMeta>()) WarnOfBullet(bullet);
            // Either the action's type or a single range on its projectile is enough to count as
            // reaching others.
            WarnOfReach(action.effects, action, action.type == ActionProjectileType.Range || action.projectile.ranges.Count > 0);
            foreach (EffectMeta effect in WithInner(action.effects)) WarnOfEffect(effect);
        }
        WarnOfSummonedPlaces(skill);
        WarnOfUnknownRoles(skill);
    }

    /// <summary>
    /// Warns about effects that hit nobody, or more roles than intended. Normally, an effect hits all roles in range, except those that its
    /// filters exclude. A <see cref="TargetFilter"/> does the opposite: it adds a certain role, such as the caster, even if that role isn't
    /// in range.
    /// </summary>
    /// <param name="reachesOthers">
    /// False for melee attacks without a range. Their effects only hit roles that a <see cref="TargetFilter"/> adds.
    /// </param>
    private void WarnOfReach(List<EffectMeta> effects, ActionMeta action, bool reachesOthers)
    {
        foreach (EffectMeta effect in effects)
        {
            // This comes before the exception for summoning and collecting effects below, so it
            // applies to them, too.
            Warn(reachesOthers && effect.isSingle && action.lockingRange <= 0, effect, "isSingle: the action needs a lockingRange, or the effect hits everybody in range");
            if (effect is AddStateEffectMeta states)
            {
                // An aura has its own reach, so its effects count as reaching others even in a
                // melee action without a range. The action is still passed on, because isSingle
                // depends on its lockingRange.
                foreach (EffectAuraStateMeta aura in states.states.OfType<EffectAuraStateMeta>()) WarnOfReach(aura.effects, action, reachesOthers: true);
            }
            // The remaining checks are about filters, and a missing filter isn't reported for
            // these two types.
            if (effect is SummonEffectMeta or CollectStarPowerEffectMeta) continue;
            bool adds = effect.filters.Exists(filter => filter.type == FilterType.TargetFilter);
            // A missing key and an empty list both leave no filters in the record. The keys in
            // _values tell them apart: {} is taken as a deliberate choice to hit everybody.
            Warn(reachesOthers && !_values[effect].ContainsKey("filters") && IsMeantForEnemies(effect), effect, "filters: without any, the effect also hits the caster and teammates: use P.enemies(), or {} to hit everybody");
            Warn(!reachesOthers && !adds, effect, "filters: no role is in range: add a range to the action's projectile, or P.itself() to the filters");
            // TrueForAll is also true for an empty list, so "adds" must be tested as well. A
            // TargetFilter alone is reported, but a TargetFilter together with a TagFilter isn't.
            Warn(reachesOthers && adds && effect.filters.TrueForAll(filter => filter.type == FilterType.TargetFilter), effect,
                "filters: P.itself() and other TargetFilters add a role to those in range, which are hit as well: use P.itself_in_range(), or an action without a range");
        }
    }

    /// <summary>
    /// Warns if the player aims at a position to summon a creature, but the creature appears next to its summoner. Something else in the
    /// skill may use the position.
    /// </summary>
    private void WarnOfSummonedPlaces(SkillBaseMeta skill)
    {
        // The pattern also fails if op is null, so passive skills and skills without a button
        // operation end here.
        if (skill is not SkillMeta { op.typeJoystick: SkillOpJoystickType.Free }) return;
        // One use of the position anywhere in the skill silences the warning for all its summons,
        // even in other actions.
        bool usesPosition = skill.actions.Exists(static action => action.type == ActionProjectileType.Range
            || action.effects.Exists(static effect => effect is SummonEffectMeta { isFree: true } or CurveEffectMeta { isFree: true } or TeleportEffectMeta { isFree: true }));
        if (usesPosition) return;
        // No isFree test is needed: a summon in these lists with isFree set would have caused the
        // return above.
        foreach (SummonEffectMeta summon in skill.actions.SelectMany(action => action.effects).OfType<SummonEffectMeta>())
            Warn(true, summon, "isFree: without it, the creature appears next to its summoner, not where the player aims");
    }

    private void WarnOfUnknownRoles(SkillBaseMeta skill)
    {
        // One matching event is enough. For example, "attack_source" is accepted if the skill
        // lists RoleDamageHP among others, but reported if RoleAttackHP is its only event. Names
        // that aren't in s_known are ignored.
        void Look(string name, object row, string key)
        {
            if (s_known.TryGetValue(name, out EventMessageType[]? events) && !events.Any(type => skill.eventIDs.Contains((int)type)))
                Warn(true, row, $"{key}: \"{name}\" only exists in skills that are started by {string.Join(" or ", events)}");
        }

        // Covers the conditions for starting the skill and those for jumping from one action to
        // the next.
        foreach (ConditionMeta condition in skill.conditions.Concat(skill.actions.SelectMany(action => action.nextActions).SelectMany(jump => jump.nextConditions)))
            Look(condition.v1, condition, "v1");
        // Other filter types are left out because their valid list holds other things, such as the
        // tag "enemy" in a TagFilter.
        foreach (FilterMeta filter in skill.actions.SelectMany(action => WithInner(action.effects)).SelectMany(effect => effect.filters).Where(filter => filter.type == FilterType.TargetFilter))
            filter.valid.ForEach(name => Look(name, filter, "valid"));
    }

    /// <summary>
    /// Warns about roles and skills that don't fit together, such as a skill that costs more energy than its role can have. Also warns about
    /// passive skills that no role has.
    /// </summary>
    private void WarnOfOwners(GameConfig config)
    {
        // Starts with the passives that modes give to roles. The loop below adds those of each
        // role and summoned creature, so the search for unowned skills has to come last.
        HashSet<int> owned = [.. config.modeMetas.jediModeMetas.All().Concat<GameModeMeta>(config.modeMetas.starModeMetas.All()).SelectMany(mode => mode.passives)];
        foreach (RoleMeta role in config.roleMetas.All().Concat(config.summonMetas.All()))
        {
            owned.UnionWith(role.passive_skill);
            // OfType drops nulls, so an ID without a record causes no exception here. ExpectIds
            // reports unknown IDs.
            List<SkillMeta> buttons = [.. role.skill.Select(config.skillMetas.Get).OfType<SkillMeta>()];
            // A summoned creature is neither playable nor neutral. Any other role is neutral if no
            // active skill was found for it.
            bool isPlayable = role is not SummonMeta && buttons.Count > 0, isNeutral = role is not SummonMeta && buttons.Count == 0;
            // A missing speed also reads as 0, so _values is needed to accept a 0 that the modder
            // wrote.
            Warn(isPlayable && role.speed == 0 && !_values[role].ContainsKey("speed"), role, "speed: is missing, so the role can't move: write 0 if that is intended");
            Warn(isPlayable && role.collect_radius == 0 && !_values[role].ContainsKey("collect_radius"), role, "collect_radius: is missing, so the role can't collect food and stars: write 0 if that is intended");
            // Summoned creatures are skipped because no player presses their buttons. The next
            // loop still checks the costs of their skills.
            foreach (SkillMeta skill in role is SummonMeta ? [] : buttons)
            {
                Warn(!skill.hasIcon && !_values[skill].ContainsKey("hasIcon"), skill, "hasIcon: without it, the skill's button has no icon: write false if that is intended");
                Warn(skill.op == null, skill, "op: without it, players can't use the skill's button");
            }
            foreach (SkillBaseMeta skill in buttons.Concat<SkillBaseMeta>(role.passive_skill.Select(config.skillPassiveMetas.Get).OfType<SkillPassiveMeta>()))
            {
                // A skill that lists both events passes, because RoleGenerateComplete starts it
                // for neutral creatures.
                bool needsStart = skill.events.Contains(nameof(EventMessageType.RoleInitComplete)) && !skill.events.Contains(nameof(EventMessageType.RoleGenerateComplete));
                Warn(isNeutral && needsStart, skill, "events: RoleInitComplete doesn't start skills of neutral creatures: use RoleGenerateComplete, which occurs when they spawn");
                bool calls = skill.actions.Exists(action => action.effects.Exists(effect => effect is SummonEffectMeta));
                Warn(role is SummonMeta && calls, skill, $"actions: {role.name} is a summoned creature and can't summon others");
                // A cost equal to the maximum passes: with an energy_max of 50, a skill that costs
                // 50 is accepted and one that costs 51 is reported.
                Warn(skill.energy > role.energy_max, skill, $"energy: the skill costs {skill.energy}, but {role.name} has at most {role.energy_max} (energy_max)");
                Warn(skill.charge > role.charge_max, skill, $"charge: the skill costs {skill.charge}, but {role.name} has at most {role.charge_max} (charge_max)");
            }
        }
        foreach (SkillPassiveMeta skill in config.skillPassiveMetas.All())
            Warn(!owned.Contains(skill.id), skill, "id: no role has this passive skill: add it to the \"passives\" of a mode, for all roles, or to the \"passive_skill\" of a creature");
    }

    /// <summary>
    /// A bullet skips a role if it moves further in one logic frame than the width in which the two
    /// overlap, which is twice the sum of their radii. With a bullet radius of 0.15, the limit is 2
    /// * (0.15 + 0.35) = 1 unit per frame. Abs covers bullets that fly backwards. If a formula sets
    /// the speed, nothing is reported, since the constant doesn't tell the real speed.
    /// </summary>
    private void WarnOfBullet(ShiftBulletMeta bullet)
    {
        Warn(bullet.tracking, bullet, "tracking: only turns the bullet's model to a target: the bullet still flies straight");
        // Tiny roles are harder to hit on purpose, so this only considers roles of the usual size.
        bool skips = bullet.phases.nodeSpeed == null && FixMath.Abs(bullet.phases.speed) > 2 * (bullet.radius + s_usualRadius);
        Warn(skips, bullet, "speed: the bullet can skip over a role between two logic frames: make it slower or its radius larger");
    }

    private void WarnOfEffect(EffectMeta effect)
    {
        Warn(effect.pr == 0, effect, "pr: is 0 percent, so the effect never happens");
        // "and" binds more tightly than "or", so the exception for charge belongs to the first
        // pattern: an HpEffectMeta with value 0 and percent 0 still does something if its charge
        // is above 0. A formula in nodeValue also counts as a value.
        bool isEmpty = effect is AmountEffectMeta { value: 0, percent: 0, nodeValue: null } and not HpEffectMeta { charge: > 0 } or EnergyEffectMeta { value: 0, nodeValue: null };
        Warn(isEmpty, effect, "value: is 0, so the effect changes nothing");
        Warn(effect is HpEffectMeta heal && AmountOf(heal) > 0 && effect.filters.Exists(filter => filter.type == FilterType.TagFilter && filter.valid.Contains("enemy")), effect,
            "value: is positive and heals enemies: use a negative value for damage");
        // With max false, a value of 0 and a percent of 20, the smaller part is 0 and the
        // percentage is lost. Damage isn't covered if its value is negative, because value must be
        // exactly 0 here.
        bool partAlone = effect is AmountEffectMeta { max: false, value: 0, nodeValue: null, percent: not 0 }
            or StarPowerEffectMeta { max: false, value: 0, nodeValue: null, percent: not 0 };
        Warn(partAlone, effect, "max: false uses the smaller of value and percent, and value is 0");
        if (effect is SummonEffectMeta summon)
        {
            Warn(summon.lifetime == 0, effect, "lifetime: is 0, so the creature disappears at once: use -1 to let it stay until it dies");
            Warn(summon.ai_rule != AIRuleType.Still, effect, "ai_rule: is only read by scripts: the creature is moved by its own passive skills");
            Warn(summon.tag != "", effect, "tag: is only read by scripts: filters find summoned creatures by the tag \"summon\"");
        }

        // Everything below is about the states that an effect adds, so other effects are finished.
        if (effect is not AddStateEffectMeta states) return;
        Warn(states.states.Count == 0, effect, "states: is empty, so the effect does nothing");
        foreach (EffectStateMeta state in states.states)
        {
            // Applies to states whose duration comes from a formula: the constant must be above 0
            // as well if the state can stack.
            Warn(state.CanStack && state.nodeDuration != null && state.duration <= 0, state, "duration: is required in addition to exp_duration, or the state ends when it is applied again");
            if (state is EffectAttributeStateMeta attribute) Warn(s_idleAttributes.Contains(attribute.attr), state, $"attr: {attribute.attr} is only read by scripts and changes nothing by itself");
            Warn(state is EffectAttributeStateMeta { value: 0 }, state, "value: is 0, so the effect changes nothing");
            Warn(state is EffectAuraStateMeta { effects.Count: 0 }, state, "effects: is empty, so the aura does nothing");
            Warn(!state.CanStack && state.stack > 1, state, $"stack: {state.type} doesn't stack: a role can only have one at a time");
        }
    }

    /// <summary>
    /// The formula takes precedence over the constant, as value is used only if nodeValue is null.
    /// Callers need just the sign: a formula for minus a tenth of Hp_Max gives -100 with the sample
    /// of 1000, so it counts as damage.
    /// </summary>
    private static int AmountOf(HpEffectMeta effect) => effect.nodeValue?.Caculate(s_sampleValues) ?? effect.value;

    /// <summary>
    /// Decides whether missing filters are worth a warning. A negative amount, a shift or curve
    /// effect, or a stun or sleep state counts as hostile, whereas a plain heal that also reaches
    /// teammates is left alone.
    /// </summary>
    private static bool IsMeantForEnemies(EffectMeta effect) =>
        Hurts(effect) || (effect is HpEffectMeta hp && AmountOf(hp) < 0) || effect is ShiftEffectMeta or CurveEffectMeta
        || (effect is AddStateEffectMeta states && states.states.Exists(state => state.type is EffectStateType.EffectStunState or EffectStateType.EffectSleepState));
}
