/*
 * Runs the Lua examples of a documentation page in a test game and compares health, energy, speed
 * and lives with exact numbers. The fixture Mod is built once for the class: it writes the
 * examples into a content project, keeps the messages of the content checks and adds the game. The
 * tests of the examples then open their own GameRun on the fixture's root, and those that need a
 * prepared battle get it from Begin. Player and several tests read the static Battle.Current, so
 * they only make sense after a battle has begun. The test of the balance commands runs without the
 * mod.
 */
using System;
using System.Linq;
using System.Text.RegularExpressions;
using com.quorvanel.zorva.protocol.game;
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Tries the examples from docs/tables.md in the test game.</summary>
public sealed class TableSampleTests(TableSampleTests.Mod mod) : IClassFixture<TableSampleTests.Mod>
{
    [Fact]
    public void Examples_from_the_table_documentation_pass_the_content_checks() => Assert.True(mod.Warnings == "", mod.Warnings);

    [Fact]
    public void Whirl_hits_all_enemies_around_the_role()
    {
        using GameRun game = new(mod.Root);
        // Begin pairs offsets with enemies in order. The first two stand 1 and about 1.4 units
        // away and lose 110 each, while the third, 4 units away, must stay unharmed.
        Role[] enemies = Begin(game, "1p-2s-3s-1s", (1, 0), (-1, 1), (0, -4));
        GameRun.Use(ActionType.Skill3Use);
        GameRun.Wait(15);
        Assert.Equal([-110, -110, 0], enemies.Select(Lost));
        Assert.Equal(2, Player.model.MaxEnergy - Player.model.Energy);
    }

    [Fact]
    public void Summoned_wolf_bites_enemies_until_its_lifetime_is_over()
    {
        using GameRun game = new(mod.Root);
        Role[] enemies = Begin(game, "3p-1s", (3, 0));
        GameRun.Use(ActionType.Skill3Use, SkillOpJoystickType.Free, direction: 0, length: 300);
        GameRun.Wait(200);
        // The total is exact, so too few bites fail the test as well as bites after the lifetime.
        // The player's zero shows that the wolf spares its owner.
        Assert.Equal(-400, Lost(enemies[0]));
        Assert.Equal(0, Lost(Player));
    }

    [Fact]
    public void Boar_attacks_roles_that_come_near_until_it_is_killed()
    {
        using GameRun game = new(mod.Root);
        Role[] others = Begin(game, "1p-1s", (1, 0));
        // Mod puts the page's items in front of the map's own, and this takes the first neutral
        // role in the battle.
        Neutral boar = Battle.Current.roles.All().OfType<Neutral>().First();
        foreach (Role role in others.Append(Player)) role.ChangePos(boar.model.Coord + new FixVec3(1, 0, 0));
        GameRun.Wait(42);
        Assert.Equal((-120, -120), (Lost(Player), Lost(others[0])));
        // The second wait is as long as the first, in which the living boar took 120 from each
        // role. An unchanged total therefore shows that the attacks have stopped.
        boar.AddHP(-10000, null);
        GameRun.Wait(42);
        Assert.Equal(-120, Lost(Player));
    }

    /// <summary>
    /// Depends on the passive "Howl", which Mod adds to the page's boar, and on the wait in Begin,
    /// which outlasts the wolf. The list of summons must still contain the wolf after it has
    /// disappeared.
    /// </summary>
    [Fact]
    public void Neutral_creatures_can_summon_others()
    {
        using GameRun game = new(mod.Root);
        Begin(game, "1p-1s");
        Neutral boar = Battle.Current.roles.All().OfType<Neutral>().First();
        // The wolf has already disappeared again, after 20 logic frames.
        Assert.Equal(20, Assert.Single(boar.summons).model.frameCurrent);
    }

    [Fact]
    public void Mushroom_makes_a_role_run_faster()
    {
        using GameRun game = new(mod.Root);
        Begin(game, "1p-1s");
        Food mushroom = Battle.Current.foods.All().First(food => food.model.meta.name == "Mushroom");
        // Roles only eat what is in front of them.
        Player.ChangePos(mushroom.model.Coord - Player.model.Facing.Normalize() * Fix.Ratio(1, 2));
        GameRun.Wait(10);
        Assert.Equal(50, Player.model.AttrSpeedBonus);
        // The first check finds the bonus active, 10 after the move. The second, 70 after it,
        // finds that it has expired.
        GameRun.Wait(60);
        Assert.Equal(0, Player.model.AttrSpeedBonus);
    }

    [Fact]
    public void Menu_entry_starts_a_battle_with_three_lives_for_each_role()
    {
        using GameRun game = new(mod.Root);
        Button entry = Scene.Find("UIRoot/MainMenu/Three lives")!.Get<Button>()!;
        entry.Clicked.Raise(entry.Owner);
        // The click only triggers the start, so the roles can't be examined before the first logic
        // frame has run.
        game.Until(static () => GameLogic.s_logicFrame >= 1);
        Assert.Equal([(3, 0), (3, 1), (3, 2), (3, 3)], Battle.Current.roles.All().Take(4).Select(role => (role.model.Life, role.model.TeamID)));
    }

    /// <summary>
    /// Mods.lua requires Rules, which sets the global variable has_rules. The value is true only if
    /// both scripts have run.
    /// </summary>
    [Fact]
    public void Mods_lua_can_load_scripts_that_change_the_rules()
    {
        using GameRun game = new(mod.Root);
        Assert.Equal(true, game.Get("has_rules"));
    }

