/*
 * Runs the checker of the Lua skill tables on tiny configurations and compares the errors and
 * warnings it reports. Check wraps Lua text in a passive skill that is otherwise valid, and Effect
 * and Bullet wrap a few keys in an action, so that a case holds little more than the setting under
 * test. Where a list is compared as a whole, a case must not cause a second message of the same
 * kind. Tests of active skills or of skills without an owner build their own tables.
 */
using System.Collections.Generic;
using Xunit;

namespace Zorva.Tests;

/// <summary>The expected messages omit the prefixes "PassiveSkillConfig[id 1]." and "actions[id 1].".</summary>
public class SkillCheckTests
{
    private const string Enemies = "filters = { { id = 1, meta = 'TagFilter', valid = { 'enemy' } } }";
    /// <summary>
    /// A TargetFilter adds the caster to the roles that are hit, whereas the TagFilter above only
    /// selects among the roles in range. That is why this filter also works in actions without a
    /// range.
    /// </summary>
    private const string Itself = "filters = { { id = 1, meta = 'TargetFilter', valid = { 'self' } } }";

    private static (List<string> Errors, List<string> Warnings) Check(string actions, string skill = "events = { 'RoleUseClimb' }")
    {
        // The tables supply what the cases refer to. Role 1 owns passive skill 1, which avoids the
        // warning about skills without an owner, and its energy_max of 5 and radius of 35 are
        // limits in later tests. Summon 81 and bullet 1 are valid ids. In this raw string, double
        // braces insert C# values and single braces belong to Lua.
        using var tables = new TestTables($$"""
            zorva_cfg.role_cfg = { { id = 1, name = 'Slime', radius = 35, hp_max = 9, energy_max = 5, passive_skill = { 1 } } }
            zorva_cfg.summon_cfg = { { id = 81, radius = 40, hp_max = 9 } }
            zorva_cfg.bullet_cfg = { { id = 1, name = 'Arrow' } }
            PassiveSkillConfig = { { id = 1, {{skill}}, actions = { {{actions}} } } }
            """);
        List<string> warnings = [];
        List<string> errors = tables.Check(warnings: warnings);
        // Removes only prefixes that end in a dot. PassiveSkillConfig[id 1].actions[id
        // 1].effects[id 1]: becomes effects[id 1]:, but a message about the action itself keeps
        // actions[id 1]:, and one about the skill itself keeps its whole prefix.
        static string FromActions(string line) => line.Replace("PassiveSkillConfig[id 1].", "").Replace("actions[id 1].", "");
        return (errors.ConvertAll(FromActions), warnings.ConvertAll(FromActions));
    }

    /// <summary>
    /// Gives an effect roles to hit; without a range, the checker would also warn that no role is
    /// in range.
    /// </summary>
    private const string RangeAroundCaster = "projectile = { ranges = { { range = 100, dir = 360 } } }";

    /// <summary>
    /// Adds the filter for enemies unless the keys contain the word filters anywhere. A case that
    /// needs an effect without filters must therefore say filters = nil, because leaving them out
    /// selects enemies.
    /// </summary>
    private static string Effect(string keys, string action = RangeAroundCaster) =>
        $"{{ id = 1, duration = 9, {action}, effects = {{ {{ id = 1, {keys}, {(keys.Contains("filters") ? "" : Enemies)} }} }} }}";

    /// <summary>
    /// An action of type 1 needs bullets, and bulletId 1 exists in the tables of Check, so only the
    /// given keys can cause an error.
    /// </summary>
    private static string Bullet(string keys) =>
        $"{{ id = 1, duration = 9, type = 1, projectile = {{ bullets = {{ {{ id = 1, bulletId = 1, {keys} }} }} }} }}";

