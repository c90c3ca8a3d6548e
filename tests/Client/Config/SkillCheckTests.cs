using System.Collections.Generic;
using Xunit;

namespace Zorva.Tests;

/// <summary>What a table author is told of a skill whose actions are these. Each place begins at the actions.</summary>
public class SkillCheckTests
{
    private const string Enemies = "filters = { { id = 1, meta = 'TagFilter', valid = { 'enemy' } } }";
    private const string Itself = "filters = { { id = 1, meta = 'TargetFilter', valid = { 'self' } } }";

    private static (List<string> Refused, List<string> Warned) Check(string actions, string skill = "events = { 'RoleUseClimb' }")
    {
        using var tables = new TestTables($$"""
            zorva_cfg.role_cfg = { { id = 1, name = 'Slime', radius = 35, hp_max = 9, energy_max = 5, passive_skill = { 1 } } }
            zorva_cfg.summon_cfg = { { id = 81, radius = 40, hp_max = 9 } }
            zorva_cfg.bullet_cfg = { { id = 1, name = 'Arrow' } }
            PassiveSkillConfig = { { id = 1, {{skill}}, actions = { {{actions}} } } }
            """);
        List<string> warned = [];
        List<string> refused = tables.Check(warnings: warned);
        static string FromActions(string line) => line.Replace("PassiveSkillConfig[id 1].", "").Replace("actions[id 1].", "");
        return (refused.ConvertAll(FromActions), warned.ConvertAll(FromActions));
    }

    private const string Around = "projectile = { ranges = { { range = 100, dir = 360 } } }";

    private static string Effect(string keys, string action = Around) =>
        $"{{ id = 1, duration = 9, {action}, effects = {{ {{ id = 1, {keys}, {(keys.Contains("filters") ? "" : Enemies)} }} }} }}";

    private static string Bullet(string keys) =>
        $"{{ id = 1, duration = 9, type = 1, projectile = {{ bullets = {{ {{ id = 1, bulletId = 1, {keys} }} }} }} }}";

    [Theory]
    [InlineData("type = 0, frame = 0", "effects[id 1]: frame: must be 1 or more, or it never happens")]
    [InlineData("type = 3, speed = 40", "effects[id 1]: t1: nobody is moved")]
    [InlineData("type = 10", "effects[id 1]: type: AddContinuousAreaEffect does nothing")]
    [InlineData("type = 17", "effects[id 1]: type: SkillCdEffect does nothing")]
    [InlineData("type = 5, states = { { type = 19, duration = 9 } }", "effects[id 1].states[1]: radius: without one the aura reaches nobody")]
    [InlineData("type = 5, states = { { type = 0, duration = 9, attr = 'AttrLuck' } }", "effects[id 1].states[1]: attr: roles have no \"AttrLuck\"")]
    [InlineData("type = 5, states = { { type = 0, duration = 9, attr = 'AtrSpeedBonus' } }", "effects[id 1].states[1]: attr: roles have no \"AtrSpeedBonus\": did you mean \"AttrSpeedBonus\"?")]
    [InlineData("type = 5, states = { { type = 2, duration = -1, exp_duration = '9' } }", "effects[id 1].states[1]: duration: EffectStunState must end with the role's life, so it can't be -1")]
    [InlineData("type = 0, exp_value = 'max(holdtime)'", "effects[id 1].exp_value: max needs 2 arguments")]
    [InlineData("type = 0, exp_value = 'sum(1, div(holdtime, 0))'", "effects[id 1].exp_value: div by 0")]
    [InlineData("type = 0, exp_value = 'sum(1, 2'", "effects[id 1]: exp_value: \"sum(1, 2\" lacks a closing bracket")]
    [InlineData("type = 0, exp_value = 'sum(1, 2) - 5'", "effects[id 1].exp_value: \"- 5\" behind the last bracket counts for nothing")]
    [InlineData("type = 0, value = 0.5", "effects[id 1].value: must be a whole number, not 0.5")]
    [InlineData("type = 0, value = 5, pr = 0.3", "effects[id 1].pr: must be a whole number, not 0.3")]
    [InlineData("type = 0, filters = { { id = 1, meta = 'TagFilter', valid = { 'enemies' } } }", "effects[id 1].filters[id 1]: nobody gets the tag \"enemies\"")]
    [InlineData("type = 0, filters = { { id = 1, meta = 'TagFilter', valid = { 'enmy' } } }", "effects[id 1].filters[id 1]: nobody gets the tag \"enmy\": did you mean \"enemy\"?")]
    [InlineData("type = 0, filters = { { id = 1, meta = 'TargetFilter' } }", "effects[id 1].filters[id 1]: valid: must name one role")]
    public void An_effect_that_cant_work_is_refused(string effect, string problem) => Assert.Equal([problem], Check(Effect(effect)).Refused);

