using System;
using System.Linq;
using System.Numerics;
using System.Text;
using Game;
using QVEngine;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Plays the game from the main menu to the results, mostly with the keyboard.</summary>
public sealed class PlayTests : IDisposable
{
    private readonly GameRun _game = new();
    private readonly LogLines _log = new();

    public void Dispose()
    {
        _log.Dispose();
        _game.Dispose();
    }

    private void Press(params Key[] keys)
    {
        foreach (Key key in keys)
        {
            ((NullBackend)_game.Loop.Backend).Input.Add(new RawInput(RawInputKind.KeyDown, (int)key));
            ((NullBackend)_game.Loop.Backend).Input.Add(new RawInput(RawInputKind.KeyUp, (int)key));
            _game.Frames(2);
        }
    }

    private void Begin(params Key[] keys)
    {
        Press(keys);
        _game.Until(() => Shows("BattlePanel") && GameLogic.s_logicFrame > 15);
        Assert.False(Shows("Loading"));
    }

    private static bool Shows(string screen) => Scene.Find("UIRoot/" + screen).Exists();

    /// <summary>Returns whether the main menu shows a message. The menu puts its second sentence on a new line.</summary>
    private static bool ShowsInMenu(string message) => Shows("MainMenu/" + message.Replace(". ", ".\n"));

    private static string? Text(string label) => Scene.FindAny(label)?.Get<Label>()?.Text;

    private string[] PlayedSounds => [.. ((NullBackend)_game.Loop.Backend).Sounds.Select(sound => sound.Clip.Name)];

    [Fact]
    public void The_Return_key_starts_a_battle_from_the_menu_or_from_the_results()
    {
        Begin(Key.Enter);
        Assert.Equal("Move with W A S D or the arrow keys", Text("hint"));
        Assert.StartsWith("02:5", Text("clock"));
        GameLogic.s_match.GetStarMode(false)!.frameMatch = 0;
        _game.Until(() => Shows("Results"));
        Assert.Equal(["Go", "Defeat"], PlayedSounds.Where(name => name is "Go" or "Victory" or "Defeat"));
        // At first, the last rendered frame of the battle is the background of the results. Then the roles line up.
        Assert.NotNull(Scene.Find("BackgroundPart/CameraTex")!.Get<Picture>()!.MainTexture);
        _game.Until(() => Scene.Find("UIRoot/Results/Play again").Exists());
        SceneObject[] places = [.. Enumerable.Range(1, 6).Select(place => Scene.Find($"Position/Role_0{place}")!)];
        Assert.All(GameLogic.s_roles.All(), role =>
            Assert.Contains(places, place => place.Transform.Position == role.view!.GoHolder!.Transform.Position));

        SceneObject map = Scene.Find("Map1")!;
        Begin(Key.Enter);
        Assert.False(Shows("Results"));
        // A battle looks up map objects by name. It must not find those of the previous map.
        Assert.False(map.Exists());
        Assert.DoesNotContain(_log, line => line.Contains("Can not") || line.Contains("rror"));
    }

    [Fact]
    public void A_skill_button_counts_down_the_seconds_of_its_cooldown()
    {
        Begin(Key.Enter);
        GameLogic.s_roles.player!.skills[0]!.SetSkillCD(60);
        int begin = GameLogic.s_logicFrame;
        foreach ((int frames, string seconds) in new[] { (5, "4"), (20, "3"), (35, "2"), (50, "1"), (65, "") })
        {
            _game.Until(() => GameLogic.s_logicFrame >= begin + frames);
            Assert.Equal(seconds, Text("seconds1"));
        }
    }

    [Theory]
    [InlineData(Key.J)]
    [InlineData(Key.MouseRight)]
    public void A_skill_button_reacts_in_the_rendered_frame_in_which_it_is_pressed(Key key)
    {
        Begin(Key.Enter);
        int skill = key == Key.J ? 1 : 2;
        _game.Until(() => GameLogic.s_ui.uiJoystick_Skills[skill - 1]!.skill_CanUse);
        ((NullBackend)_game.Loop.Backend).Input.Add(new RawInput(RawInputKind.KeyDown, (int)key));
        _game.Frames(1);
        Assert.True(Scene.FindAny("pressed" + skill)!.Active);
    }

    [Fact]
    public void A_skill_button_shakes_when_it_is_pressed_during_its_cooldown()
    {
        Begin(Key.Enter);
        Transform button = Scene.FindAny("skill1")!.Transform;
        float rest = button.LocalPosition.X;
        GameLogic.s_roles.player!.skills[0]!.SetSkillCD(60);
        _game.Frames(3);
        Assert.Equal(rest, button.LocalPosition.X);
        Press(Key.J);
        _game.Frames(1);
        Assert.NotEqual(rest, button.LocalPosition.X);
        _game.Frames(15);
        Assert.Equal(rest, button.LocalPosition.X);
    }