    [Fact]
    public void Battles_for_checking_the_balance_use_existing_matches_and_line_ups()
    {
        using GameRun game = new();
        // For example, "-- battles 2 50 1 4s-1s-3s" yields match 2 and the line-up "4s-1s-3s". It
        // is started as "1s-1s-3s", and three roles that aren't neutral must appear.
        MatchCollection commands = Regex.Matches(Page, @"-- battles (\d) \d+ 1 ([\w-]+)");
        Assert.NotEmpty(commands);
        foreach (Match command in commands)
        {
            string lineUp = command.Groups[2].Value;
            // The page uses 4 for a modder's own role.
            Battle battle = game.Begin(lineUp.Replace('4', '1'), match: command.Groups[1].Value[0] - '0');
            Assert.Equal(lineUp.Split('-').Length, battle.roles.All().Count(static role => role is not Neutral));
        }
    }

    private static string Page => PageTests.Pages("tables.md").Single();

    private static Role Player => Battle.Current.roles.player!;

    /// <summary>Starts the match from the page's mode, with the other roles around the player's. Returns the others.</summary>
    private static Role[] Begin(GameRun game, string lineUp, params (int X, int Z)[] offsets)
    {
        Battle battle = game.Begin(lineUp, match: 3);
        GameRun.Wait(50);
        // Keeps the order of the battle's roles, which decides who gets which offset and which
        // index in the result.
        Role[] others = [.. battle.roles.All().Where(role => role != Player && role is not Neutral)];
        Player.ChangePos(new FixVec3(13, 0, 12));
        // Zip stops at the shorter list, so roles without an offset stay where the match put them.
        foreach ((Role role, (int x, int z)) in others.Zip(offsets)) role.ChangePos(Player.model.Coord + new FixVec3(x, 0, z));
        return others;
    }

    /// <summary>
    /// Zero at full health and negative after damage: 290 of 400 gives -110.
    /// </summary>
    private static int Lost(Role role) => role.model.Hp - role.model.MaxHP;

    /// <summary>The test game with the page's examples, added as the page describes.</summary>
    public sealed class Mod : ContentProject
    {
        /// <summary>The messages of the content checks.</summary>
        public string Warnings { get; }

        /// <summary>
        /// The order matters: files must be written before Change reads them, and the checks run
        /// once all content is in place. A failed assertion here fails all tests of the class,
        /// whereas warnings are only stored for the test that examines them.
        /// </summary>
        public Mod()
        {
            string[] samples = [.. PageTests.Samples("lua", "tables.md")];
            // The samples are told apart only by their position on the page, so the names below
            // must follow its order. The count reveals added or removed samples.
            Assert.Equal(8, samples.Length);
            (string skill, string wolf, string call, string boar, string food) = (samples[0], samples[1], samples[2], samples[3], samples[4]);
            (string passive, string mode, string menu) = (samples[5], samples[6], samples[7]);

            // Replaces the whole entry with this id. The lazy match ends at the first closing
            // brace indented by four spaces, so deeper nested braces don't end it. A comment line
            // may precede the id.
            Change("Config/Roles/Blade", @"    \{\s+(--[^\n]*\s+)?id = 1103,.*?\n    \},\n", skill);
            Write("LuaScript/Config/Wolf.lua", wolf);
            // For a test, the boar also summons the wolf.
            Write("LuaScript/Config/Roles/Boar.lua", boar.Replace("passives = {", """
                passives = {
                  {
                    id = 2903, name = "Howl", events = {"RoleGenerateComplete"},
                    actions = {{duration = 1, effects = {{type = Effect.SummonEffect, summon_id = 81, lifetime = 20}}}},
                  },
                """));
            Change("Config/Roles/Mage", @"    \{\s+(--[^\n]*\s+)?id = 1303,.*?\n    \},\n", call);
            Change("Config/Items", "items = \\{\n", "items = {\n" + food);
            Change("Config/EveryRole", "passives = \\{\n", "passives = {\n" + passive);
            Write("LuaScript/Config/Modes/ThreeLives.lua", mode);
            // Including the brace in the pattern appends the new passive at the end of the list:
            // "2005}" becomes "2005, 2006}". ThreeLives has to be written before this.
            foreach (string played in (string[])["Stars", "LastOne", "ThreeLives"]) Change("Config/Modes/" + played, "2005\\}", "2005, 2006}");
            Write("Map/Map1.map", string.Concat(Regex.Matches(Page, "`(item .*?)`").Select(line => line.Groups[1].Value + "\n")) + Read("Map/Map1.map"));
            foreach (int id in (int[])[1103, 1303]) Write($"Art/Texture/Skill/Skill_{id}.png.picture", "size 8 8");
            // A pose, which fits actions of any length.
            Write("Art/Animation/Attack.clip", Read("Art/Animation/Guard.clip"));
            // The line with "Sage" is left out, because no file of that name is written here.
            string[] files = [.. Regex.Matches(Page, "`(require \"Config.Merge\" .*?)`").Select(line => line.Groups[1].Value).Where(line => !line.Contains("Sage"))];
            Assert.Equal(3, files.Length);
            Write("LuaScript/Config/Mods.lua", string.Join('\n', files));
            Write("LuaScript/UI/Mods.lua", menu);
            Write("LuaScript/Mods.lua", "require 'Rules'");
            Write("LuaScript/Rules.lua", "has_rules = true");
            Warnings = string.Join('\n', Check(bakesMaps: true));

            AddGame();
        }

        private void Change(string script, string pattern, string replacement)
        {
            // The replacement is passed as a function, so that a "$" in a sample is inserted
            // literally instead of being read as a group reference.
            string file = $"LuaScript/{script}.lua", text = Read(file), changed = Regex.Replace(text, pattern, _ => replacement, RegexOptions.Singleline);
            Assert.True(text != changed, $"docs/tables.md describes how to change {file}, but nothing there matches {pattern}");
            Write(file, changed);
        }
    }
}
