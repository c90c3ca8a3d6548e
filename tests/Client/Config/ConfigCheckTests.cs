using System.Collections.Generic;
using System.Linq;
using Game;
using Xunit;

namespace Zorva.Tests;

public class ConfigCheckTests
{
    [Fact]
    public void The_games_own_tables_have_no_faults()
    {
        using TestTables tables = TestTables.OfTheGame();
        List<string> warnings = [];
        Assert.Empty(tables.Check(warnings: warnings));
        Assert.Empty(warnings);
    }

    [Theory]
    [InlineData("zorva_cfg.hole_cfg = { { id = 1, place = 'Items.lua: holes', raduis = 5 } }", "Items.lua: holes[id 1]: raduis: means nothing here: did you mean \"radius\"?")]
    [InlineData("zorva_cfg.hole_cfg = { { id = 1, radius = '50' } }", "zorva_cfg.hole_cfg[id 1].radius: must be a number, not \"50\"")]
    [InlineData("zorva_cfg.hole_cfg = { { id = 1, radius = 40000 } }", "zorva_cfg.hole_cfg[id 1].radius: must be from -32767 to 32767, not 40000")]
    [InlineData("zorva_cfg.jedimode_cfg = { { id = 1, passives = 7 } }", "zorva_cfg.jedimode_cfg[id 1].passives: must be a list, not 7")]
    [InlineData("zorva_cfg.hole_cfg = { { id = 1 }, { id = 1 } }", "zorva_cfg.hole_cfg[id 1]: id: another row has it")]
    [InlineData("zorva_cfg.hole_cfg = { { id = 1, name = 'Hole' }, { id = 2, name = 'Hole' } }", "zorva_cfg.hole_cfg[id 2]: name: another row is called \"Hole\", too")]
    [InlineData("zorva_cfg.star_drop_cfg = { { id = 1, spLevels = { {} }, sLevels = { {} } } } zorva_cfg.starmode_cfg = { { id = 1, star_trans_value = 0 } }", "zorva_cfg.starmode_cfg[id 1]: star_trans_value: must be above 0")]
    [InlineData("zorva_cfg.star_drop_cfg = { { id = 2, spLevels = { {} }, sLevels = { {} } } } zorva_cfg.starmode_cfg = { { id = 1 } }", "zorva_cfg.starmode_cfg[id 1]: star_drops: there is none with the id 1: it says what roles lose when they are hit")]
    [InlineData("zorva_cfg.star_drop_cfg = { { id = 1, sLevels = { {} } } } zorva_cfg.starmode_cfg = { { id = 1 } }", "zorva_cfg.star_drop_cfg[id 1]: spLevels: is needed: the star power that a hit costs")]
    [InlineData("zorva_cfg.jedimode_cfg = { { id = 1 } } zorva_cfg.match_cfg = { { id = 1, mode_type = 1, mode_id = 1 } }", "zorva_cfg.match_cfg[id 1]: life_max: must be above 0, or nobody is ever the last one")]
    [InlineData("zorva_cfg.summon_cfg = { { id = 1, radius = 40, hp_max = 999999999, charge_recovery = 1 } }", "zorva_cfg.summon_cfg[id 1]: hp_max: must be from 1 to 100000, as its bar gets a mark for every hundred")]
    [InlineData("zorva_cfg.bullet_cfg = { { id = 1, type = 2 } }", "zorva_cfg.bullet_cfg[id 1].type: must be a Game.BulletResType, not 2")]
    [InlineData("zorva_cfg.summon_cfg = { { id = 1, radius = 40, hp_max = 9, charge_recovery = 1, skill = { 7 } } }", "zorva_cfg.summon_cfg[id 1]: skill: there is no id 7")]
    [InlineData("PassiveSkillConfig = { { id = 1, events = { 'RoleDamageHp' }, actions = { { id = 1 } } } }", "PassiveSkillConfig[id 1]: events: there is no \"RoleDamageHp\": did you mean \"RoleDamageHP\"?")]
    [InlineData("PassiveSkillConfig = { { id = 1, events = { 'RoleUseClimb' }, actions = { { id = 1, next = { { nextEvent = 'Skill_AJP_Move', nextActionId = 3 } } } } } }", "PassiveSkillConfig[id 1].actions[id 1].next[1]: nextActionId: there is no action 3")]
    [InlineData("PassiveSkillConfig = { { id = 1, events = { 'RoleUseClimb' }, actions = { { id = 1, duration = 3, effects = { { id = 1, type = 8 }, { id = 1, type = 8 } } } } } }", "PassiveSkillConfig[id 1].actions[id 1].effects[id 1]: id: another row of the list has it")]
    [InlineData("PassiveSkillConfig = { { id = 1, events = { 'RoleUseClimb' }, actions = { { id = 1, duration = 3, effects = { { id = 1, type = 0, exp_value = 'sum(curent_hp, max_hp)' } } } } } }", "PassiveSkillConfig[id 1].actions[id 1].effects[id 1].exp_value: Can not find expression key action: curent_hp: did you mean \"current_hp\"?")]
    [InlineData("PassiveSkillConfig = { { id = 1, events = { 'RoleUseClimb' }, actions = { { id = 1 } }, conditions = { meta = 'PropertyCondition', v1 = 'hp' } } }", "PassiveSkillConfig[id 1].conditions: each row needs braces of its own: conditions = {{...}}")]
    public void A_fault_is_told_with_file_row_and_key(string script, string problem)
    {
        using var tables = new TestTables(script);
        Assert.Equal([problem], tables.Check());
    }