    /// <summary>
    /// Each effect must cause exactly one error. Warnings are ignored here, so type = 0 without a
    /// value is fine although it changes nothing. A misspelled name gets a suggestion only if a
    /// known name is close: enmy leads to enemy and hold to holdtime, but enemies, AttrLuck and
    /// damage get none. A formula that can't be calculated is reported with just the faulty part,
    /// such as "80 product(holdtime, 6)" without the surrounding sum.
    /// </summary>
    [Theory]
    [InlineData("type = 0, frame = 0", "effects[id 1]: frame: must be at least 1, or the effect never happens")]
    [InlineData("type = 3, speed = 40", "effects[id 1]: t1: t0, t1 and t2 are all 0, so the target doesn't move")]
    [InlineData("type = 10", "effects[id 1]: type: AddContinuousAreaEffect isn't supported and does nothing")]
    [InlineData("type = 17", "effects[id 1]: type: SkillCdEffect isn't supported and does nothing")]
    [InlineData("type = 5, states = { { type = 19, duration = 9 } }", "effects[id 1].states[1]: radius: is required: without it, the aura reaches nobody")]
    [InlineData("type = 5, states = { { type = 0, duration = 9, attr = 'AttrLuck' } }", "effects[id 1].states[1]: attr: unknown attribute \"AttrLuck\"")]
    [InlineData("type = 5, states = { { type = 0, duration = 9, attr = 'AtrSpeedBonus' } }", "effects[id 1].states[1]: attr: unknown attribute \"AtrSpeedBonus\": did you mean \"AttrSpeedBonus\"?")]
    [InlineData("type = 5, states = { { type = 2, duration = -1, exp_duration = '9' } }", "effects[id 1].states[1]: duration: can't be -1 for EffectStunState, which must end when the role dies: use 1000000")]
    [InlineData("type = 0, exp_value = 'max(holdtime)'", "effects[id 1].exp_value: max needs 2 arguments")]
    [InlineData("type = 0, exp_value = 'product(hold,6)'", "effects[id 1].exp_value: unknown name \"hold\": did you mean \"holdtime\"?")]
    [InlineData("type = 0, exp_value = 'damage'", "effects[id 1].exp_value: unknown name \"damage\": there are only current_hp, max_hp, current_dp, current_spd, target_distance, target_bullet_distance, target_number, holdtime, is_back, skill1_effect_bonus, skill2_effect_bonus, skill3_effect_bonus")]
    [InlineData("type = 0, exp_value = 'sub(max_hp, 2)'", "effects[id 1].exp_value: unknown function \"sub\": there are only sum, minus, product, div, mod, min, max")]
    [InlineData("type = 0, exp_value = 'product(max_hp, -0.1)'", "effects[id 1].exp_value: -0.1 isn't an integer: use div for fractions: div(max_hp, 10) is a tenth of max_hp")]
    [InlineData("type = 0, exp_value = '-(80+holdtime*6)'", "effects[id 1].exp_value: can't calculate \"-(80+holdtime*6)\": formulas consist of functions, such as minus(sum(80, product(holdtime, 6)))")]
    [InlineData("type = 0, exp_value = 'sum(80 product(holdtime, 6))'", "effects[id 1].exp_value: can't calculate \"80 product(holdtime, 6)\": formulas consist of functions, such as minus(sum(80, product(holdtime, 6)))")]
    [InlineData("type = 0, exp_value = 'sum(1, div(holdtime, 0))'", "effects[id 1].exp_value: div with 0 as its second argument")]
    [InlineData("type = 0, exp_value = 'sum(1, 2'", "effects[id 1]: exp_value: a closing bracket is missing in \"sum(1, 2\"")]
    [InlineData("type = 0, value = 0.5", "effects[id 1].value: must be an integer, not 0.5")]
    [InlineData("type = 0, value = 5, restoreTime = 0.5", "effects[id 1].restoreTime: must be an integer (in logic frames, 15 per second), not 0.5")]
    [InlineData("type = 0, value = 5, pr = 0.3", "effects[id 1].pr: must be an integer, not 0.3")]
    [InlineData("type = 0, filters = { { id = 1, meta = 'TagFilter', valid = { 'enemies' } } }", "effects[id 1].filters[id 1]: unknown tag \"enemies\"")]
    [InlineData("type = 0, filters = { { id = 1, meta = 'TagFilter', valid = { 'enmy' } } }", "effects[id 1].filters[id 1]: unknown tag \"enmy\": did you mean \"enemy\"?")]
    [InlineData("type = 0, filters = { { id = 1, meta = 'TargetFilter' } }", "effects[id 1].filters[id 1]: valid: must be exactly one role")]
    public void Invalid_effect_settings_are_reported_as_errors(string effect, string problem) => Assert.Equal([problem], Check(Effect(effect)).Errors);