    [Fact]
    public void The_Escape_key_pauses_and_continues_a_single_player_battle()
    {
        Begin(Key.Down, Key.Enter);
        Assert.Equal(GameModeType.Jedi, GameLogic.s_match.modeType);
        _game.Until(() => GameLogic.s_logicFrame > 1);
        Press(Key.Escape);
        int frame = GameLogic.s_logicFrame;
        Assert.False(GameLogic.s_ui.uiJoystick_Move!.IsRunning);
        _game.Frames(30);
        Assert.Equal(frame, GameLogic.s_logicFrame);
        Press(Key.Escape);
        Assert.True(GameLogic.s_ui.uiJoystick_Move.IsRunning);
        _game.Until(() => GameLogic.s_logicFrame > frame);
        Press(Key.Escape, Key.Up, Key.Enter);
        Assert.True(Shows("MainMenu"));
        Assert.False(Shows("BattlePanel"));
        Assert.DoesNotContain(_log, line => line.Contains("Can not") || line.Contains("rror"));
    }

    [Fact]
    public void The_Return_key_continues_a_paused_battle_even_if_Leave_appears_under_the_mouse()
    {
        Begin(Key.Enter);
        Press(Key.Escape);
        Vector3 leave = Scene.FindAny("Leave")!.Transform.Position;
        Press(Key.Escape);
        MoveMouse(leave);
        Press(Key.Escape);
        // A tiny movement on the button doesn't count as moving the mouse onto it.
        MoveMouse(leave + Vector3.UnitX);
        Press(Key.Enter);
        Assert.Equal((false, true), (Shows("BattleMenu"), Shows("BattlePanel")));

        Press(Key.Escape);
        MoveMouse(Vector3.Zero);
        MoveMouse(leave);
        Press(Key.Enter);
        Assert.True(Shows("MainMenu"));
    }

    [Fact]
    public void A_button_that_appears_under_the_mouse_after_a_click_is_not_selected()
    {
        _game.Run("""
            require('UI.MainMenu').close()
            local Screen = require 'UI.Screen'
            local first
            first = Screen.open('First', { { button = 'Next', click = function()
              first:close()
              Screen.open('Second', { { button = 'Yes', y = 200, click = function() answer = 'yes' end }, { button = 'No', click = function() answer = 'no' end } })
            end } })
            """);
        Vector3 place = Scene.FindAny("Next")!.Transform.Position;
        MoveMouse(place);
        Click(place);
        // A tiny movement, as from a shaking hand, mustn't select the "No" button.
        MoveMouse(place + Vector3.UnitX);
        Press(Key.Enter);
        Assert.Equal("yes", _game.Get("answer"));
    }

    private void Click(Vector3 place)
    {
        foreach (RawInputKind kind in (RawInputKind[])[RawInputKind.Press, RawInputKind.Release])
        {
            ((NullBackend)_game.Loop.Backend).Input.Add(new RawInput(kind, 0, DesignSpace.ToWindow(new(place.X, place.Y))));
            _game.Frames(1);
        }
    }

    private void MoveMouse(Vector3 place)
    {
        ((NullBackend)_game.Loop.Backend).Input.Add(new RawInput(RawInputKind.Move, 0, DesignSpace.ToWindow(new(place.X, place.Y))));
        _game.Frames(2);
    }

    [Fact]
    public void A_killed_player_sees_the_seconds_until_the_respawn()
    {
        _game.Run("Game.GameMain.s_gameConfig.matchMetas:Get(1).revive_frame = 180");
        Begin(Key.Enter);
        GameLogic.s_roles.player!.AddHP(-9999, null);
        foreach (string seconds in new[] { "12", "11", "9", "5", "1" }) _game.Until(() => Text("until_return") == seconds);
    }

    [Fact]
    public void The_message_about_a_lost_connection_covers_neither_countdowns_nor_news()
    {
        Begin(Key.Enter);
        GameLogic.s_roles.player!.AddHP(-9999, null);
        _game.Until(() => Shows("BattlePanel/dead"));
        _game.Run("require('UI.News').tell('Oda is back') require('UI.Lost').open()");
        _game.Until(() => Text("line") == "Oda is back");
        (float bottom, float top) = Extent("Lost/Panel");
        foreach (string part in new[] { "BattlePanel/count", "BattlePanel/dead/Panel", "News/line" })
        {
            (float lowest, float highest) = Extent(part);
            Assert.True(top <= lowest || bottom >= highest, part);
        }

        static (float Bottom, float Top) Extent(string part)
        {
            Widget widget = Scene.Find("UIRoot/" + part)!.Get<Widget>()!;
            float middle = widget.Transform.Position.Y;
            return (middle - widget.Height / 2, middle + widget.Height / 2);
        }
    }