    [Theory]
    [InlineData("count = 1, frame = 1, t1 = 5", "splashRadius: without one the bullet hits every role on the map")]
    [InlineData("count = 1, t1 = 5, splashRadius = 0", "frame: must be 1 or more, or nothing is fired")]
    [InlineData("frame = 1, t1 = 5, splashRadius = 0", "count: must be 1 or more, or nothing is fired")]
    [InlineData("count = 100000, frame = 1, t1 = 5, splashRadius = 0", "count: must be at most 360, one for each degree, or the battle stands still")]
    [InlineData("count = 1, frame = 1, splashRadius = 0", "t1: the bullet never flies")]
    public void A_bullet_that_cant_work_is_refused(string bullet, string problem) =>
        Assert.Equal(["projectile.bullets[id 1]: " + problem], Check(Bullet(bullet)).Refused);

    [Theory]
    [InlineData("type = 1", "actions[id 1]: projectile: an action of type Range needs bullets")]
    [InlineData("favorite = 5", "actions[id 1]: favorite: HpLowestFriend chooses nobody")]
    public void An_action_that_cant_work_is_refused(string action, string problem) =>
        Assert.Equal([problem], Check($"{{ id = 1, duration = 9, {action} }}").Refused);

    [Theory]
    [InlineData("meta = 'PropertyCondition', v1 = 'mp', op = '<', v2 = '30%'", "v1: must be \"hp\" or \"energy\", not \"mp\"")]
    [InlineData("meta = 'PropertyCondition', v1 = 'hp', op = '<', v2 = 'half'", "v2: must be a number or a percentage, not \"half\"")]
    [InlineData("meta = 'TerrainCondition', op = 'in', v2 = '9,99'", "v2: there is no terrain \"99\"")]
    [InlineData("meta = 'TerrainCondition', op = '<', v2 = '1,9'", "op: TerrainCondition can't compare by \"<\"")]
    [InlineData("meta = 'TagCondition', v1 = 'target', op = 'in', v2 = 'enemy'", "v1: there is no role \"target\"")]
    [InlineData("meta = 'TagCondition', v1 = 'self', op = 'in', v2 = 'fly, swim'", "v2: nobody gets the tag \" swim\": did you mean \"swim\"?")]
    [InlineData("meta = 'StateTypeCondition', v1 = 'self', op = 'notin', v2 = 'StunState'", "op: StateTypeCondition can't compare by \"notin\"")]
    [InlineData("meta = 'StateTypeCondition', v1 = 'self', op = 'in', v2 = 'Stun'", "v2: there is no state \"Stun\"")]
    [InlineData("meta = 'IdCondition', v1 = 'self', op = '==', v2 = '7'", "v2: there is no role \"7\"")]
    [InlineData("meta = 'PlayCondition', op = '='", "op: PlayCondition can't compare by \"=\"")]
    [InlineData("meta = 'Play', op = '=='", "meta: there is no \"Play\"")]
    public void A_condition_that_would_leave_its_gate_open_is_refused(string condition, string problem)
    {
        string row = $"conditions = {{ {{ id = 1, {condition} }} }}";
        Assert.Equal(["conditions[id 1]: " + problem], Check("{ id = 1, duration = 9 }", "events = { 'RoleUseClimb' }, " + row).Refused);
    }

    [Fact]
    public void Tags_that_a_table_makes_up_may_be_asked_for() =>
        Assert.Empty(Check(Effect("type = 5, states = { { type = 18, duration = 9, tags = { 'wet' } } }, filters = { { id = 1, meta = 'TagFilter', valid = { 'wet' } } }")).Refused);

