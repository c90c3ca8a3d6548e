/*
 * Checks the messages that content authors get for mistakes in the Lua tables. Each test writes a
 * small script into TestTables and calls Check, which returns errors as a list and adds warnings
 * to a separate list that the caller passes in. Load reads the same tables but throws a
 * ConfigException instead. Expected texts are compared whole, so a change of wording or order in
 * the checker has to be repeated here.
 */
using System.Collections.Generic;
using System.Linq;
using Game;
using Xunit;

namespace Zorva.Tests;

public class ConfigCheckTests
{
    /// <summary>
    /// A row should contain a single mistake and be valid otherwise, because the comparison also
    /// fails on additional messages. If a value can't be read, its key follows the row after a dot.
    /// If a value was read but breaks a rule, or the key is unknown, the key follows after a colon.
    /// The first case also shows that the key place replaces the name of the table in the message.
    /// </summary>
    [Theory]
    [InlineData("zorva_cfg.hole_cfg = { { id = 1, place = 'Items.lua: holes', raduis = 5 } }", "Items.lua: holes[id 1]: raduis: unknown key: did you mean \"radius\"?")]
    [InlineData("zorva_cfg.hole_cfg = { { id = 1, radius = '50' } }", "zorva_cfg.hole_cfg[id 1].radius: must be a number, not \"50\"")]
    [InlineData("zorva_cfg.hole_cfg = { { id = 1, radius = 40000 } }", "zorva_cfg.hole_cfg[id 1].radius: must be from -32767 to 32767, not 40000")]
    [InlineData("zorva_cfg.jedimode_cfg = { { id = 1, passives = 7 } }", "zorva_cfg.jedimode_cfg[id 1].passives: must be a list, not 7")]
    [InlineData("zorva_cfg.hole_cfg = { { id = 1 }, { id = 1 } }", "zorva_cfg.hole_cfg[id 1]: id: must be unique, but another row has the same id")]
    [InlineData("zorva_cfg.hole_cfg = { { id = 1, name = 'Hole' }, { id = 2, name = 'Hole' } }", "zorva_cfg.hole_cfg[id 2]: name: must be unique, but another row is also named \"Hole\"")]
    [InlineData("zorva_cfg.star_drop_cfg = { { id = 1, spLevels = { {} }, sLevels = { {} } } } zorva_cfg.starmode_cfg = { { id = 1, star_trans_value = 0 } }", "zorva_cfg.starmode_cfg[id 1]: star_trans_value: must be above 0")]
    [InlineData("zorva_cfg.star_drop_cfg = { { id = 2, spLevels = { {} }, sLevels = { {} } } } zorva_cfg.starmode_cfg = { { id = 1 } }", "zorva_cfg.starmode_cfg[id 1]: star_drops: a row with the id 1 is required: the star power that roles lose when they are hit")]
    [InlineData("zorva_cfg.star_drop_cfg = { { id = 1, sLevels = { {} } } } zorva_cfg.starmode_cfg = { { id = 1 } }", "zorva_cfg.star_drop_cfg[id 1]: spLevels: is required: the star power that a role loses when it is hit")]
    [InlineData("zorva_cfg.jedimode_cfg = { { id = 1 } } zorva_cfg.match_cfg = { { id = 1, mode_type = 1, mode_id = 1 } }", "zorva_cfg.match_cfg[id 1]: life_max: must be above 0, or no role is ever eliminated and the battle can't end")]
    [InlineData("zorva_cfg.summon_cfg = { { id = 1, radius = 40, hp_max = 999999999, charge_recovery = 1 } }", "zorva_cfg.summon_cfg[id 1]: hp_max: must be from 1 to 100000")]
    [InlineData("zorva_cfg.bullet_cfg = { { id = 1, type = 2 } }", "zorva_cfg.bullet_cfg[id 1].type: must be a Game.BulletResType, not 2")]
    [InlineData("zorva_cfg.summon_cfg = { { id = 1, radius = 40, hp_max = 9, charge_recovery = 1, skill = { 7 } } }", "zorva_cfg.summon_cfg[id 1]: skill: unknown id 7")]
    [InlineData("PassiveSkillConfig = { { id = 1, events = { 'RoleDamageHp' }, actions = { { id = 1 } } } }", "PassiveSkillConfig[id 1]: events: unknown name \"RoleDamageHp\": did you mean \"RoleDamageHP\"?")]
    [InlineData("PassiveSkillConfig = { { id = 1, events = { 'RoleUseClimb' }, actions = { { id = 1, next = { { nextEvent = 'Skill_AJP_Move', nextActionId = 3 } } } } } }", "PassiveSkillConfig[id 1].actions[id 1].next[1]: nextActionId: the skill has no action with the id 3")]
    [InlineData("PassiveSkillConfig = { { id = 1, events = { 'RoleUseClimb' }, actions = { { id = 1, duration = 3, effects = { { id = 1, type = 8 }, { id = 1, type = 8 } } } } } }", "PassiveSkillConfig[id 1].actions[id 1].effects[id 1]: id: must be unique within the list")]
    [InlineData("PassiveSkillConfig = { { id = 1, events = { 'RoleUseClimb' }, actions = { { id = 1, duration = 3, effects = { { id = 1, type = 0, exp_value = 'sum(curent_hp, max_hp)' } } } } } }", "PassiveSkillConfig[id 1].actions[id 1].effects[id 1].exp_value: unknown name \"curent_hp\": did you mean \"current_hp\"?")]
    [InlineData("PassiveSkillConfig = { { id = 1, events = { 'RoleUseClimb' }, actions = { { id = 1 } }, conditions = { meta = 'PropertyCondition', v1 = 'hp' } } }", "PassiveSkillConfig[id 1].conditions: must be a list of rows, each in its own braces: conditions = {{...}}")]
    public void Error_messages_name_the_table_row_and_key(string script, string problem)
    {
        using var tables = new TestTables(script);
        Assert.Equal([problem], tables.Check());
    }