    /// <summary>
    /// Each case omits or breaks one of the four settings count, frame, t1 and splashRadius and
    /// keeps the others valid. A splashRadius of 0 is accepted but a missing one is an error, so
    /// the checker must not treat the two alike.
    /// </summary>
    [Theory]
    [InlineData("count = 1, frame = 1, t1 = 5", "splashRadius: is required: without it, the bullet hits every role on the map")]
    [InlineData("count = 1, t1 = 5, splashRadius = 0", "frame: must be at least 1, or nothing is fired")]
    [InlineData("frame = 1, t1 = 5, splashRadius = 0", "count: must be at least 1, or nothing is fired")]
    [InlineData("count = 100000, frame = 1, t1 = 5, splashRadius = 0", "count: must be at most 360 (one per degree), or the battle freezes")]
    [InlineData("count = 1, frame = 1, splashRadius = 0", "t1: t0, t1 and t2 are all 0, so the bullet never moves")]
    public void Invalid_bullet_settings_are_reported_as_errors(string bullet, string problem) =>
        Assert.Equal(["projectile.bullets[id 1]: " + problem], Check(Bullet(bullet)).Errors);

    [Theory]
    [InlineData("type = 1", "actions[id 1]: projectile: an action of type Range needs bullets")]
    [InlineData("favorite = 5", "actions[id 1]: favorite: HpLowestFriend isn't supported and never selects a target")]
    public void Invalid_action_settings_are_reported_as_errors(string action, string problem) =>
        Assert.Equal([problem], Check($"{{ id = 1, duration = 9, {action} }}").Errors);

    /// <summary>
    /// Each condition has one wrong field. Lists in v2 are split at commas and checked entry by
    /// entry: in "9,99" only 99 is unknown, and in "fly, swim" the second entry keeps its leading
    /// space and so doesn't match swim. Which operators are valid depends on the kind of condition.
    /// Id 7 is unknown because the tables contain only role 1 and summon 81.
    /// </summary>
    [Theory]
    [InlineData("meta = 'PropertyCondition', v1 = 'mp', op = '<', v2 = '30%'", "v1: must be \"hp\" or \"energy\", not \"mp\"")]
    [InlineData("meta = 'PropertyCondition', v1 = 'hp', op = '<', v2 = 'half'", "v2: must be a number or a percentage, not \"half\"")]
    [InlineData("meta = 'TerrainCondition', op = 'in', v2 = '9,99'", "v2: unknown terrain type \"99\"")]
    [InlineData("meta = 'TerrainCondition', op = '<', v2 = '1,9'", "op: TerrainCondition doesn't support the operator \"<\"")]
    [InlineData("meta = 'TagCondition', v1 = 'target', op = 'in', v2 = 'enemy'", "v1: unknown role \"target\"")]
    [InlineData("meta = 'TagCondition', v1 = 'self', op = 'in', v2 = 'fly, swim'", "v2: unknown tag \" swim\": did you mean \"swim\"?")]
    [InlineData("meta = 'StateTypeCondition', v1 = 'self', op = 'notin', v2 = 'StunState'", "op: StateTypeCondition doesn't support the operator \"notin\"")]
    [InlineData("meta = 'StateTypeCondition', v1 = 'self', op = 'in', v2 = 'Stun'", "v2: unknown state \"Stun\"")]
    [InlineData("meta = 'IdCondition', v1 = 'self', op = '==', v2 = '7'", "v2: no role has the id \"7\"")]
    [InlineData("meta = 'PlayCondition', op = '='", "op: PlayCondition doesn't support the operator \"=\"")]
    [InlineData("meta = 'Play', op = '=='", "meta: unknown name \"Play\"")]
    public void Invalid_skill_conditions_are_reported_as_errors(string condition, string problem)
    {
        // Conditions belong to the skill, not to an action, so they are passed together with the
        // events, which replace the default argument of Check.
        string row = $"conditions = {{ {{ id = 1, {condition} }} }}";
        Assert.Equal(["conditions[id 1]: " + problem], Check("{ id = 1, duration = 9 }", "events = { 'RoleUseClimb' }, " + row).Errors);
    }

