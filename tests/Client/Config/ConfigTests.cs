/*
 * Checks how Lua tables become the GameConfig that battles read: default values, conversions of
 * units, derived asset names, sorting, and the treatment of broken rows. Load and Skill build a
 * configuration from a short script, and the tests compare its records. Broken values end loading
 * with a ConfigException, while unknown ids and names are logged and loading goes on. The manager
 * loads holes and texts in separate calls, so tests that need them make these calls themselves.
 */
using System.Linq;
using Game;
using QVEngine.LuaType;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public class ConfigTests
{
    /// <summary>
    /// The tables are disposed before the caller looks at the result, so a configuration has to be
    /// usable without them.
    /// </summary>
    private static GameConfig Load(string script)
    {
        using var tables = new TestTables(script);
        return tables.Load();
    }

    /// <summary>
    /// The parameter is the inside of a Lua row, without braces. The helper adds the id, the type
    /// and one skillop row, and returns the skill that results.
    /// </summary>
    private static SkillMeta Skill(string row) =>
        Load($$"""
            zorva_cfg.skillop_cfg = { { id = 2 } }
            SkillConfig = { { id = 1, type = 1, {{row}} } }
            """).skillMetas.First()!;

    [Fact]
    public void The_files_that_Tables_lua_lists_become_the_config_tables()
    {
        using TestTables tables = TestTables.OfTheTestGame();
        using var log = new LogLines();
        GameConfig config = tables.Load();
        // Holes aren't part of Load, so they need this call before they are compared below. It
        // comes before the check of the log, which thus covers them too.
        tables.Manager(config).loadHoleMetas();
        Assert.Empty(log);

        Assert.Equal("Mage", config.roleMetas.Get(3)!.name);
        Assert.Equal([1301, 1302, 1303], config.roleMetas.Get(3)!.skill);
        // The table names the event, but the record stores its number, hence the cast back.
        Assert.Equal([EventMessageType.Skill_2_Use], config.skillMetas.Get(1302)!.eventIDs.Select(id => (EventMessageType)id));
        Assert.Equal(3, config.skinMetas.FindSkinIDByRoleID(3));
        Assert.Equal("stars", config.modeMetas.GetModeMeta(2, 1)!.name);
        Assert.Equal(105, config.matchMetas.Get(1)!.pre_frame);
        // The radius is 50 in the table, in hundredths of a unit.
        Assert.Equal((Fix)50 / 100, config.holeMetas.Get(1)!.radius);
    }

    [Fact]
    public void Missing_keys_have_default_values()
    {
        // Id 3 occurs twice. The first row wins, which is why hp_max is 0 below and not 9.
        GameConfig config = Load("""
            zorva_cfg.role_cfg = { { id = 3 }, { id = 4, grass_invisible = 0, scale = 250, radius = 150 }, { id = 3, hp_max = 9 } }
            zorva_cfg.starmode_cfg = { { id = 1 }, { id = 2, drop_dis_min = 150 } }
            zorva_cfg.skillop_cfg = { { id = 1, move_z = 2 }, { id = 2, move_z = 1 } }
            GlobalSkillConfig = { { id = 1, type = 2 } }
            PassiveSkillConfig = { { id = 1, type = 3 } }
            """);
        RoleMeta plain = config.roleMetas.Get(3)!, changed = config.roleMetas.Get(4)!;
        Assert.Equal((15, true, 150, 1f, 0, 15), (plain.hp_recovery_cycle, plain.grass_invisible, plain.role_info_name_height, plain.scale, plain.hp_max, plain.GetHash()));
        // A missing grass_invisible means true, so switching it off takes an explicit 0. The scale
        // is in percent and the radius in hundredths: 250 becomes 2.5 and 150 becomes 1.5.
        Assert.Equal((false, 2.5f, "1.5"), (changed.grass_invisible, changed.scale, changed.radius.ToString()));
        // Without drop_dis_min the distance is 2, and 150 gives 3 / 2.
        Assert.Equal([(Fix)2, (Fix)3 / 2], config.modeMetas.starModeMetas.All().Select(mode => mode.drop_dis_min));
        // Just the value 1 counts as true here: 2 gives false.
        Assert.Equal([false, true], config.skillOpMetas.All().Select(op => op.move_z));
        Assert.Equal(SkillType.Global, config.skillGlobalMetas.First()!.type);
        Assert.Equal(SkillType.Passive, config.skillPassiveMetas.First()!.type);
    }

    /// <summary>
    /// Load stops at the first problem and throws, whereas Check collects them. The last skin case
    /// is refused because both components would get the name R1_Hat and couldn't be told apart.
    /// </summary>
    [Theory]
    [InlineData("zorva_cfg.role_cfg = { { id = 3, speed = 'fast' } }", "zorva_cfg.role_cfg[id 3].speed: must be a number, not \"fast\"")]
    [InlineData("zorva_cfg.role_cfg = { { id = 3, place = 'Blade.lua: role', ui_visible = true } }", "Blade.lua: role[id 3].ui_visible: must be a number, not true")]
    [InlineData("zorva_cfg.role_cfg = { 7 }", "zorva_cfg.role_cfg[1]: must be a table, not 7")]
    [InlineData("zorva_cfg.role_cfg = nil", "zorva_cfg.role_cfg: the table is missing")]
    [InlineData("zorva_cfg.dynamic_cfg = { { id = 3 } }", "zorva_cfg.dynamic_cfg[id 3].random_info1: must be a table from ids to weights, not nil")]
    [InlineData("zorva_cfg.match_cfg = { { id = 1, team_player_ids = 6 } }", "zorva_cfg.match_cfg[id 1].team_player_ids: must be a list, not 6")]
    [InlineData("zorva_cfg.role_cfg = { { id = 3, components = { 'Hat', 'Hat' } } } zorva_cfg.skin_cfg = { { id = 1, role_id = 3, role_char = 'R1' } }", "zorva_cfg.skin_cfg[id 1].role_id: two components of the role are named R1_Hat")]
    [InlineData("zorva_cfg.starmode_cfg = { { id = 1, main_victory_color_main = 'FF00' } }", "zorva_cfg.starmode_cfg[id 1].main_victory_color_main: must be a colour such as FF8000FF, not \"FF00\"")]
    public void Invalid_values_are_reported_with_their_location(string script, string message) =>
        Assert.Equal(message, Assert.Throws<ConfigException>(() => Load(script)).Message);

    [Fact]
    public void Infinite_numbers_can_be_added_without_an_overflow()
    {
        // If math.huge became the largest int, the sum of two would wrap around to -2. The stored
        // number therefore has to be positive and at most half of that maximum.
        int lead = Load("zorva_cfg.starmode_cfg = { { id = 1, die_sp_drop_max_req = math.huge } }").modeMetas.starModeMetas.First()!.die_sp_drop_max_req;
        Assert.True(lead + lead > lead);
    }

    // Replays contain this hash, so that the game can warn if a replay was recorded with other tables.
    [Fact]
    public void The_hash_of_the_tables_only_depends_on_values_that_affect_battles()
    {
        // The raw string ends with an empty line, so that the change that Hash appends starts on a
        // line of its own.
        const string Tables = """
            zorva_cfg.role_cfg = { { id = 1, hp_max = 100, speed = 7 } }
            zorva_cfg.dynamic_cfg = { { id = 1, random_info1 = {}, random_info2 = {}, random_info3 = {} } }
            zorva_cfg.gen_rule_cfg = { { id = 1, init_frame = 3, interval = 8, batch = 1 } }
            PassiveSkillConfig = { { id = 1, type = 3, cd = 256, actions = { { id = 1, duration = 9, effects = { { id = 1, type = 1, frame = 4 } } } } } }
            SkillConfig = { { id = 1, type = 1, energy = 2, cd = 64, actions = { {
              id = 1, duration = 9, next = { { nextEvent = 'Skill_AJP_Move', nextActionId = 5 } }, effects = { { id = 1, type = 0, value = 8, restoreTime = 16 } } } } } }

            """;
        // This number belongs to exactly these tables. If the script above or the set of hashed
        // values changes, it has to change in all three lines.
        Assert.Equal(306, Hash(""));
        // An added global skill leaves the hash as it is, but one more hit point must not.
        Assert.Equal(306, Hash("GlobalSkillConfig = { { id = 1, cd = 4 } }"));
        Assert.NotEqual(306, Hash("zorva_cfg.role_cfg[1].hp_max = 101"));

        static int Hash(string change)
        {
            // Each call builds new tables, so one change can't affect the next hash.
            using var tables = new TestTables(Tables + change);
            return tables.Manager(tables.Load()).GetHash();
        }
    }

    [Fact]
    public void Weighted_lists_store_cumulative_weights()
    {
        DynamicMeta tool = Load("zorva_cfg.dynamic_cfg = { { id = 1, random_info1 = { 30, 70 }, random_info2 = {}, random_info3 = {} } }").dynamicMetas.First()!;
        // Each entry holds the sum up to itself: 30, then 30 + 70 = 100. The last sum is also the
        // total, and an empty list has the total 0.
        Assert.Equal([new(1, 30), new(2, 100)], tool.random_info1);
        Assert.Equal((100, 0, DynamicItemType.Tool), (tool.random_info1.total, tool.random_info2.total, tool.type));
    }

    [Fact]
    public void Star_drop_levels_are_sorted_by_value_regardless_of_their_keys()
    {
        // Lua doesn't define the order in which a table's keys are visited, so the levels have to
        // be sorted after reading. The keys are written in descending order here, and one is the
        // word low, to show that keys aren't needed as positions.
        StarModeMeta mode = Load("""
            zorva_cfg.starmode_cfg = { { id = 1 } }
            zorva_cfg.star_drop_cfg = { { id = 1,
              spLevels = { [20] = { spMin = 20 }, [0] = { spMin = 0, spDropLevels = { low = { dpMin = 0 } } } },
              sLevels = { [10] = { spMin = 10 }, [1] = { spMin = 1, sDropLevels = { [5] = { spValue = 5 }, [1] = { spValue = 1 } } } } } }
            """).modeMetas.starModeMetas.First()!;
        Assert.Equal([0, 20], mode.listSPDM.Select(band => band.spMin));
        Assert.Single(mode.listSPDM[0].listSPDLM);
        Assert.Equal([1, 10], mode.listSDM.Select(band => band.spMin));
        // The inner levels are sorted by spValue in the same way as the outer ones by spMin.
        Assert.Equal([1, 5], mode.listSDM[0].listSDLM.Select(level => level.spValue));
    }

    [Fact]
    public void The_assets_of_a_skin_are_named_after_its_character_and_suit()
    {
        SkinMeta skin = Load("""
            zorva_cfg.role_cfg = { { id = 3, components = { 'Hat' }, summons = { 'Cat' } } }
            zorva_cfg.skin_cfg = { { id = 1, role_id = 3, role_char = 'R1', role_suit = 'S2', has_common_eye = 1, common_eye_mat_name = 'Eye_Blue', has_common_eyelight = 2 } }
            """).skinMetas.First()!;
        // The character and the suit are joined to R1_S2, which names the prefab and the first
        // material. The second material has _A at its end.
        Assert.Equal("Prefab/Character/R1_S2.prefab", skin.path_role_prefab);
        Assert.Equal(["Art/Character/R1/Materials/R1_S2.mat", "Art/Character/R1/Materials/R1_S2_A.mat"], skin.path_role_mats);
        // A component stands between character and suit, which gives R1_Hat_S2. The shared eye is
        // listed under its material name, without either of them.
        Assert.Equal(["R1_Hat_S2", "Eye_Blue"], skin.name_components);
        // Index 1 is the material with _A, as in the list of the skin itself.
        Assert.Equal("Art/Material/Character/Eye_Blue_A.mat", skin.path_components_mats["Eye_Blue"][1]);
        Assert.Equal("Prefab/Character/R1_Cat_S2.prefab", skin.path_summons_prefabs["R1_Cat_S2"]);
        Assert.Equal(Color.Black, skin.eye_ball_color);
    }

    [Theory]
    // The creature uses a variant of the summoner's model, a separate model, or the summoner's own model.
    [InlineData("Cat", "R1_Cat_S2", "R1")]
    [InlineData("Wolf", "Wolf", "Wolf")]
    [InlineData(null, "R1_S2", "R1")]
    public void A_summoned_creature_without_its_own_model_looks_like_its_summoner(string? nameRes, string template, string character)
    {
        // Cat is in the role's list of summons and Wolf is not. That decides whether a name_res
        // leads to a variant such as R1_Cat_S2 or to a model of its own.
        SkinMeta skin = Load("""
            zorva_cfg.role_cfg = { { id = 3, summons = { 'Cat' } } }
            zorva_cfg.skin_cfg = { { id = 1, role_id = 3, role_char = 'R1', role_suit = 'S2' } }
            """).skinMetas.First()!;
        SkinMeta look = skin.OfSummon(new SummonMeta { name_res = nameRes });
        Assert.Equal((template, $"Prefab/Character/{template}.prefab"), (look.name_role, look.path_role_prefab));
        // The folder follows the character: variants stay in the summoner's folder, but Wolf has
        // its own.
        Assert.Equal([$"Art/Character/{character}/Materials/{template}.mat", $"Art/Character/{character}/Materials/{template}_A.mat"], look.path_role_mats);
    }

    [Fact]
    public void Follow_up_actions_for_the_same_event_are_always_tried_in_the_same_order()
    {
        // All five jumps wait for the same event, so their order decides which action is tried
        // first.
        ActionMeta action = Skill("""
            actions = { { id = 1, next = {
              { nextEvent = 'Skill_AJP_Move', nextActionId = 1 }, { nextEvent = 'Skill_AJP_Move', nextActionId = 2 },
              { nextEvent = 'Skill_AJP_Move', nextActionId = 3 }, { nextEvent = 'Skill_AJP_Move', nextActionId = 4 },
              { nextEvent = 'Skill_AJP_Move', nextActionId = 5 } } } }
            """).actions[0];
        // This isn't the order of the table. The expected list pins the exact result for equal
        // events, so another sorting method, even a stable one, would make this fail and change
        // battles.
        Assert.Equal([4, 5, 3, 1, 2], action.nextActions.Select(jump => jump.nextActionId));
        Assert.False(action.isLastAction);

        var ids = new[] { 5, 3, 9, 3, 1 }.Select(id => new BaseData { id = id }).ToList();
        // Sorts the list in place by ascending id and keeps both records with the id 3.
        RecordSort.ById(ids);
        Assert.Equal([1, 3, 3, 5, 9], ids.Select(record => record.id));
    }

    [Fact]
    public void A_skin_with_an_unknown_role_is_logged_and_skipped()
    {
        using var log = new LogLines();
        // The skill also has projectile = false, which must be read as no projectile and yield an
        // empty list of ranges, not a failure.
        GameConfig config = Load("""
            zorva_cfg.skin_cfg = { { id = 1, role_id = 3 } }
            SkillConfig = { { id = 1, type = 1, actions = { { id = 1, projectile = false } } } }
            """);
        Assert.Equal(0, config.skinMetas.Count());
        Assert.Contains("role id: 3 !", Assert.Single(log));
        Assert.Empty(config.skillMetas.First()!.actions[0].projectile.ranges);
    }

    [Fact]
    public void A_skill_with_unknown_names_or_types_still_loads()
    {
        using var log = new LogLines();
        SkillMeta skill = Skill("""
            events = { 'Skill_1_Use', 'Count' }, conditions = { { id = 1, meta = 'tagCondition' } }, op = { id = 9 },
            actions = { { id = 1, name = 'cut', duration = 2, sensitivity = 181,
              projectile = { ranges = { { dir = 45, width = 300 } }, bullets = { { bulletType = 99 } } },
              effects = { { id = 1, type = 99 }, { id = 2 }, { id = 3, type = 0, frame = 3, name = 'hurt', filters = { { id = 1 } } } } } }
            """);
        // The lines follow the order of reading: events, conditions, then the action with its
        // ranges, bullets and effects, and the op last. The action's sensitivity is checked before
        // its contents, but the frame of an effect after them.
        Assert.Equal([
            "ConfigManager._parseEventID: Can not find event id from event name: Count",
            "ConfigManager._parseConditionType: Can not parse condition type by: tagCondition",
            "ConfigManager._loadActions: Action id: 1, Action name: cut, sensitivity: 181, must be (0,180] !",
            "ConfigManager._loadRanges: range dir can not be odd number !45",
            "ConfigManager._loadBullets: Can not find bullet meta: 99",
            "ConfigManager._loadEffects: Can not find effect meta: 99",
            "ConfigManager._loadEffects: Effect meta is null !",
            "ConfigManager._parseFilterType: Can not parse filter type by: ",
            "ConfigManager._loadActions: Action id: 1, Action name: cut, Action duration: 2, Effect id: 3, Effect name: hurt, Effect frame: 3, effect frame can not > action duration !",
            "ConfigManager._loadOp: Can not find SkillOpMeta from id: 9",
        ], log);
        // The unknown event isn't dropped but stored as 0, so the list keeps its length.
        Assert.Equal([5, 0], skill.eventIDs);
        // An unknown condition gets the last type before Count.
        Assert.Equal(ConditionType.Count - 1, skill.conditions[0].type);
        RangeMeta range = skill.actions[0].projectile.ranges[0];
        // The odd direction 45 is raised to 46. A width of 300 hundredths is 3 units, and the
        // record holds half of it, 1.5.
        Assert.Equal((46, "1.5"), (range.dir, range.width.ToString()));
        // The effects 1 and 2 are skipped, so index 0 is the effect with the id 3. It is kept
        // although its frame 3 lies beyond the duration 2.
        Assert.Equal(FilterType.Count - 1, skill.actions[0].effects[0].filters[0].type);
        // The unknown op still gives an object with default values, not null.
        Assert.Equal(0.01f, skill.op!.rangeMax);
    }

    /// <summary>
    /// Tables refer to these types by number. A member inserted in the middle of an enum would
    /// silently give existing tables other effects.
    /// </summary>
    [Fact]
    public void Effects_and_states_keep_the_numbers_that_tables_can_contain()
    {
        Assert.Equal(EffectType.SkillCdEffect, (EffectType)17);
        Assert.Equal(EffectStateType.EffectFlatState, (EffectStateType)22);
    }

    [Fact]
    public void Effects_can_contain_states_that_contain_effects()
    {
        // Restarts the counter that numbers the states, so that the ids below don't depend on
        // tests that ran before.
        GameIDGen.Init();
        SkillMeta skill = Skill("""
            actions = { { id = 1, effects = {
              { id = 1, type = 4 }, { id = 2, type = 6, stateType = { '2', '19' } },
              { id = 3, type = 5, states = {
                { type = 19, duration = -1, effects = { { type = 5, states = { { type = 18, tags = { 'climb' } } } } } },
                { type = 9, id = 77, top = 150 } } } } } }
            """);
        var effects = skill.actions[0].effects;
        // A curve without a distance gets Fix.None, which can be told apart from a distance of 0.
        Assert.Equal(Fix.None, ((CurveEffectMeta)effects[0]).distance);
        // The types are strings in the table and are parsed as numbers: '2' is the stun state and
        // '19' the aura state.
        Assert.Equal([EffectStateType.EffectStunState, EffectStateType.EffectAuraState], ((RemoveStateEffectMeta)effects[1]).stateTypeEnum);
        var states = ((AddStateEffectMeta)effects[2]).states;
        var aura = (EffectAuraStateMeta)states[0];
        var inner = (EffectTagStateMeta)((AddStateEffectMeta)aura.effects[0]).states[0];
        // States are numbered as they are read, nested ones before the next neighbour: the aura is
        // 1, its inner state 2, the fly state 3. The id 77 in the row is not used.
        Assert.Equal((1, 2, 3), (aura.id, inner.id, states[1].id));
        Assert.Equal((false, true, Fix.None), (aura.DieRemove, aura.CanStack, aura.radius));
        Assert.Equal(["climb"], inner.tags);
        Assert.Equal("1.5", ((EffectFlyStateMeta)states[1]).top.ToString());
    }

    [Fact]
    public void Texts_are_found_by_their_keys()
    {
        using var tables = new TestTables("zorva_cfg.kv_cfg = { { key = 'a', value = '1' }, { key = 'b', value = '2' }, { key = 'a', value = '3' } }");
        GameConfig config = tables.Load();
        // Load leaves the texts out, so the list stays empty until loadKVMetas is called.
        Assert.Equal(0, config.kvMetas.Count());
        tables.Manager(config).loadKVMetas();
        // For the repeated key a the first value stays, and an unknown key gives null.
        Assert.Equal(("1", "2", null), (config.kvMetas.Get("a")!.value, config.kvMetas.Get("b")!.value, config.kvMetas.Get("c")));
    }

    [Fact]
    public void A_skill_setting_with_a_formula_ignores_its_constant()
    {
        var cxt = new ObjectDictionary();
        // Here the speed is a constant of 5 / 2. A formula is added to the same object further
        // down and then takes precedence.
        ShiftEffectMeta push = new() { phases = { speed = (Fix)5 / 2 } };
        Assert.Equal("2.5", ConfigMetaUtil.ShiftEffect_Speed(push, cxt).ToString());
        push.phases.nodeSpeed = ExpressionParser.Parse("3");
        Assert.Equal("3", ConfigMetaUtil.ShiftEffect_Speed(push, cxt).ToString());

        // Without a formula the result is 1, even though radius is 9.
        Assert.Equal(1, ConfigMetaUtil.Op_Radius(new OpMeta { radius = 9 }, 12));
        // The formula sees the hold time 12 and gives 12 + 100 = 112 hundredths, which is 1.12.
        Assert.Equal(1.12f, ConfigMetaUtil.Op_Radius(new OpMeta { nodeRadius = ExpressionParser.Parse("sum(holdtime, 100)") }, 12));

        // The slope is 2 / 4 = 1 / 2 from a start of 0, which reaches 2 after 4. The second call
        // is the reverse: it starts at 2 with the slope -1 / 2 and reaches 0 after 4.
        ConfigMetaUtil.Shift_SpeedInfo_T0(-2, 4, out SpeedInfo faster);
        ConfigMetaUtil.Shift_SpeedInfo_T2(2, 4, out SpeedInfo slower);
        Assert.Equal(new SpeedInfo((Fix)1 / 2, 0, 4), faster);
        Assert.Equal(new SpeedInfo((Fix)(-1) / 2, 2, 4), slower);
    }
}