    [Fact]
    public void Computed_numbers_may_have_rounding_errors()
    {
        // In floating point, 1.1 * 700 is slightly above 770 and 0.29 * 100 slightly below 29. The
        // first must not be refused as a fraction, and the second must not be cut off to 28.
        using var tables = new TestTables("zorva_cfg.role_cfg = { { id = 1, hp_max = 1.1 * 700, radius = 0.29 * 100 } }");
        Assert.Empty(tables.Check());
        RoleMeta role = Assert.Single(tables.Load().roleMetas.All());
        // Radii are written in hundredths of a unit, so 29 becomes 0.29.
        Assert.Equal((770, Fix.Ratio(29, 100)), (role.hp_max, role.radius));
    }

    /// <summary>
    /// The limit applies to the sum: 89000 + 600 + 300 + 60 + 40 is exactly 90000 and passes, and
    /// one more frame fails. At 15 frames per second, 90000 frames are 6000 seconds or 100 minutes.
    /// A total_frame of zero is allowed, but negative parts are refused one by one.
    /// </summary>
    [Theory]
    [InlineData("total_frame = 0", null)]
    [InlineData("total_frame = 89000, extra_frame = 600, ceremony_frame = 300, countdown_delay_frame = 60, countdown_frame = 40", null)]
    [InlineData("total_frame = 89000, extra_frame = 600, ceremony_frame = 300, countdown_delay_frame = 60, countdown_frame = 41", "total_frame: the sum with extra_frame, ceremony_frame, countdown_delay_frame, countdown_frame must be at most 90000 (100 minutes), not 90001")]
    [InlineData("total_frame = -1", "total_frame: must be 0 or more")]
    [InlineData("total_frame = 900, countdown_frame = -1", "countdown_frame: must be 0 or more")]
    public void Invalid_battle_durations_are_reported(string times, string? problem)
    {
        // The mode row and life_max are there to satisfy other rules for matches, so that the
        // durations alone decide the result.
        using var tables = new TestTables($$"""
            zorva_cfg.jedimode_cfg = { { id = 1 } }
            zorva_cfg.match_cfg = { { id = 1, mode_type = 1, mode_id = 1, life_max = 1, {{times}} } }
            """);
        Assert.Equal(problem == null ? [] : ["zorva_cfg.match_cfg[id 1]: " + problem], tables.Check());
    }