    /// <summary>
    /// A tag that nothing defines is an error, as the case of "enemies" above shows. Here "wet" is
    /// valid because a state in the same tables adds it, so the checker has to know the tags of the
    /// states before it judges a filter.
    /// </summary>
    [Fact]
    public void Filters_can_use_custom_tags_that_a_state_adds() =>
        Assert.Empty(Check(Effect("type = 5, states = { { type = 18, duration = 9, tags = { 'wet' } } }, filters = { { id = 1, meta = 'TagFilter', valid = { 'wet' } } }")).Errors);

    // In a loop, each action starts the next one: by damaging an enemy (DamageHP) or by interrupting its own caster (ActionInterrupted).
    [Theory]
    [InlineData("type = 0, value = -5", "DamageHP", Enemies, Itself)]
    [InlineData("type = 8", "ActionInterrupted", Itself, Enemies)]
    public void Infinite_loops_of_actions_within_one_frame_are_errors(string effect, string eventName, string loopingFilter, string harmlessFilter)
    {
        // The filter decides whether the action has a range: enemies must be in range to be hit,
        // while Itself supplies the caster and would cause a warning if it were combined with a
        // range.
        string Action(int id, int next, string filters) =>
            $"{{ id = {id}, duration = 9, effects = {{ {{ id = 1, {effect}, {filters} }} }}, next = {{ {{ nextEvent = 'Skill_AJP_{eventName}', nextActionId = {next} }} }}, "
            + $"projectile = {{ ranges = {{ {(filters == Enemies ? "{ range = 100, dir = 360 }" : "")} }} }} }}";

        // Action 1 leads into the cycle of 2 and 3 but isn't part of it, so it must not be
        // reported. The parameter changes the filter of action 2 alone.
        string ThreeActions(string filters) => string.Join(", ", Action(1, 2, loopingFilter), Action(2, 3, filters), Action(3, 2, loopingFilter));
        string problem = $"next: Skill_AJP_{eventName} leads back to this action in the same logic frame, which is an infinite loop";
        Assert.Equal(["actions[id 2]: " + problem, "actions[id 3]: " + problem], Check(ThreeActions(loopingFilter)).Errors);
        // With the other filter, action 2 no longer causes the event that starts action 3. This
        // breaks the cycle although the links in next are the same.
        Assert.Empty(Check(ThreeActions(harmlessFilter)).Errors);
    }