    // Who hurts an enemy hears of it, and who interrupts itself.
    [Theory]
    [InlineData("type = 0, value = -5", "DamageHP", Enemies, Itself)]
    [InlineData("type = 8", "ActionInterrupted", Itself, Enemies)]
    public void Actions_that_would_follow_each_other_without_end_in_one_frame_are_refused(string effect, string cause, string causing, string harmless)
    {
        string Action(int id, int next, string filters) =>
            $"{{ id = {id}, duration = 9, effects = {{ {{ id = 1, {effect}, {filters} }} }}, next = {{ {{ nextEvent = 'Skill_AJP_{cause}', nextActionId = {next} }} }}, "
            + $"projectile = {{ ranges = {{ {(filters == Enemies ? "{ range = 100, dir = 360 }" : "")} }} }} }}";

        string Circle(string filters) => string.Join(", ", Action(1, 2, causing), Action(2, 3, filters), Action(3, 2, causing));
        string problem = $"next: Skill_AJP_{cause} leads back here in the same frame, without end";
        Assert.Equal(["actions[id 2]: " + problem, "actions[id 3]: " + problem], Check(Circle(causing)).Refused);
        Assert.Empty(Check(Circle(harmless)).Refused);
    }

    [Theory]
    [InlineData("type = 0, value = -5, filters = {}", "effects[id 1]: filters: without any it hits the caster and friends, too")]
    [InlineData("type = 0, value = -5, " + Itself, "effects[id 1]: filters: P.itself() and other TargetFilters add a role to all in reach, who are hit as well: take P.itself_in_range(), or an action without a range")]
    [InlineData("type = 0, value = -5, isSingle = true", "effects[id 1]: isSingle: needs a lockingRange on the action, or it hits all in reach")]
    [InlineData("type = 0", "effects[id 1]: value: without one nothing changes")]
    [InlineData("type = 0, value = 5", "effects[id 1]: value: heals enemies; a negative one hurts them")]
    [InlineData("type = 0, value = -5, pr = 0", "effects[id 1]: pr: with a chance of 0 percent it never happens")]
    [InlineData("type = 5", "effects[id 1]: states: without one nothing happens")]
    [InlineData("type = 5, states = { { type = 0, duration = 9, attr = 'AttrSpeedBonus' } }", "effects[id 1].states[1]: value: without one nothing changes")]
    [InlineData("type = 5, states = { { type = 19, duration = 9, radius = 100 } }", "effects[id 1].states[1]: effects: without one the aura does nothing")]
    [InlineData("type = 5, states = { { type = 2, duration = 9 } }, filters = {}", "effects[id 1]: filters: without any it hits the caster and friends, too")]
    [InlineData("type = 0, percent = -5, max = false", "effects[id 1]: max: false takes the smaller of value and percent, and value is 0")]
    [InlineData("type = 5, states = { { type = 12, exp_duration = '9' } }", "effects[id 1].states[1]: duration: is needed beside exp_duration, or the state ends when it is laid once more")]
    [InlineData("type = 5, states = { { type = 2, duration = 9, stack = 2 } }", "effects[id 1].states[1]: stack: a role carries EffectStunState only once")]
    [InlineData("type = 13, summon_id = 81", "effects[id 1]: lifetime: without one the creature is gone at once; -1 lets it stay until it dies")]
    [InlineData("type = 13, summon_id = 81, lifetime = -1, ai_rule = 1", "effects[id 1]: ai_rule: only scripts read it; the creature is moved by its own passives")]
    public void An_effect_that_is_rarely_meant_like_that_is_allowed_but_told(string effect, string warning)
    {
        (List<string> refused, List<string> warned) = Check(Effect(effect));
        Assert.Empty(refused);
        Assert.Equal([warning], warned);
    }