    /// <summary>
    /// A speed in units per second is multiplied by 100 and divided by 15: 3.6 becomes 24 and 1.5
    /// becomes 10. The value 360 is taken as hundredths per second, and 360 / 15 is 24 again. The
    /// value 0.24 is taken as units per logic frame, so it is only multiplied by 100.
    /// </summary>
    [Theory]
    [InlineData("role", "speed = 3.6", "speed: is in hundredths of a unit per logic frame, 15 per second: write 24 for 3.6 units per second")]
    [InlineData("role", "speed = 1.5", "speed: is in hundredths of a unit per logic frame, 15 per second: write 10 for 1.5 units per second")]
    [InlineData("summon", "speed = 360", "speed: is in hundredths of a unit per logic frame, 15 per second: write 24 for 3.6 units per second")]
    [InlineData("role", "speed = 0.24", "speed: is in hundredths of a unit per logic frame: write 24 for 0.24 units")]
    [InlineData("hole", "scale = 1.5", "scale: is in percent: write 150 for 1.5 times the size")]
    // A snail, a rocket, a third of the usual speed, and a computed speed with a rounding error.
    [InlineData("role", "speed = 2", null)]
    [InlineData("role", "speed = 75", null)]
    [InlineData("role", "speed = 24 * 0.35", null)]
    [InlineData("role", "speed = 0.1 * 3 * 10", null)]
    public void Speeds_and_sizes_in_the_wrong_unit_cause_a_warning(string table, string value, string? warning)
    {
        using TestTables tables = new($"zorva_cfg.{table}_cfg = {{ {{ id = 1, radius = 40, {(table == "hole" ? "" : "hp_max = 9, ")}{value} }} }}");
        // Holes have no hit points, so hp_max is left out for them. The doubled braces become the
        // single braces of the Lua tables.
        List<string> warnings = [];
        // A suspicious unit is a warning and not an error, because slow or fast creatures can be
        // intended.
        Assert.Empty(tables.Check(warnings: warnings));
        Assert.Equal(warning == null ? [] : [$"zorva_cfg.{table}_cfg[id 1]: {warning}"], warnings);
    }

    /// <summary>
    /// The suggestion is the number times 15, so 60 becomes 900. A length of 450 frames is 30
    /// seconds and is accepted as a real, short match.
    /// </summary>
    [Theory]
    [InlineData(60, "write 900 for 60 seconds")]
    [InlineData(300, "write 4500 for 300 seconds")]
    [InlineData(450, null)]
    public void The_length_of_a_match_in_seconds_instead_of_logic_frames_causes_a_warning(int length, string? remedy)
    {
        using TestTables tables = new($$"""
            zorva_cfg.jedimode_cfg = { { id = 1 } }
            zorva_cfg.match_cfg = { { id = 1, mode_type = 1, mode_id = 1, life_max = 1, total_frame = {{length}} } }
            """);
        List<string> warnings = [];
        // Errors are ignored here because this test is about the warnings.
        tables.Check(warnings: warnings);
        Assert.Equal(remedy == null ? [] : ["zorva_cfg.match_cfg[id 1]: total_frame: is in logic frames, 15 per second: " + remedy], warnings);
    }