    /// <summary>
    /// Leaving out the filters counts as a mistake if the effect does harm, whereas an empty table
    /// states that everybody is meant. The sign of a formula matters only where it is certain:
    /// div(max_hp, 9) is positive, but sum(max_hp, -500) is -100 for 400 hp and 100 for 600, so it
    /// causes no warning. Other formulas are negative so that healing enemies isn't reported as
    /// well: max uses its first two arguments, so sum(max(-9, -5, holdtime, 1), -1) is -5 - 1 = -6.
    /// </summary>
    [Theory]
    [InlineData("type = 0, value = -5, filters = nil", "effects[id 1]: filters: without any, the effect also hits the caster and teammates: use P.enemies(), or {} to hit everybody")]
    [InlineData("type = 0, exp_value = 'minus(div(max_hp, 150))', filters = nil", "effects[id 1]: filters: without any, the effect also hits the caster and teammates: use P.enemies(), or {} to hit everybody")]
    [InlineData("type = 0, exp_value = 'sum(max_hp, -500)', filters = nil", null)]
    [InlineData("type = 0, value = -5, filters = {}", null)]
    [InlineData("type = 0, value = -5, " + Itself, "effects[id 1]: filters: P.itself() and other TargetFilters add a role to those in range, which are hit as well: use P.itself_in_range(), or an action without a range")]
    [InlineData("type = 0, value = -5, isSingle = true", "effects[id 1]: isSingle: the action needs a lockingRange, or the effect hits everybody in range")]
    [InlineData("type = 0", "effects[id 1]: value: is 0, so the effect changes nothing")]
    [InlineData("type = 0, value = 5", "effects[id 1]: value: is positive and heals enemies: use a negative value for damage")]
    [InlineData("type = 0, exp_value = 'div(max_hp, 9)'", "effects[id 1]: value: is positive and heals enemies: use a negative value for damage")]
    [InlineData("type = 0, exp_value = 'minus(holdtime, 5)'", "effects[id 1].exp_value: minus ignores \"5\": to subtract, write sum(5, minus(3))")]
    [InlineData("type = 0, exp_value = 'sum(max(-9, -5, holdtime, 1), -1)'", "effects[id 1].exp_value: max ignores \"holdtime, 1\": for more than 2 arguments, write max(max(9, 5), 2)")]
    [InlineData("type = 0, exp_value = 'min(-9, -5,)'", null)]
    [InlineData("type = 0, exp_value = 'sum(1, product(-2,, 5), -3)'", "effects[id 1].exp_value: an argument is missing in \"product(-2,, 5)\", so it counts as 0")]
    [InlineData("type = 0, exp_value = 'sum(1, -2) - 5'", "effects[id 1].exp_value: \"- 5\" after the last bracket is ignored: formulas consist of functions, such as minus(sum(80, product(holdtime, 6)))")]
    [InlineData("type = 0, value = -5, pr = 0", "effects[id 1]: pr: is 0 percent, so the effect never happens")]
    [InlineData("type = 5", "effects[id 1]: states: is empty, so the effect does nothing")]
    [InlineData("type = 5, states = { { type = 0, duration = 9, attr = 'AttrSpeedBonus' } }", "effects[id 1].states[1]: value: is 0, so the effect changes nothing")]
    [InlineData("type = 5, states = { { type = 19, duration = 9, radius = 100 } }", "effects[id 1].states[1]: effects: is empty, so the aura does nothing")]
    [InlineData("type = 5, states = { { type = 2, duration = 9 } }, filters = nil", "effects[id 1]: filters: without any, the effect also hits the caster and teammates: use P.enemies(), or {} to hit everybody")]
    [InlineData("type = 0, percent = -5, max = false", "effects[id 1]: max: false uses the smaller of value and percent, and value is 0")]
    [InlineData("type = 5, states = { { type = 12, exp_duration = '9' } }", "effects[id 1].states[1]: duration: is required in addition to exp_duration, or the state ends when it is applied again")]
    [InlineData("type = 5, states = { { type = 2, duration = 9, stack = 2 } }", "effects[id 1].states[1]: stack: EffectStunState doesn't stack: a role can only have one at a time")]
    [InlineData("type = 13, summon_id = 81", "effects[id 1]: lifetime: is 0, so the creature disappears at once: use -1 to let it stay until it dies")]
    [InlineData("type = 13, summon_id = 81, lifetime = -1, ai_rule = 1", "effects[id 1]: ai_rule: is only read by scripts: the creature is moved by its own passive skills")]
    public void Probable_mistakes_in_effects_cause_a_warning(string effect, string? warning)
    {
        (List<string> errors, List<string> warnings) = Check(Effect(effect));
        Assert.Empty(errors);
        // A null stands for a case that looks similar to a mistake but must stay without a
        // warning.
        Assert.Equal(warning == null ? [] : [warning], warnings);
    }