    [Fact]
    public void On_a_larger_map_the_camera_can_move_further()
    {
        Begin(Key.Enter);
        CameraController camera = GameMain.s_cameraController!;
        Assert.Equal((23, 55), (camera.limitX_min, camera.limitX_max));
        TerrainParam.s_gridFloatLenX = 80;
        _game.Run("require('Arena').look()");
        Assert.Equal((23, 95), (camera.limitX_min, camera.limitX_max));
    }

    [Theory]
    [InlineData("Game.GameMain.s_gameConfig.matchMetas:Get(1).env_cfg_index = 9", "The battle can't start: its map is missing or corrupted.")]
    [InlineData("Game.GameMain.s_gameConfig.matchMetas:Get(1).mode_id = 99", "The battle can't start: its map is missing or corrupted.")]
    [InlineData("Game.GameMain.s_gameConfig.matchMetas:Clear()", "The battle can't start: there is no match 1.")]
    [InlineData("require('UI.Hints').open = function() error('oops') end", "The battle can't start: a script has an error. See the log.")]
    [InlineData("local start = require('Play').start require('Play').start = function() start('ponds') end", "KINDS in Play.lua has no match and lineUp for \"ponds\".")]
    public void If_a_battle_cannot_start_the_main_menu_says_why(string change, string message)
    {
        _game.Run(change);
        Press(Key.Enter);
        _game.Until(() => ShowsInMenu(message));
        Assert.False(Shows("Loading"));
    }

    /// <summary>Opens the main menu with additional entries, as if a modder had added them to its file.</summary>
    private void OpenMenu(string entries)
    {
        LuaScriptMgr scripts = EngineSystem.Instance!.LuaScriptManager;
        LuaScriptMgr.MyLoaderDelegate files = scripts.Loader!;
        scripts.Loader = name => name == "UI/MainMenu.lua" ? Encoding.UTF8.GetBytes(Encoding.UTF8.GetString(files(name)!).Replace("ENTRIES = {", "ENTRIES = {" + entries)) : files(name);
        _game.Run("require('UI.MainMenu').close() package.loaded['UI.MainMenu'] = nil require('UI.MainMenu').open()");
    }

    [Fact]
    public void A_menu_entry_without_an_action_is_reported_once()
    {
        OpenMenu("{ text = 'Shop', click = print }, { text = 'Shop {new}', ['run'] = print },");
        _game.Leave();
        Assert.Equal(["The menu's \"Shop\" does nothing: add run = function() ... end to its line in UI/MainMenu.lua"], _log.Where(line => line.Contains("does nothing")));
    }

    [Fact]
    public void The_main_menu_shows_long_error_messages_in_full()
    {
        string error = new('x', 150);
        _game.Run($"require('Play').leave('{error}')");
        Label label = Scene.Find("UIRoot/MainMenu/" + error)!.Get<Label>()!;
        Assert.True(label.Shrinks);
        Assert.InRange(label.Transform.LocalPosition.X + label.Width / 2, 0, EngineOptions.DesignSize.X / 2);
    }

    [Fact]
    public void The_poison_warning_appears_each_time_the_player_is_in_poison()
    {
        const string warning = "Get out of the poison";
        Begin(Key.Down, Key.Enter);
        Poison poison = GameLogic.s_match.GetPoisionManager()!.poison;
        for (int time = 0; time < 2; time++)
        {
            Assert.NotEqual(warning, Text("hint"));
            poison.nil = true;
            _game.Until(() => Text("hint") == warning);
            poison.nil = false;
            _game.Until(() => Text("hint") != warning);
        }
    }

    [Fact]
    public void The_poison_walls_also_enclose_a_safe_area_that_is_not_square()
    {
        Begin(Key.Down, Key.Enter);
        PoisonManager manager = GameLogic.s_match.GetPoisionManager()!;
        (manager.frameBgein, manager.poison.speed) = (0, 0);
        (manager.poison.left, manager.poison.right, manager.poison.bottom, manager.poison.top) = (0, 40, 10, 30);
        _game.Frames(2);
        Renderer right = Scene.FindAny("PoisonWall_1")!.Get<Renderer>()!, top = Scene.FindAny("PoisonWall_4")!.Get<Renderer>()!;
        Assert.Equal((20, 10), (right.Transform.LocalPosition.X, top.Transform.LocalPosition.Z));
        Assert.Equal((10, 20), (right.Material!.GetFloat("_SolidHalf"), top.Material!.GetFloat("_SolidHalf")));
    }

