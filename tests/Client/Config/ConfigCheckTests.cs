using Xunit;

namespace Zorva.Tests;

public class ConfigCheckTests
{
    [Fact]
    public void The_games_own_tables_have_no_faults()
    {
        using TestTables tables = TestTables.OfTheGame();
        Assert.Empty(tables.Check());
    }

    [Theory]
    [InlineData("zorva_cfg.hole_cfg = { { id = 1, file = 'Items.lua', raduis = 5 } }", "Items.lua: zorva_cfg.hole_cfg[id 1]: raduis: means nothing here")]
    [InlineData("zorva_cfg.hole_cfg = { { id = 1, radius = 40000 } }", "zorva_cfg.hole_cfg[id 1].radius: must be from -32767 to 32767, not 40000")]
    [InlineData("zorva_cfg.jedimode_cfg = { { id = 1, passives = 7 } }", "zorva_cfg.jedimode_cfg[id 1].passives: must be a list, not 7")]
    [InlineData("zorva_cfg.hole_cfg = { { id = 1 }, { id = 1 } }", "zorva_cfg.hole_cfg[id 1]: id: another row has it")]
    [InlineData("zorva_cfg.summon_cfg = { { id = 1, radius = 40, hp_max = 9, charge_recovery = 1, skill = { 7 } } }", "zorva_cfg.summon_cfg[id 1]: skill: there is no id 7")]
    [InlineData("PassiveSkillConfig = { { id = 1, events = { 'RoleDead' }, actions = { { id = 1 } } } }", "PassiveSkillConfig[id 1]: ConfigManager._parseEventID: Can not find event id from event name: RoleDead")]
    [InlineData("PassiveSkillConfig = { { id = 1, events = { 'RoleUseClimb' }, actions = { { id = 1, next = { { nextEvent = 'Skill_AJP_Move', nextActionId = 3 } } } } } }", "PassiveSkillConfig[id 1].actions[id 1].next[1]: nextActionId: there is no action 3")]
    [InlineData("PassiveSkillConfig = { { id = 1, events = { 'RoleUseClimb' }, actions = { { id = 1, duration = 3, effects = { { id = 1, type = 8 }, { id = 1, type = 8 } } } } } }", "PassiveSkillConfig[id 1].actions[id 1].effects[id 1]: id: another row of the list has it")]
    public void A_fault_is_told_with_file_row_and_key(string script, string problem)
    {
        using var tables = new TestTables(script);
        Assert.Equal([problem], tables.Check());
    }
}