    [Theory]
    [InlineData("total_frame = 0", null)]
    [InlineData("total_frame = 89000, extra_frame = 600, ceremony_frame = 300, countdown_delay_frame = 60, countdown_frame = 40", null)]
    [InlineData("total_frame = 89000, extra_frame = 600, ceremony_frame = 300, countdown_delay_frame = 60, countdown_frame = 41", "total_frame: must be at most 90000 together with extra_frame, ceremony_frame, countdown_delay_frame, countdown_frame, not 90001: no battle lasts longer than 100 minutes")]
    [InlineData("total_frame = -1", "total_frame: must be 0 or more")]
    [InlineData("total_frame = 900, countdown_frame = -1", "countdown_frame: must be 0 or more")]
    public void A_battle_that_could_not_begin_or_end_is_refused(string times, string? problem)
    {
        using var tables = new TestTables($$"""
            zorva_cfg.jedimode_cfg = { { id = 1 } }
            zorva_cfg.match_cfg = { { id = 1, mode_type = 1, mode_id = 1, life_max = 1, {{times}} } }
            """);
        Assert.Equal(problem == null ? [] : ["zorva_cfg.match_cfg[id 1]: " + problem], tables.Check());
    }

    [Fact]
    public void An_effect_that_holds_itself_is_told_instead_of_ending_the_program()
    {
        using var tables = new TestTables("""
            local effect = { id = 4, type = 5, frame = 1 }
            effect.states = { { type = 19, duration = 9, effects = { effect } } }
            PassiveSkillConfig = { { id = 1, events = { 'RoleUseClimb' }, actions = { { id = 1, duration = 3, effects = { effect } } } } }
            """);
        const string Problem = "PassiveSkillConfig[id 1].actions[id 1].effects[id 4]: holds itself";
        Assert.Equal([Problem], tables.Check());
        Assert.Equal(Problem, Assert.Throws<ConfigException>(tables.Load).Message);
    }

    [Fact]
    public void All_faults_are_told_at_once()
    {
        using var tables = new TestTables("""
            zorva_cfg.role_cfg = { { id = 1, radius = 40, hp_max = 9, charge_recovery = 1, speed = 'fast', skill = { 'Slash' } }, 7 }
            zorva_cfg.dynamic_cfg = { { id = 1 } }
            """);
        Assert.Equal([
            "zorva_cfg.role_cfg[id 1].speed: must be a number, not \"fast\"",
            "zorva_cfg.role_cfg[id 1].skill[1]: must be a number, not \"Slash\"",
            "zorva_cfg.role_cfg[2]: must be a table, not 7",
            "zorva_cfg.dynamic_cfg[id 1].random_info1: must be a table from ids to weights, not nothing",
            "zorva_cfg.dynamic_cfg[id 1].random_info2: must be a table from ids to weights, not nothing",
            "zorva_cfg.dynamic_cfg[id 1].random_info3: must be a table from ids to weights, not nothing",
        ], tables.Check());
    }

    [Theory]
    [InlineData("zorva_cfg.dynamic_cfg = { { id = 1, name_res = 'Star', random_info1 = {}, random_info2 = {}, random_info3 = {} } }", "zorva_cfg.dynamic_cfg[id 1]: name_res: there is no Prefab/Dynamic/Star.prefab")]
    [InlineData("zorva_cfg.skillop_cfg = { { id = 2, prefab_model1 = 'Fan.prefab' } }", "zorva_cfg.skillop_cfg[id 2]: prefab_model1: there is no Fan.prefab")]
    [InlineData("zorva_cfg.role_cfg = { { id = 1, hp_max = 1, radius = 40 } } zorva_cfg.skin_cfg = { { id = 1, role_id = 1, role_char = 'Mage' } } zorva_cfg.summon_cfg = { { id = 1, hp_max = 1, radius = 40, name_res = 'Wolf' } }", "zorva_cfg.summon_cfg[id 1]: name_res: there is no Prefab/Character/Wolf.prefab")]
    public void A_row_whose_look_is_missing_is_told(string script, string problem)
    {
        using var tables = new TestTables(script);
        Assert.Equal(problem, tables.Check(assetExists: path => path.Contains("Mage")).First());
        Assert.Empty(tables.Check(assetExists: _ => true));
    }
}