    /// <summary>If a star becomes full inside the base, it is delivered at once. The hint must also disappear in this case.</summary>
    [Fact]
    public void The_hint_about_collecting_stars_disappears_after_the_player_has_delivered_one()
    {
        foreach (string known in new[] { "HintRun", "HintFight" }) Prefs.Set(known, 1);
        Begin(Key.Enter);
        _game.Until(() => Text("hint")!.StartsWith("Collect small stars"));
        GameMain.s_eventManager.Send(EventMessageType.RoleStarCommit, new() { [EventKey.RoleID] = GameLogic.s_roles.player!.id });
        _game.Until(() => Text("hint") == "");
    }

    [Fact]
    public void An_eliminated_player_can_watch_the_others_until_only_one_is_left()
    {
        Begin(Key.Down, Key.Enter);
        GameLogic.s_roles.player!.AddHP(-9999, null);
        _game.Until(() => Shows("BattleMenu"));
        Assert.True(Scene.Find("UIRoot/BattleMenu/Panel/Place 6 of 6").Exists());
        // The menu ignores clicks and keys at first, because they may still be meant for the fight.
        SceneObject button = Scene.FindAny("Keep watching")!;
        Click(button.Transform.Position);
        Press(Key.Enter, Key.Escape);
        Assert.True(Shows("BattleMenu"));
        _game.Until(() => button.Get<Button>()!.Enabled);
        Press(Key.Enter);
        Assert.False(Shows("BattleMenu"));
        for (int alive = 5; alive > 1; alive--)
        {
            Role watched = GameLogic.s_roles.All().Single(role => role.view!.GoHolder == GameMain.s_cameraController!.followTarget);
            Assert.True(watched.model.Alive);
            watched.AddHP(-9999, null);
            _game.Frames(10);
        }
        _game.Until(() => Scene.Find("UIRoot/Results/Play again").Exists());
        Assert.True(Scene.Find("UIRoot/Results/Panel/Place 6 of 6").Exists());
    }

    [Fact]
    public void In_a_star_battle_a_player_who_has_lost_the_last_life_can_watch_the_team()
    {
        _game.Run("Game.GameMain.s_gameConfig.matchMetas:Get(1).life_max = 2");
        Begin(Key.Enter);
        Role player = GameLogic.s_roles.player!;
        player.AddHP(-9999, null);
        _game.Until(() => !player.model.Alive);
        _game.Until(() => player.model.Alive);
        Assert.NotEqual("", Text("hint"));
        player.AddHP(-9999, null);
        _game.Until(() => Shows("BattleMenu"));
        Assert.Equal("", Text("hint"));
        Button stay = Scene.Find("UIRoot/BattleMenu")!.Below<Button>().First();
        _game.Until(() => stay.Enabled);
        Press(Key.Enter);
        Assert.False(Shows("BattleMenu"));

        // The camera only follows an enemy once the whole team is eliminated. Even then, the battle continues.
        int teammates = GameLogic.s_roles.All().Count(role => role.IsTeammate() && !role.IsPlayer());
        for (int left = teammates; left >= 0; left--)
        {
            Role watched = GameLogic.s_roles.All().Single(role => role.view!.GoHolder == GameMain.s_cameraController!.followTarget);
            Assert.Equal((true, left > 0), (watched.model.Life > 0, watched.IsTeammate()));
            watched.model.Life = 1;
            watched.AddHP(-9999, null);
            _game.Frames(10);
        }
        GameLogic.s_match.GetStarMode(false)!.frameMatch = 0;
        _game.Until(() => Shows("Results"));
    }

    [Fact]
    public void Killing_neutral_creatures_does_not_count_as_a_kill()
    {
        foreach (string known in new[] { "HintRun", "HintFight" }) Prefs.Set(known, 1);
        Begin(Key.Down, Key.Enter);
        _game.Until(() => GameLogic.s_roles.NeutralCount > 0);
        Kill([.. GameLogic.s_roles.All().Where(role => role.IsNeutral())]);
        Assert.StartsWith("Defeat the others", Text("hint"));
        Role[] others = [.. GameLogic.s_roles.All().Where(role => !role.IsNeutral() && !role.IsPlayer())];
        Kill(others[0]);
        _game.Until(() => Text("hint") == "");
        Kill(others[1..]);
        _game.Until(() => Shows("Results/group/role1"));
        Assert.True(Shows("Results/group/role1/5"));
    }