    /// <summary>
    /// Two of the effects have neither a range nor a filter that adds a role, so they reach nobody,
    /// with or without the filter for enemies. The role attack_source is missing because the
    /// default event of Check is RoleUseClimb. The bullets test both sides of the speed limit: the
    /// radii give (35 + 35) * 2 = 140, so 140 passes and -141 doesn't, which also shows that the
    /// sign makes no difference.
    /// </summary>
    [Theory]
    [InlineData("{ id = 1, duration = 9, lockingRange = 300, canMove = true }", "actions[id 1]: lockingRange: the caster can't turn to the target if canMove is true and canRotate isn't")]
    [InlineData("{ id = 1, duration = 9, effects = { { id = 1, type = 0, value = -5 } } }", "effects[id 1]: filters: no role is in range: add a range to the action's projectile, or P.itself() to the filters")]
    [InlineData("{ id = 1, duration = 9, effects = { { id = 1, type = 0, value = -5, " + Enemies + " } } }", "effects[id 1]: filters: no role is in range: add a range to the action's projectile, or P.itself() to the filters")]
    [InlineData("{ id = 1, duration = 9, effects = { { id = 1, type = 0, value = -5, filters = { { id = 1, meta = 'TargetFilter', valid = { 'attack_source' } } } } } }", "effects[id 1].filters[id 1]: valid: \"attack_source\" only exists in skills that are started by RoleDamageHP or RoleEndDead")]
    [InlineData("{ id = 1, duration = 9, next = { { nextEvent = 'RoleDamageHP', nextActionId = 1 } } }", "next[1]: nextEvent: RoleDamageHP never starts the next action: only events that start with Skill_AJP_ do")]
    [InlineData("{ id = 1, duration = 9, projectile = { ranges = { { id = 1, dir = 360 } } } }", "projectile.ranges[id 1]: range: a Fan needs \"range\" and \"dir\", or it reaches nobody")]
    // The bullet and the role both have a radius of 0.35. A bullet faster than 1.4 units per logic frame can pass the role without hitting
    // it.
    [InlineData("{ id = 1, duration = 9, type = 1, projectile = { bullets = { { id = 1, bulletId = 1, count = 1, frame = 1, t1 = 5, splashRadius = 0, radius = 35, speed = 140 } } } }", null)]
    [InlineData("{ id = 1, duration = 9, type = 1, projectile = { bullets = { { id = 1, bulletId = 1, count = 1, frame = 1, t1 = 5, splashRadius = 0, radius = 35, speed = -141 } } } }", "projectile.bullets[id 1]: speed: the bullet can skip over a role between two logic frames: make it slower or its radius larger")]
    [InlineData("{ id = 1, duration = 9, type = 1, projectile = { bullets = { { id = 1, bulletId = 1, count = 1, frame = 1, t1 = 5, splashRadius = 0, tracking = true } } } }", "projectile.bullets[id 1]: tracking: only turns the bullet's model to a target: the bullet still flies straight")]
    public void Probable_mistakes_in_actions_cause_a_warning(string action, string? warning) =>
        Assert.Equal(warning == null ? [] : [warning], Check(action).Warnings);

    /// <summary>
    /// One unsuitable event is enough for a warning, even if RoleEndDead stands beside it. The cost
    /// of 6 is compared with the energy_max of 5 of the role that owns the skill. Check leaves the
    /// prefix on messages about the skill as a whole, so it is removed here.
    /// </summary>
    [Theory]
    [InlineData("events = { 'RoleStartDead', 'RoleEndDead' }", "events: a skill started by RoleStartDead ends before its first effect, because the role is dead: use RoleEndDead, which occurs when it respawns")]
    [InlineData("events = { 'RoleUseClimb' }, energy = 6", "energy: the skill costs 6, but Slime has at most 5 (energy_max)")]
    [InlineData("events = { 'RoleAttackHP' }, conditions = { { id = 1, meta = 'TagCondition', v1 = 'attack_source', op = 'in', v2 = 'enemy' } }", "conditions[id 1]: v1: \"attack_source\" only exists in skills that are started by RoleDamageHP or RoleEndDead")]
    public void Probable_mistakes_in_skills_cause_a_warning(string skill, string warning) =>
        Assert.Equal([warning], Check("{ id = 1, duration = 9 }", skill).Warnings.ConvertAll(line => line.Replace("PassiveSkillConfig[id 1]: ", "")));