    [Theory]
    [InlineData("{ id = 1, duration = 9, lockingRange = 300, canMove = true }", "actions[id 1]: lockingRange: with canMove and without canRotate the caster can't turn to the target")]
    [InlineData("{ id = 1, duration = 9, effects = { { id = 1, type = 0, value = -5 } } }", "effects[id 1]: filters: reach nobody: the action needs a range in its projectile, or the effect P.itself()")]
    [InlineData("{ id = 1, duration = 9, effects = { { id = 1, type = 0, value = -5, " + Enemies + " } } }", "effects[id 1]: filters: reach nobody: the action needs a range in its projectile, or the effect P.itself()")]
    [InlineData("{ id = 1, duration = 9, effects = { { id = 1, type = 0, value = -5, filters = { { id = 1, meta = 'TargetFilter', valid = { 'attack_source' } } } } } }", "effects[id 1].filters[id 1]: valid: \"attack_source\" is known when RoleDamageHP or RoleEndDead starts the skill, and never here")]
    [InlineData("{ id = 1, duration = 9, next = { { nextEvent = 'RoleDamageHP', nextActionId = 1 } } }", "next[1]: nextEvent: only those that begin with Skill_AJP_ lead on, so RoleDamageHP never does")]
    [InlineData("{ id = 1, duration = 9, projectile = { ranges = { { id = 1, dir = 360 } } } }", "projectile.ranges[id 1]: range: a Fan reaches nobody without \"range\" and \"dir\"")]
    // With a radius of 0.35 each, it reaches 1.4 from frame to frame.
    [InlineData("{ id = 1, duration = 9, type = 1, projectile = { bullets = { { id = 1, bulletId = 1, count = 1, frame = 1, t1 = 5, splashRadius = 0, radius = 35, speed = 140 } } } }", null)]
    [InlineData("{ id = 1, duration = 9, type = 1, projectile = { bullets = { { id = 1, bulletId = 1, count = 1, frame = 1, t1 = 5, splashRadius = 0, radius = 35, speed = -141 } } } }", "projectile.bullets[id 1]: speed: the bullet can fly over a role between two frames; make it slower or its radius larger")]
    [InlineData("{ id = 1, duration = 9, type = 1, projectile = { bullets = { { id = 1, bulletId = 1, count = 1, frame = 1, t1 = 5, splashRadius = 0, tracking = true } } } }", "projectile.bullets[id 1]: tracking: turns only the picture of the bullet to a target; it flies straight on")]
    public void An_action_that_is_rarely_meant_like_that_is_allowed_but_told(string action, string? warning) =>
        Assert.Equal(warning == null ? [] : [warning], Check(action).Warned);

    [Theory]
    [InlineData("events = { 'RoleStartDead', 'RoleEndDead' }", "events: what a dead role does ends before its first effect, so RoleStartDead starts nothing; RoleEndDead works")]
    [InlineData("events = { 'RoleUseClimb' }, energy = 6", "energy: Slime has at most 5 (energy_max), so it can never pay 6")]
    [InlineData("events = { 'RoleAttackHP' }, conditions = { { id = 1, meta = 'TagCondition', v1 = 'attack_source', op = 'in', v2 = 'enemy' } }", "conditions[id 1]: v1: \"attack_source\" is known when RoleDamageHP or RoleEndDead starts the skill, and never here")]
    public void A_skill_that_is_rarely_meant_like_that_is_allowed_but_told(string skill, string warning) =>
        Assert.Equal([warning], Check("{ id = 1, duration = 9 }", skill).Warned.ConvertAll(line => line.Replace("PassiveSkillConfig[id 1]: ", "")));

    [Fact]
    public void Skills_that_nobody_has_or_sees_are_told()
    {
        using var tables = new TestTables("""
            zorva_cfg.role_cfg = { { id = 1, radius = 35, hp_max = 9, speed = 23, skill = { 3 } } }
            PassiveSkillConfig = { { id = 2, events = { 'RoleUseClimb' }, actions = { { id = 1 } } } }
            SkillConfig = { { id = 3, type = 1, cd = 9, events = { 'Skill_1_Use' }, actions = { { id = 1 } } } }
            """);
        List<string> warned = [];
        Assert.Empty(tables.Check(warnings: warned));
        Assert.Equal([
            "SkillConfig[id 3]: hasIcon: without it the button is empty",
            "SkillConfig[id 3]: op: without it players can't press the button",
            "PassiveSkillConfig[id 2]: id: nobody has this passive: name it in the \"passives\" of a mode, for all roles, or in the \"passive_skill\" of a creature",
        ], warned);
    }
}