    private void Kill(params Role[] roles)
    {
        foreach (Role role in roles) role.AddHP(-9999, new() { [EventKey.RoleAttackerID] = GameLogic.s_roles.playerId });
        _game.Frames(30);
    }

    [Fact]
    public void A_replay_started_from_the_results_returns_to_them_when_it_ends()
    {
        Begin(Key.Enter);
        GameLogic.s_match.GetStarMode(false)!.frameMatch = 0;
        _game.Until(() => Scene.Find("UIRoot/Results/Watch replay").Exists());
        string[] places = [.. GameLogic.s_roles.All().Select(role => role.name + role.model.coord)];

        // Initially, the "Play again" button is selected.
        Press(Key.Right, Key.Enter);
        _game.Until(() => Shows("BattlePanel") && GameLogic.s_logicFrame > 5);
        Press(Key.W, Key.J);
        Assert.Equal("Replay. Press Escape to pause.", Text("hint"));
        Assert.Single(Scene.FindTag("UIRoot")!.Transform.Children, part => part.Name == "BackgroundPart");
        _game.Until(() => Scene.Find("UIRoot/Results/Watch replay").Exists());
        Assert.Equal(places, GameLogic.s_roles.All().Select(role => role.name + role.model.coord));
        Assert.DoesNotContain(_log, line => line.Contains("check sum failed"));
    }

    [Fact]
    public void If_a_battle_was_not_recorded_no_older_replay_is_shown_instead()
    {
        Begin(Key.Enter);
        GameLogic.s_match.GetStarMode(false)!.frameMatch = 0;
        _game.Until(() => Scene.Find("UIRoot/Results/Play again").Exists());
        Begin(Key.Enter);
        // Make the replay's file name too long, so that it can't be saved.
        GameLogic.s_lockstep.replayManager.info.serverName = new string('x', 300);
        GameLogic.s_match.GetStarMode(false)!.frameMatch = 0;
        _game.Until(() => Scene.Find("UIRoot/Results/Watch replay").Exists());
        Press(Key.Right, Key.Enter);
        Assert.True(ShowsInMenu("The replay of this battle couldn't be saved. See the log."));
    }

    [Fact]
    public void A_battle_that_loads_while_the_game_is_in_the_background_waits_for_the_player()
    {
        Press(Key.Enter);
        ((NullBackend)_game.Loop.Backend).Input.Add(new RawInput(RawInputKind.Paused));
        _game.Until(() => Shows("BattleMenu"));
        _game.Frames(200);
        Assert.Equal(0, GameLogic.s_logicFrame);
        Press(Key.Enter);
        _game.Until(() => GameLogic.s_logicFrame > 5);
    }

    [Fact]
    public void A_replay_from_an_earlier_session_can_be_watched_from_the_menu()
    {
        _game.Run("over = 0 require('Signals').on('BattleOver', function() over = over + 1 end)");
        Begin(Key.Enter);
        GameLogic.s_match.GetStarMode(false)!.frameMatch = 0;
        _game.Until(() => Shows("Results") && _game.Get("over") is 1.0);
        _game.Leave();
        GameLogic.s_lockstep.replayManager.pathReplay = "";

        _game.Run("require('Play').watch()");
        _game.Until(() => Shows("BattlePanel") && GameLogic.s_logicFrame > 5);
        Assert.False(Shows("MainMenu"));
        Assert.Equal(["Me", "Mira", "Oda", "Tavi", "Borr", "Pim"], GameLogic.s_roles.All().Select(role => role.name));
        _game.Leave();
        _game.Frames(1);
        Assert.Equal((2.0, true), (_game.Get("over"), Shows("MainMenu")));
    }

    [Fact]
    public void The_battle_panel_allocates_no_memory_per_rendered_frame()
    {
        Begin(Key.Enter);
        const string renderedFrames = "collectgarbage('stop') before = collectgarbage('count') for i = 1, 1000 do gameUpdate(0) gameLateUpdate(0) end after = collectgarbage('count') collectgarbage('restart')";
        // Only the best of five runs counts, because Lua's JIT compiler allocates memory in the first ones.
        double own = double.MaxValue, scripts = double.MaxValue;
        for (int i = 0; i < 5; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            _game.Run(renderedFrames);
            own = Math.Min(own, GC.GetAllocatedBytesForCurrentThread() - before);
            scripts = Math.Min(scripts, (double)_game.Get("after")! - (double)_game.Get("before")!);
        }
        Assert.InRange(own, 0, 10_000);
        Assert.InRange(scripts, 0, 5);
    }
}