    /// <summary>
    /// The third case closes the brace of the first effect early and opens a second effect in the
    /// same frame. That effect, of type 12 with isFree, is enough to prevent the warning even
    /// though the summoning effect itself has no isFree.
    /// </summary>
    [Theory]
    [InlineData("type = 13, summon_id = 81, lifetime = -1", true)]
    [InlineData("type = 13, summon_id = 81, lifetime = -1, isFree = true", false)]
    [InlineData("type = 13, summon_id = 81, lifetime = -1 }, { id = 2, frame = 1, type = 12, isFree = true", false)]
    public void A_creature_that_ignores_the_aimed_position_causes_a_warning(string effects, bool isWarned)
    {
        // Check can't be used because it builds a passive skill, and aiming needs an active one
        // with a button, which op describes.
        using var tables = new TestTables($$"""
            zorva_cfg.summon_cfg = { { id = 81, radius = 40, hp_max = 9 } }
            SkillConfig = { { id = 3, type = 1, cd = 9, events = { 'Skill_1_Use' }, op = { id = 4, type = 2 }, actions = { { id = 1, duration = 9, effects = { { id = 1, frame = 1, {{effects}} } } } } } }
            """);
        List<string> warnings = [];
        tables.Check(warnings: warnings);
        // Searches for one message instead of comparing the whole list, because this skill causes
        // other warnings too, such as the one about its missing hasIcon.
        Assert.Equal(isWarned, warnings.Contains("SkillConfig[id 3].actions[id 1].effects[id 1]: isFree: without it, the creature appears next to its summoner, not where the player aims"));
    }

    /// <summary>
    /// Numbers that are too small to be meant as hundredths are multiplied by 100 for the proposal,
    /// so 2.4 becomes 240. Whole numbers such as 3 and 6 are suspicious too, but ranges of 8 and 12
    /// aren't. Lua evaluates 25 * 0.3 before the checker sees it, and the resulting speed of 7.5 is
    /// accepted in spite of its fraction. A distance of 1 is accepted together with isFree.
    /// </summary>
    [Theory]
    [InlineData("projectile = { ranges = { { id = 1, range = 2.4, dir = 60 } } }", "projectile.ranges[id 1]: range: is in hundredths of a unit: write 240 for 2.4 units")]
    [InlineData("projectile = { ranges = { { id = 1, range = 3, dir = 360 } } }", "projectile.ranges[id 1]: range: is in hundredths of a unit: write 300 for 3 units")]
    [InlineData("projectile = { ranges = { { id = 1, type = 1, width = 100, height = 4 } } }", "projectile.ranges[id 1]: height: is in hundredths of a unit: write 400 for 4 units")]
    [InlineData("lockingRange = 6", "actions[id 1]: lockingRange: is in hundredths of a unit: write 600 for 6 units")]
    [InlineData("effects = { { id = 1, type = 5, states = { { type = 19, duration = 9, radius = 1, effects = { { id = 1, type = 8, " + Enemies + " } } } }, " + Itself + " } }", "effects[id 1].states[1]: radius: is in hundredths of a unit: write 100 for 1 unit")]
    [InlineData("effects = { { id = 1, type = 12, duration = 5, distance = 3.5, " + Itself + " } }", "effects[id 1]: distance: is in hundredths of a unit: write 350 for 3.5 units")]
    [InlineData("effects = { { id = 1, type = 3, t1 = 5, speed = 0.4, " + Itself + " } }", "effects[id 1]: speed: is in hundredths of a unit per logic frame: write 40 for 0.4 units")]
    [InlineData("effects = { { id = 1, type = 3, t1 = 5, speed = 1.5, " + Itself + " } }", "effects[id 1]: speed: is in hundredths of a unit per logic frame: write 150 for 1.5 units")]
    [InlineData("effects = { { id = 1, type = 3, t1 = 5, speed = 25 * 0.3, " + Itself + " } }", null)]
    [InlineData("effects = { { id = 1, type = 12, duration = 5, distance = 1, isFree = true, " + Itself + " } }", null)]
    // A trap for roles that touch it, a thin beam, a range that a formula replaces, and a range that only selects the caster.
    [InlineData("projectile = { ranges = { { id = 1, range = 12, dir = 360 } } }", null)]
    [InlineData("projectile = { ranges = { { id = 1, type = 1, width = 8, height = 8, offset = 80 } } }", null)]
    [InlineData("projectile = { ranges = { { id = 1, range = 1, exp_range = '90', dir = 360 } } }", null)]
    [InlineData("projectile = { ranges = { { id = 1, range = 1, dir = 360 } } }, effects = { { id = 1, type = 8, filters = { { id = 1, meta = 'TagFilter', valid = { 'self' } } } } }", null)]
    public void Lengths_in_units_instead_of_hundredths_cause_a_warning(string action, string? warning) =>
        Assert.Equal(warning == null ? [] : [warning], Check($"{{ id = 1, duration = 9, {action} }}").Warnings);