    /// <summary>
    /// Reading nested effects is recursive, so without a check a cycle would overflow the stack,
    /// which .NET can't catch.
    /// </summary>
    [Fact]
    public void An_effect_that_contains_itself_is_reported_instead_of_crashing_the_game()
    {
        // The effect has to exist before it can be put into its own states, hence the separate
        // assignment in the second line.
        using var tables = new TestTables("""
            local effect = { id = 4, type = 5, frame = 1 }
            effect.states = { { type = 19, duration = 9, effects = { effect } } }
            PassiveSkillConfig = { { id = 1, events = { 'RoleUseClimb' }, actions = { { id = 1, duration = 3, effects = { effect } } } } }
            """);
        // The location ends at the effect where the cycle begins and doesn't repeat the nested
        // path.
        const string Problem = "PassiveSkillConfig[id 1].actions[id 1].effects[id 4]: contains itself";
        Assert.Equal([Problem], tables.Check());
        // Load must recognise the cycle by itself, because the game can read tables without
        // calling Check first.
        Assert.Equal(Problem, Assert.Throws<ConfigException>(tables.Load).Message);
    }

    [Fact]
    public void All_errors_are_reported_at_once()
    {
        // Mixes wrong values in one row, a row that isn't a table, and a second table with missing
        // keys, to show that none of them stops the check.
        using var tables = new TestTables("""
            zorva_cfg.role_cfg = { { id = 1, radius = 40, hp_max = 9, charge_recovery = 1, speed = 'fast', skill = { 'Slash' } }, 7 }
            zorva_cfg.dynamic_cfg = { { id = 1 } }
            """);
        // The order is that of the tables, then of the rows. The second row has no id that could
        // be read, so its position is shown as [2] instead.
        Assert.Equal([
            "zorva_cfg.role_cfg[id 1].speed: must be a number, not \"fast\"",
            "zorva_cfg.role_cfg[id 1].skill[1]: must be a number, not \"Slash\"",
            "zorva_cfg.role_cfg[2]: must be a table, not 7",
            "zorva_cfg.dynamic_cfg[id 1].random_info1: must be a table from ids to weights, not nil",
            "zorva_cfg.dynamic_cfg[id 1].random_info2: must be a table from ids to weights, not nil",
            "zorva_cfg.dynamic_cfg[id 1].random_info3: must be a table from ids to weights, not nil",
        ], tables.Check());
    }

    /// <summary>
    /// In the last case the role's Mage model exists, so that the missing Wolf model of the
    /// creature is the problem that gets reported.
    /// </summary>
    [Theory]
    [InlineData("zorva_cfg.dynamic_cfg = { { id = 1, name_res = 'Star', random_info1 = {}, random_info2 = {}, random_info3 = {} } }", "zorva_cfg.dynamic_cfg[id 1]: name_res: Prefab/Dynamic/Star.prefab not found")]
    [InlineData("zorva_cfg.skillop_cfg = { { id = 2, prefab_model1 = 'Fan.prefab' } }", "zorva_cfg.skillop_cfg[id 2]: prefab_model1: Fan.prefab not found")]
    [InlineData("zorva_cfg.role_cfg = { { id = 1, hp_max = 1, radius = 40 } } zorva_cfg.skin_cfg = { { id = 1, role_id = 1, role_char = 'Mage' } } zorva_cfg.summon_cfg = { { id = 1, hp_max = 1, radius = 40, name_res = 'Wolf' } }", "zorva_cfg.summon_cfg[id 1]: name_res: Prefab/Character/Wolf.prefab not found")]
    public void Missing_models_are_reported(string script, string problem)
    {
        using ContentFolder empty = new();
        using var tables = new TestTables(script);
        // The function takes the place of a search for real files. Comparing just the first
        // message lets a missing model cause further ones.
        Assert.Equal(problem, tables.Check(assetExists: path => path.Contains("Mage")).First());
        // With all assets present the same script has no errors, which proves that the message
        // came from the missing model.
        Assert.Empty(tables.Check(assetExists: _ => true));
    }
}