    /// <summary>
    /// Seconds are frames divided by 15: 5000 / 15 = 333.3 is shown as 333. The limit itself
    /// already causes a warning, so 1800 is reported and 1799 isn't. Huge values are exempt, which
    /// is why 99999 passes although 20000 doesn't. Where a case sets the duration of the action,
    /// its text contains the key twice, and the later value has to replace the 9.
    /// </summary>
    [Theory]
    [InlineData("duration = 5000", "actions[id 1]: duration: is in logic frames, 15 per second: 5000 is 333 seconds")]
    [InlineData("effects = { { id = 1, type = 0, value = 5, restoreTime = 2000, " + Itself + " } }", "effects[id 1]: restoreTime: is in logic frames, 15 per second: 2000 is 133 seconds")]
    [InlineData("effects = { { id = 1, type = 5, states = { { type = 2, duration = 3000 } }, " + Itself + " } }", "effects[id 1].states[1]: duration: is in logic frames, 15 per second: 3000 is 200 seconds")]
    [InlineData("effects = { { id = 1, type = 13, summon_id = 81, lifetime = 20000 } }", "effects[id 1]: lifetime: is in logic frames, 15 per second: 20000 is 1333 seconds")]
    // Two minutes, almost two minutes, and three ways to write "forever".
    [InlineData("duration = 1800", "actions[id 1]: duration: is in logic frames, 15 per second: 1800 is 120 seconds")]
    [InlineData("duration = 1799", null)]
    [InlineData("effects = { { id = 1, type = 13, summon_id = 81, lifetime = -1 } }", null)]
    [InlineData("effects = { { id = 1, type = 5, states = { { type = 2, duration = 1000000 } }, " + Itself + " } }", null)]
    [InlineData("effects = { { id = 1, type = 5, states = { { type = 2, duration = 99999 } }, " + Itself + " } }", null)]
    public void Times_in_milliseconds_instead_of_logic_frames_cause_a_warning(string action, string? warning) =>
        Assert.Equal(warning == null ? [] : [warning], Check($"{{ id = 1, duration = 9, {action} }}").Warnings);

    [Fact]
    public void Skills_without_a_role_or_a_usable_button_cause_a_warning()
    {
        // Role 1 owns skill 3, so that skill is reported only for its missing icon and op. No role
        // lists passive skill 2, unlike in the tables of Check, whose role owns its passive skill.
        using var tables = new TestTables("""
            zorva_cfg.role_cfg = { { id = 1, radius = 35, hp_max = 9, speed = 23, collect_radius = 75, skill = { 3 } } }
            PassiveSkillConfig = { { id = 2, events = { 'RoleUseClimb' }, actions = { { id = 1 } } } }
            SkillConfig = { { id = 3, type = 1, cd = 9, events = { 'Skill_1_Use' }, actions = { { id = 1 } } } }
            """);
        List<string> warnings = [];
        Assert.Empty(tables.Check(warnings: warnings));
        // The messages are compared in full and in order: those of SkillConfig come first,
        // although PassiveSkillConfig is defined before it.
        Assert.Equal([
            "SkillConfig[id 3]: hasIcon: without it, the skill's button has no icon: write false if that is intended",
            "SkillConfig[id 3]: op: without it, players can't use the skill's button",
            "PassiveSkillConfig[id 2]: id: no role has this passive skill: add it to the \"passives\" of a mode, for all roles, or to the \"passive_skill\" of a creature",
        ], warnings);
    }
}
