/*
 * Plays whole battles through the real menus, scripts and game logic, and checks what the screens
 * show. A test normally calls Begin, which starts a battle and waits until it is running, then
 * changes roles or sends keys, and waits with Until for a condition or with Frames for a number of
 * rendered frames. End finishes a star battle and waits for its results. Most of the state is
 * static, such as GameLogic, GameMain and the scene, and the helpers read it directly.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using System.Text;
using Game;
using QVEngine;
using Xunit;
using Zorva.Engine;
using static Zorva.Tests.GameRun;

namespace Zorva.Tests;

/// <summary>Plays battles from their start to the results, mostly with the keyboard.</summary>
public sealed class PlayTests : IDisposable
{
    private readonly GameRun _game = new();
    private readonly TestKeys _keys = new();
    private readonly LogLines _log = new();

    /// <summary>Sets the menus' keys, and replaces their battles with some in which all bots stand still.</summary>
    public PlayTests() => _game.Run("""
        local Keys, battles = require 'UI.Keys', require('Play').KINDS
        Keys.PRESS[1], Keys.BACK[1] = Zorva.Engine.Key.Enter, Zorva.Engine.Key.Escape
        battles.stars, battles.last_one = { match = 1, lineUp = '1p-2s-3s-1s-2s-3s' }, { match = 2, lineUp = '1p-2s-3s-1s-2s-3s' }
        """);

    /// <summary>
    /// Releases everything in the reverse order of its creation, so the game goes last.
    /// </summary>
    public void Dispose()
    {
        _log.Dispose();
        _keys.Dispose();
        _game.Dispose();
    }

    /// <summary>
    /// Sends each key down and up before the frames run, so a press is over when the next key
    /// follows. Input is only queued here: without the frames it would have no effect yet. Tests
    /// that need a key to stay down add the KeyDown themselves.
    /// </summary>
    private void Press(params Key[] keys)
    {
        foreach (Key key in keys)
        {
            _game.Backend.Input.Add(new RawInput(RawInputKind.KeyDown, (int)key));
            _game.Backend.Input.Add(new RawInput(RawInputKind.KeyUp, (int)key));
            _game.Frames(2);
        }
    }

    private void Begin(string battle = "stars")
    {
        _game.Run($"require('Play').start '{battle}'");
        UntilFight();
    }

    private void UntilFight()
    {
        // The panel alone isn't enough, because it can be visible before the roles can act. The
        // logic frames only advance once the battle runs.
        _game.Until(static () => Shows("BattlePanel") && GameLogic.s_logicFrame > 15);
        Assert.False(Shows("Loading"));
    }

    /// <summary>Ends a star battle. Returns the names of the sounds that are played meanwhile.</summary>
    private string[] End(int stars = 0)
    {
        // Works only for battles with a star mode. With 0 stars the player's team loses, and a
        // single star is enough to win while the motionless bots have none.
        StarMode mode = GameLogic.s_match.GetStarMode(false)!;
        List<SilentSound> sounds = _game.Backend.Sounds;
        // Removes the sounds of the fight, so that the returned names only belong to the end of
        // the battle.
        sounds.Clear();
        (mode.mainTeam.TotalStar, mode.frameMatch) = (stars, 0);
        _game.Until(static () => Shows("Results"));
        return [.. sounds.Select(static sound => sound.Clip.Name)];
    }

    /// <summary>
    /// Finds the role whose scene object the camera follows. Single makes the test fail if the
    /// camera follows something that isn't a role.
    /// </summary>
    private static Role Watched => GameLogic.s_roles.All().Single(static role => role.view!.GoHolder == GameMain.s_cameraController!.followTarget);

    /// <summary>
    /// Builds a new array on each access. Tests that address the bots by index keep the first
    /// array, so that an index continues to mean the same role.
    /// </summary>
    private static Role[] Others => [.. GameLogic.s_roles.All().Where(static role => !role.IsPlayer() && !role.IsNeutral())];

    /// <summary>
    /// Eliminates the player without an attacker, waits for the menu that opens by itself, and
    /// chooses to go on. This only ends in a menu if the player has no life left, as in the battle
    /// "last_one".
    /// </summary>
    private void DieAndKeepWatching()
    {
        GameLogic.s_roles.player!.AddHP(-9999, null);
        _game.Until(static () => Shows("BattleMenu"));
        _game.Click("BattleMenu", "go_on");
    }

    /// <summary>
    /// False both for a missing label and for an empty text.
    /// </summary>
    private static bool ShowsHint => Text("BattlePanel", "hint") is { Length: > 0 };

    /// <summary>Makes the game remember that the player has followed all hints except one.</summary>
    private void LearnAllHintsExcept(string name)
    {
        // Stores 0 for the named hint and 1 for all others that have a name. Hints without a name
        // aren't stored. An empty argument matches no hint, so all of them count as learnt. It
        // must run before the battle whose hints it is meant to change.
        _game.Run($"""
            for _, hint in ipairs(require('UI.Hints').list) do
              if hint.name then Zorva.Engine.Prefs.Set('Hint' .. hint.name, hint.name == '{name}' and 0 or 1) end
              is_known = is_known or hint.name == '{name}'
            end
            """);
        // Without this check, a renamed hint would make the tests wait for a text that can never
        // appear.
        Assert.True(name == "" || _game.Get("is_known") is true, $"UI/Hints.lua has no hint with the name \"{name}\".");
    }

    [Fact]
    public void The_Return_key_starts_a_battle_from_a_menu_or_from_the_results()
    {
        _game.Run("""
            require('UI.MainMenu').close()
            local menu
            menu = require('UI.Screen').open('Menu', { { button = 'Battle', click = function()
              menu:close()
              require('Play').start 'stars'
            end } })
            """);
        Press(Key.Enter);
        UntilFight();
        // The battle takes three minutes.
        Assert.Contains(Texts(), static text => text.StartsWith("02:5"));
        string[] defeat = End();
        NullBackend backend = _game.Backend;
        // Stop the clock, because the buttons ignore keys for a moment: they may still be meant for the previous step of the results.
        backend.Clock = backend.Clock;
        _game.Until(static () => ShowsFinalResults);
        SceneObject map = Scene.Find("Map1")!;
        // Puts the mouse on the button as well, so that neither the selection by the mouse nor the
        // keys can start a battle too early.
        MoveMouse(Part("Results", "again")!.Transform.Position);
        Press(Key.Enter, Key.Escape);
        Assert.True(Shows("Results"));
        // Time only moves by hand now. Ten seconds are more than the moment in which the buttons
        // ignore keys.
        backend.Clock += 10;
        Press(Key.Enter);
        UntilFight();
        Assert.False(Shows("Results"));
        // A battle looks up map objects by name. It must not find those of the previous map.
        Assert.False(map.Exists());
        string[] victory = End(stars: 1);
        // Only the last sounds are compared, because the earlier ones can be the same for both
        // outcomes.
        Assert.True(defeat.Length > 0 && victory.Length > 0 && defeat[^1] != victory[^1], $"Defeat: {string.Join(' ', defeat)}. Victory: {string.Join(' ', victory)}.");
        // The shortened word matches both "Error" and "error".
        Assert.DoesNotContain(_log, line => line.Contains("Can not") || line.Contains("rror"));
    }

    [Fact]
    public void Behind_the_results_are_the_last_rendered_frame_and_then_all_roles_on_a_stage()
    {
        Begin();
        End();
        Assert.True(Scene.Find("BackgroundPart/CameraTex")?.Get<Picture>()?.MainTexture != null, "The results don't start with the last rendered frame.");
        _game.Until(static () => ShowsFinalResults);
        // The line-up has six roles, and the stage has the places Role_01 to Role_06. Each role
        // must stand exactly on one of them.
        SceneObject[] places = [.. Enumerable.Range(1, 6).Select(place => Scene.Find($"Position/Role_0{place}")!)];
        Assert.All(GameLogic.s_roles.All(), role =>
            Assert.Contains(places, place => place.Transform.Position == role.view!.GoHolder!.Transform.Position));
    }

    [Fact]
    public void A_skill_button_counts_down_the_seconds_of_its_cooldown()
    {
        Begin();
        GameLogic.s_roles.player!.skills[0]!.SetSkillCD(60);
        int begin = GameLogic.s_logicFrame;
        // The expected texts follow from 15 logic frames per second, rounded up. After 5 frames 55
        // are left, which is 3.7 seconds and shown as 4. After 50 frames 10 are left, shown as 1,
        // and after the end the text is empty.
        foreach ((int frames, string seconds) in new[] { (5, "4"), (20, "3"), (35, "2"), (50, "1"), (65, "") })
        {
            _game.Until(() => GameLogic.s_logicFrame >= begin + frames);
            Assert.Equal(seconds, Text("BattlePanel", "seconds1"));
        }
    }

    [Fact]
    public void A_role_with_two_skills_has_two_buttons()
    {
        // Removes the third skill before the battle starts, because the role and its buttons are
        // created from this configuration.
        GameMain.s_gameConfig.roleMetas.Get(1)!.skill.RemoveAt(2);
        Begin();
        Assert.Equal((true, true, false), (Shows("BattlePanel", "skill1"), Shows("BattlePanel", "skill2"), Shows("BattlePanel", "skill3")));
    }

    [Theory]
    [InlineData(Key.J)]
    [InlineData(Key.MouseRight)]
    public void A_skill_button_reacts_in_the_rendered_frame_in_which_it_is_pressed(Key key)
    {
        Begin();
        int skill = key == Key.J ? 1 : 2;
        // Waits until the skill is ready, so that the reaction can't be missing because of a
        // cooldown.
        _game.Until(() => GameLogic.s_ui.uiJoystick_Skills[skill - 1]!.skill_CanUse);
        Assert.False(Shows("BattlePanel", "pressed" + skill));
        // Sends no KeyUp and renders a single frame. A reaction that waits for the next logic
        // frame would come too late for the assertion.
        _game.Backend.Input.Add(new RawInput(RawInputKind.KeyDown, (int)key));
        _game.Frames(1);
        Assert.True(Shows("BattlePanel", "pressed" + skill));
    }

    [Fact]
    public void A_skill_button_shakes_when_it_is_pressed_during_its_cooldown()
    {
        Begin();
        Transform button = Part("BattlePanel", "icon1")!.Transform;
        Matrix4x4 rest = button.LocalToWorld;
        GameLogic.s_roles.player!.skills[0]!.SetSkillCD(60);
        _game.Frames(3);
        // A cooldown alone must not move the icon. After the key press the test waits for any
        // change of the matrix and then for the exact rest position, so a shake that leaves an
        // offset behind fails.
        Assert.Equal(rest, button.LocalToWorld);
        Press(Key.J);
        _game.Until(() => button.LocalToWorld != rest);
        _game.Until(() => button.LocalToWorld == rest);
    }

    [Fact]
    public void The_Escape_key_pauses_and_continues_a_single_player_battle()
    {
        Begin("last_one");
        Press(Key.Escape);
        // Remembers the logic frame at the pause. The rendered frames go on, but this number must
        // stand still until the second Escape.
        int frame = GameLogic.s_logicFrame;
        Assert.False(GameLogic.s_ui.uiJoystick_Move!.IsRunning);
        _game.Frames(30);
        Assert.Equal(frame, GameLogic.s_logicFrame);
        Press(Key.Escape);
        Assert.True(GameLogic.s_ui.uiJoystick_Move.IsRunning);
        _game.Until(() => GameLogic.s_logicFrame > frame);
        // Pauses once more to leave the battle through the menu, which must bring back the main
        // menu without errors in the log.
        Press(Key.Escape);
        _game.Click("BattleMenu", "leave");
        Assert.True(Shows("MainMenu"));
        Assert.False(Shows("BattlePanel"));
        Assert.DoesNotContain(_log, line => line.Contains("Can not") || line.Contains("rror"));
    }

    [Fact]
    public void The_Return_key_continues_a_paused_battle_even_if_Leave_appears_under_the_mouse()
    {
        Begin();
        Open();
        (Vector3 goOn, Vector3 leave) = (Part("BattleMenu", "go_on")!.Transform.Position, Part("BattleMenu", "leave")!.Transform.Position);
        // If somebody changes the order of the buttons, the test is the other way round.
        string first = PressReturn();
        (string other, Vector3 place) = first == "go on" ? ("leave", leave) : ("go on", goOn);
        // Places the mouse while no menu is open, so that the button which the Return key did not
        // choose appears beneath it.
        MoveMouse(place);
        Open();
        // A tiny movement on the button doesn't count as moving the mouse onto it.
        MoveMouse(place + Vector3.UnitX);
        Assert.Equal(first, PressReturn());

        Open();
        // Leaving the button and coming back is a real movement onto it, so now the Return key
        // must choose this button.
        MoveMouse(Vector3.Zero);
        MoveMouse(place);
        Assert.Equal(other, PressReturn());

        void Open()
        {
            // The variable starts with 'go on', and only the Leave button changes it. It therefore
            // tells after the key press which of the two buttons was chosen.
            _game.Run("pressed = 'go on' require('UI.BattleMenu').open { title = 'Menu', go_on = 'Go on', leave = function() pressed = 'leave' end }");
            _game.Frames(1);
        }

        string PressReturn()
        {
            Press(Key.Enter);
            return (string)_game.Get("pressed")!;
        }
    }

    [Fact]
    public void A_button_that_appears_under_the_mouse_after_a_click_is_not_selected()
    {
        // Neither "Next" nor "No" is given a position, while "Yes" is moved to y = 200. This lets
        // "No" appear where the mouse has just clicked.
        _game.Run("""
            require('UI.MainMenu').close()
            local Screen = require 'UI.Screen'
            local first
            first = Screen.open('First', { { button = 'Next', click = function()
              first:close()
              Screen.open('Second', { { button = 'Yes', y = 200, click = function() answer = 'yes' end }, { button = 'No', click = function() answer = 'no' end } })
            end } })
            """);
        Vector3 place = Part("First", "Next")!.Transform.Position;
        MoveMouse(place);
        _game.Click(place);
        // A tiny movement, as from a shaking hand, mustn't select the "No" button.
        MoveMouse(place + Vector3.UnitX);
        Press(Key.Enter);
        Assert.Equal("yes", _game.Get("answer"));
    }

    private void MoveMouse(Vector3 place)
    {
        // Positions in the scene use design coordinates, but raw input uses those of the window.
        // The depth is irrelevant for the mouse.
        _game.Backend.Input.Add(new RawInput(RawInputKind.Move, 0, DesignSpace.ToWindow(new(place.X, place.Y))));
        _game.Frames(2);
    }

    [Fact]
    public void A_killed_player_sees_the_seconds_until_the_respawn()
    {
        // At 15 logic frames per second, 180 frames are 12 seconds, the first number that the
        // panel must show.
        _game.Run("Game.GameMain.s_gameConfig.matchMetas:Get(1).revive_frame = 180");
        Begin();
        GameLogic.s_roles.player!.AddHP(-9999, null);
        // Waits for the numbers one after the other, so they must also appear in this order. The
        // message says which one was missing.
        foreach (string seconds in new[] { "12", "11", "9", "5", "1" }) _game.Until(() => Text("BattlePanel", "until_return") == seconds, $"the panel shows {seconds} seconds");
    }

    [Fact]
    public void The_message_about_a_lost_connection_covers_neither_countdowns_nor_news()
    {
        Begin();
        GameLogic.s_roles.player!.AddHP(-9999, null);
        _game.Until(static () => Shows("BattlePanel", "dead"));
        _game.Run("require('UI.News').tell('Oda is back') require('UI.Lost').open()");
        _game.Until(static () => Text("News", "line") == "Oda is back");
        // Sets the countdown's text by hand, so that its label has a size to compare.
        Part("BattlePanel", "count")!.Get<Label>()!.Text = "3";
        // The veil covers the whole screen, but everything remains visible through it.
        Part("Lost", "veil")!.Active = false;
        // With the veil switched off, the widest image is the panel behind the message.
        Widget message = Scene.Find("UIRoot/Lost")!.Below<Sprite>().MaxBy(static image => image.Width)!;
        foreach ((string screen, string part) in new[] { ("BattlePanel", "count"), ("BattlePanel", "cause"), ("BattlePanel", "until_return"), ("News", "line") })
        {
            Label label = Part(screen, part)!.Get<Label>()!;
            // Adapts the label to its current text first, since its width and height are used
            // right after this.
            label.Fit();
            Vector3 distance = Vector3.Abs(message.Transform.Position - label.Transform.Position);
            // Two centred rectangles don't overlap if, on one axis, their centres are at least
            // half the sum of their sizes apart. With the widths 400 and 200, a horizontal
            // distance of 300 is enough. Doubling the distance avoids the division.
            Assert.True(2 * distance.X >= message.Width + label.Width || 2 * distance.Y >= message.Height + label.Height, $"The panel in UI/Lost.lua covers \"{part}\" in UI/{screen}.lua.");
        }
    }

    [Fact]
    public void On_a_larger_map_the_camera_can_move_further()
    {
        Begin();
        CameraController camera = GameMain.s_cameraController!;
        (float min, float max) = (camera.limitX_min, camera.limitX_max);
        // Lengthens the map by 40 units in the X direction. After look() has calculated the limits
        // again, only the right one may have moved, and by the same 40.
        TerrainParam.s_gridFloatLenX += 40;
        _game.Run("require('Arena').look()");
        Assert.Equal((min, max + 40), (camera.limitX_min, camera.limitX_max));
    }

    /// <summary>First, the map is missing. The second battle can't start either, for the same or another reason.</summary>
    /// <param name="detail">What the message must contain, in whatever language.</param>
    [Theory]
    [InlineData("match.mode_id = 99", true, "")]
    [InlineData("Game.GameMain.s_gameConfig.matchMetas:Clear()", false, "1")]
    [InlineData("require('UI.Hints').open = function() error('oops') end", false, "")]
    [InlineData("require('Play').KINDS.stars = nil", false, "stars")]
    public void If_a_battle_cannot_start_the_main_menu_says_why(string change, bool isMapMissing, string detail)
    {
        // The map number 9 doesn't exist. The resulting message serves as the reference for the
        // second attempt.
        _game.Run("match = Game.GameMain.s_gameConfig.matchMetas:Get(1) match.env_cfg_index = 9 require('Play').start 'stars'");
        _game.Until(static () => Reason != null);
        string missingMap = Reason!;
        // Restores the valid map number and applies the change of the test case. An unknown mode
        // must give the same message as the missing map, and the other three cases a different
        // one.
        _game.Run($"match.env_cfg_index = 1 {change} require('Play').start 'stars'");
        _game.Until(static () => Reason != null);
        Assert.Equal(isMapMissing, Reason == missingMap);
        Assert.Contains(detail, Reason);
        Assert.False(Shows("Loading"));
    }

    [Fact]
    public void A_menu_entry_without_an_action_is_reported_once()
    {
        const string Menu = "UI/MainMenu.lua", Entries = "ENTRIES = {";
        LuaScriptMgr scripts = EngineSystem.Instance!.LuaScriptManager;
        // Keeps the real loader, which still has to deliver all other scripts.
        LuaScriptMgr.MyLoaderDelegate files = scripts.Loader!;
        string menu = Encoding.UTF8.GetString(files(Menu)!);
        Assert.True(menu.Contains(Entries), $"The docs tell modders to add lines to ENTRIES, but {Menu} has none.");
        // Adds two entries in front of the existing ones. The first has 'click' where the menu
        // expects 'run', so it lacks an action. The second has 'run' and must not be reported, or
        // Single would find two lines.
        menu = menu.Replace(Entries, Entries + "{ text = 'Shop', click = print }, { text = 'Shop {new}', ['run'] = print },");
        scripts.Loader = name => name == Menu ? Encoding.UTF8.GetBytes(menu) : files(name);
        // Forgets the loaded module, because require would otherwise return the old menu and never
        // ask the replaced loader.
        _game.Run("require('UI.MainMenu').close() package.loaded['UI.MainMenu'] = nil require('UI.MainMenu').open()");
        _game.Leave();
        Assert.Contains("\"Shop\"", Assert.Single(_log, line => line.Contains("Shop")));
    }

    [Fact]
    public void The_main_menu_shows_long_error_messages_in_full()
    {
        // The text has no spaces, so it can't be broken between words and has to shrink to fit.
        _game.Run($"require('Play').leave('{new string('x', 150)}')");
        Label label = Part("MainMenu", "reason")!.Get<Label>()!;
        Assert.True(label.Shrinks);
        // The origin is the centre of the screen. The label's outer edge, which is its distance
        // from the centre plus half its width, must be within half of the design width.
        Assert.InRange(MathF.Abs(label.Transform.Position.X) + label.Width / 2, 0, EngineOptions.DesignSize.X / 2);
    }

    [Fact]
    public void The_poison_warning_appears_each_time_the_player_is_in_poison()
    {
        // Switches off the other hints, so that a visible hint can only be the warning.
        LearnAllHintsExcept("");
        Begin("last_one");
        Poison poison = GameLogic.s_match.GetPoisionManager()!.poison;
        // The second round proves that the warning isn't treated like a hint that is shown once
        // and then learnt.
        for (int time = 0; time < 2; time++)
        {
            Assert.False(ShowsHint);
            poison.nil = true;
            _game.Until(static () => ShowsHint);
            poison.nil = false;
            // The warning stays long enough to be read.
            _game.Frames(30);
            Assert.True(ShowsHint);
            _game.Until(static () => !ShowsHint);
        }
    }

    [Fact]
    public void The_poison_walls_also_enclose_a_safe_area_that_is_not_square()
    {
        Begin("last_one");
        PoisonManager manager = GameLogic.s_match.GetPoisionManager()!;
        (manager.frameBgein, manager.poison.speed) = (0, 0);
        (manager.poison.left, manager.poison.right, manager.poison.bottom, manager.poison.top) = (0, 40, 10, 30);
        _game.Frames(2);
        Renderer right = Scene.FindAny("PoisonWall_1")!.Get<Renderer>()!, top = Scene.FindAny("PoisonWall_4")!.Get<Renderer>()!;
        // The walls are placed relative to the centre: the right one half the width away, 40 / 2 =
        // 20, and the top one half the depth, (30 - 10) / 2 = 10. Each wall is as long as the
        // other side, so the two values are exchanged in _SolidHalf.
        Assert.Equal((20, 10), (right.Transform.LocalPosition.X, top.Transform.LocalPosition.Z));
        Assert.Equal((10, 20), (right.Material!.GetFloat("_SolidHalf"), top.Material!.GetFloat("_SolidHalf")));
    }

    /// <summary>If a star becomes full inside the base, it is delivered at once. The hint must also disappear in this case.</summary>
    [Fact]
    public void The_hint_about_collecting_stars_disappears_after_the_player_has_delivered_one()
    {
        LearnAllHintsExcept("Collect");
        Begin();
        _game.Until(static () => ShowsHint);
        // Sends the event of a delivery directly, without an earlier one for collecting the star.
        // The hint must react to this event alone.
        GameMain.s_eventManager.Send(EventMessageType.RoleStarCommit, new() { [EventKey.RoleID] = GameLogic.s_roles.player!.id });
        _game.Until(static () => !ShowsHint);
    }

    [Fact]
    public void An_eliminated_player_can_watch_the_others_until_only_one_is_left()
    {
        Begin("last_one");
        // Eliminates one bot first, so that the player is the second to go and gets place 5 of 6.
        GameLogic.s_roles.All().First(static role => !role.IsPlayer()).AddHP(-9999, null);
        _game.Frames(10);
        NullBackend backend = _game.Backend;
        // Stop the clock, because the menu ignores clicks and keys for a moment: they may still be meant for the fight.
        backend.Clock = backend.Clock;
        GameLogic.s_roles.player!.AddHP(-9999, null);
        _game.Until(static () => Shows("BattleMenu"));
        // The player is the second of six who is eliminated.
        Assert.True(ShowsPlace5("BattleMenu"));
        SceneObject button = Part("BattleMenu", "go_on")!;
        // While the clock stands still, the menu must ignore the click, the Return key and Escape
        // alike.
        _game.Click(button.Transform.Position);
        Press(Key.Enter);
        Assert.True(Shows("BattleMenu"));
        Press(Key.Escape);
        Assert.True(Shows("BattleMenu"));

        backend.Clock += 10;
        _game.Click("BattleMenu", "go_on");
        Assert.False(Shows("BattleMenu"));
        // Remembers the role, because Watched is evaluated again on each access and changes with
        // the camera.
        Role watched = Watched;
        Assert.True(watched.model.Alive);
        watched.AddHP(-9999, null);
        // The camera doesn't leave immediately, so that the player can see the role die.
        _game.Frames(10);
        Assert.Equal(watched, Watched);
        _game.Until(() => Watched != watched);

        // The battle ends while the camera is still on a dead role. The last image must show the survivor.
        Watched.AddHP(-9999, null);
        _game.Frames(10);
        // Five of the six roles are now out: the first bot, the player, two watched roles and this
        // one. The battle is thus decided while the camera has had no time for its usual pause.
        GameLogic.s_roles.All().First(static role => role.model.Alive && !role.IsNeutral()).AddHP(-9999, null);
        _game.Frames(10);
        Assert.True(Watched.model.Alive);
        _game.Until(static () => Shows("Results"));
        Assert.True(ShowsPlace5("Results"));

        // Looks for the digit in any label of the screen, so the test doesn't depend on the
        // language or the wording.
        static bool ShowsPlace5(string screen) => Scene.Find("UIRoot/" + screen)!.Below<Label>().Any(static label => label.Text.Contains('5'));
    }

    [Fact]
    public void An_eliminated_player_watches_a_fight_instead_of_a_lone_role()
    {
        Begin("last_one");
        DieAndKeepWatching();
        // Takes the remaining roles two by two and leaves out a single last one. ToArray fixes the
        // pairs before the loop changes positions and lives.
        foreach (Role[] pair in GameLogic.s_roles.All().Where(static role => role.model.Life > 0 && !role.IsNeutral()).Chunk(2).Where(static pair => pair.Length == 2).ToArray())
        {
            FixVec3 place = pair[1].model.coord;
            pair[1].ChangePos(pair[0].model.coord + new FixVec3(2, 0, 0));
            // A single point of damage with an attacker's id counts as a fight but kills nobody.
            pair[1].AddHP(-1, new() { [EventKey.RoleAttackerID] = pair[0].id });
            _game.Until(() => pair.Contains(Watched));
            // Moves the role back, so that the next pair is the only one that stands close
            // together.
            pair[1].ChangePos(place);
        }
    }

    [Fact]
    public void The_camera_stays_for_a_moment_when_the_watched_role_has_killed_somebody()
    {
        Begin("last_one");
        DieAndKeepWatching();
        Role[] others = Others;
        // Two pairs fight in different places.
        Fight(2);
        _game.Frames(180);
        // Renews the fight of both pairs without moving them. The other pair therefore stays an
        // attractive target when the victim dies.
        Fight(0);
        // The exclusive or with 1 finds the partner within a pair: 0 and 1 belong together, and so
        // do 2 and 3.
        Role watched = Watched, victim = others[Array.IndexOf(others, watched) ^ 1];
        victim.AddHP(-9999, new() { [EventKey.RoleAttackerID] = watched.id });
        _game.Frames(30);
        // After 30 frames the camera must still be with the killer, although its fight is over.
        // Only then may it change to another role.
        Assert.Equal(watched, Watched);
        _game.Until(() => Watched != watched);

        void Fight(int distance)
        {
            for (int i = 0; i < 4; i += 2)
            {
                if (distance > 0) others[i + 1].ChangePos(others[i].model.coord + new FixVec3(distance, 0, 0));
                // Both roles of a pair hit each other, so the camera may pick either of them as
                // the one to watch.
                others[i + 1].AddHP(-1, new() { [EventKey.RoleAttackerID] = others[i].id });
                others[i].AddHP(-1, new() { [EventKey.RoleAttackerID] = others[i + 1].id });
            }
        }
    }

    [Fact]
    public void An_eliminated_player_learns_who_else_dies_and_who_has_killed_them()
    {
        Begin("last_one");
        Role[] others = Others;
        Die(others[0], others[1]);
        // The player is still alive and gets no such news. The death before the elimination must
        // not be announced later either.
        Assert.Empty(News());
        DieAndKeepWatching();
        Assert.Empty(News());
        Die(others[1], others[2]);
        Assert.Contains(others[1].name, News());
        Assert.Contains(others[2].name, News());
        Die(others[3], null);
        Assert.Contains(others[3].name, News());
        // The line about a death without a killer must not keep the killer's name of the previous
        // one.
        Assert.DoesNotContain(others[2].name, News());
        _game.Until(static () => News().Length == 0);
        // The results name two roles that die at once.
        others[2].AddHP(-9999, null);
        others[4].AddHP(-9999, null);
        _game.Until(static () => Shows("Results"));
        Assert.All([others[2], others[4]], static role => Assert.Contains(Scene.Find("UIRoot/Results")!.Below<Label>(), label => label.Text.Contains(role.name)));

        void Die(Role role, Role? killer)
        {
            // Without a killer no data is passed at all, instead of an id that doesn't exist.
            role.AddHP(-9999, killer == null ? null : new() { [EventKey.RoleAttackerID] = killer.id });
            _game.Until(() => !role.model.Alive);
        }

        static string News() => Text("BattlePanel", "news")!;
    }

    [Fact]
    public void The_player_can_move_after_a_battle_that_ended_while_the_menu_was_open()
    {
        Begin("last_one");
        Press(Key.Escape);
        Assert.True(Shows("BattleMenu"));
        // Ends the battle while the menu still blocks the controls. The next battle must not
        // inherit this block.
        _game.Run("require('Signals').send('QuitFight', {})");
        _game.Until(static () => Shows("Results"));
        Begin("last_one");
        FixVec3 start = GameLogic.s_roles.player!.model.coord;
        // Sends no KeyUp, so the key stays down until the role has moved.
        _game.Backend.Input.Add(new RawInput(RawInputKind.KeyDown, (int)Key.W));
        _game.Until(() => GameLogic.s_roles.player!.model.coord != start);
    }

    [Fact]
    public void The_menu_after_an_elimination_does_not_open_again_if_the_player_was_faster()
    {
        Begin("last_one");
        GameLogic.s_roles.player!.AddHP(-9999, null);
        // The player is dead at this point, but the menu hasn't opened by itself yet. Escape opens
        // it earlier, and after "go on" the delayed opening must not happen any more within 100
        // frames.
        _game.Until(static () => !GameLogic.s_roles.player!.model.Alive);
        Press(Key.Escape);
        _game.Click("BattleMenu", "go_on");
        _game.Frames(100);
        Assert.False(Shows("BattleMenu"));
    }

    [Fact]
    public void In_a_star_battle_a_player_who_has_lost_the_last_life_can_watch_the_team()
    {
        // Two lives allow one respawn. The added hint has no name and so can't be learnt, which
        // keeps it visible throughout the battle until the menu hides it.
        _game.Run("Game.GameMain.s_gameConfig.matchMetas:Get(1).life_max = 2 table.insert(require('UI.Hints').list, { text = 'Win' })");
        Begin();
        Role player = GameLogic.s_roles.player!;
        player.AddHP(-9999, null);
        // Waits for the death first. Otherwise the next condition would be true at once, before
        // the player has died.
        _game.Until(() => !player.model.Alive);
        _game.Until(() => player.model.Alive);
        Assert.True(ShowsHint);
        player.AddHP(-9999, null);
        _game.Until(static () => Shows("BattleMenu"));
        Assert.False(ShowsHint);
        _game.Click("BattleMenu", "go_on");
        Assert.False(Shows("BattleMenu"));

        // The camera only follows an enemy once the whole team is eliminated. Even then, the battle continues.
        int teammates = GameLogic.s_roles.All().Count(role => role.IsTeammate() && !role.IsPlayer());
        // Goes through one more round than there are teammates. While left is above 0 the camera
        // must follow a teammate, and in the last round, with left = 0, an enemy.
        for (int left = teammates; left >= 0; left--)
        {
            Role watched = Watched;
            Assert.Equal((true, left > 0), (watched.model.Life > 0, watched.IsTeammate()));
            // Leaves the role only its current life, so that this death is final and the camera
            // has to move on.
            watched.model.Life = 1;
            watched.AddHP(-9999, null);
            _game.Until(() => Watched != watched);
        }
        // Also proves that the battle was still running, since End waits for the results.
        End();
    }

    [Fact]
    public void Killing_neutral_creatures_does_not_count_as_a_kill()
    {
        // Wraps the function that opens the results, stores the kills of the first role in a
        // global variable, and then calls the original so that the screen appears as usual.
        _game.Run("""
            local Results = require 'UI.Results'
            local open = Results.open
            Results.open = function(kind, found, ...)
              kills = found.roles[1].kills
              open(kind, found, ...)
            end
            """);
        Begin("last_one");
        _game.Until(static () => GameLogic.s_roles.NeutralCount > 0);
        // Kills the creatures first, so that they would raise the number above 5 if they counted.
        Kill(static role => role.IsNeutral());
        Kill(static role => !role.IsPlayer());
        _game.Until(static () => Shows("Results"));
        Assert.Equal(5, Convert.ToInt32(_game.Get("kills")));
    }

    [Fact]
    public void The_hint_about_winning_disappears_after_a_kill_but_not_after_that_of_a_creature()
    {
        LearnAllHintsExcept("Win");
        Begin("last_one");
        _game.Until(static () => GameLogic.s_roles.NeutralCount > 0);
        // The creature dies by the player's hand, but the hint must remain. Only the death of the
        // role with the id 2 makes it disappear.
        Kill(static role => role.IsNeutral());
        Assert.True(ShowsHint);
        Kill(static role => role.id == 2);
        _game.Until(static () => !ShowsHint);
    }

    private void Kill(Func<Role, bool> condition)
    {
        // Names the player as the attacker. ToArray is needed because killing a role can change
        // the collection during the loop. The frames afterwards let the game deal with the deaths.
        foreach (Role role in GameLogic.s_roles.All().Where(condition).ToArray()) role.AddHP(-9999, new() { [EventKey.RoleAttackerID] = GameLogic.s_roles.playerId });
        _game.Frames(30);
    }

    [Fact]
    public void A_replay_started_from_the_results_returns_to_them_when_it_ends()
    {
        LearnAllHintsExcept("");
        Begin();
        Assert.False(ShowsHint);
        End();
        _game.Until(static () => ShowsFinalResults);
        // Combines names and positions on the stage, so the same roles must stand at the same
        // places after the replay.
        string[] places = [.. GameLogic.s_roles.All().Select(role => role.name + role.model.coord)];

        WatchReplay();
        _game.Until(static () => Shows("BattlePanel") && GameLogic.s_logicFrame > 5);
        // These keys would move the role and use a skill in a real battle. In a replay they must
        // not, or its check sums and its results would differ.
        Press(Key.W, Key.J);
        // The hint says that this is a replay.
        Assert.True(ShowsHint);
        // The replay starts from the results, and their background must not be there twice.
        Assert.Single(Scene.FindTag("UIRoot")!.Transform.Children, part => part.Name == "BackgroundPart");
        // The replay continues if the player is eliminated in it.
        _game.Run("require('Signals').send('RoleDead', { dead = Game.GameLogic.s_roles.playerId, rank = 5, reason = 1 })");
        _game.Until(static () => ShowsFinalResults);
        Assert.Equal(places, GameLogic.s_roles.All().Select(role => role.name + role.model.coord));
        Assert.DoesNotContain(_log, line => line.Contains("check sum failed"));
    }

    [Fact]
    public void If_a_battle_was_not_recorded_no_older_replay_is_shown_instead()
    {
        // This first battle leaves a replay behind, which would be the older one that must not be
        // shown.
        Begin();
        End();
        Begin();
        // Make the replay's file name too long, so that it can't be saved.
        GameLogic.s_lockstep.replayManager.info.serverName = new string('x', 300);
        End();
        WatchReplay();
        Assert.NotNull(Reason);
    }

    private void WatchReplay()
    {
        _game.Until(static () => ShowsFinalResults);
        _game.Click("Results", "watch");
    }

    [Fact]
    public void A_battle_that_loads_while_the_game_is_in_the_background_waits_for_the_player()
    {
        _game.Run("require('Play').start 'stars'");
        _game.Backend.Input.Add(new RawInput(RawInputKind.Paused));
        _game.Until(static () => Shows("BattleMenu"));
        _game.Frames(200);
        // Not even the first logic frame may pass while the menu is open, although 200 frames have
        // been rendered.
        Assert.Equal(0, GameLogic.s_logicFrame);
        _game.Click("BattleMenu", "go_on");
        _game.Until(static () => GameLogic.s_logicFrame > 5);
    }

    [Fact]
    public void A_replay_from_an_earlier_session_can_be_watched_from_the_menu()
    {
        // Counts the ends of battles. The replay has an end too, so the number must be 2 after it.
        _game.Run("over = 0 require('Signals').on('BattleOver', function() over = over + 1 end)");
        Begin();
        // Collects the names now, because the roles are gone or replaced once the battle has been
        // left.
        string[] names = [.. GameLogic.s_roles.All().Select(role => role.name)];
        End();
        // The results can appear before the battle is completely over, so the test waits for the
        // signal before it leaves.
        _game.Until(() => _game.Get("over") is 1.0);
        _game.Leave();
        GameLogic.s_lockstep.replayManager.pathReplay = "";

        _game.Run("require('Play').watch()");
        _game.Until(static () => Shows("BattlePanel") && GameLogic.s_logicFrame > 5);
        Assert.False(Shows("MainMenu"));
        Assert.Equal(names, GameLogic.s_roles.All().Select(role => role.name));
        _game.Leave();
        _game.Frames(1);
        Assert.Equal((2.0, true), (_game.Get("over"), Shows("MainMenu")));
    }

    [Fact]
    public void A_replay_of_an_online_battle_starts_when_the_roles_can_move()
    {
        // Feeds the battle step by step until its preparation is over, so the recording contains a
        // stretch in which the roles can't move.
        ShownBattle battle = new(_game, 1, 1, "1p-2s-3s-1s-2s-3s");
        while (!GameMain.s_gameLogic.HasPreOver()) battle.Step();
        _game.Run("require('Signals').send 'QuitFight'");
        _game.Until(static () => Shows("Results"));
        _game.Run("require('Play').watch()");
        _game.Until(static () => Shows("BattlePanel"));
        // The panel has only just appeared, and the preparation is already over: the replay has
        // skipped it.
        Assert.True(GameMain.s_gameLogic.HasPreOver());
        _game.Until(static () => Shows("Results"));
        Assert.DoesNotContain(_log, line => line.Contains("check sum failed"));
    }

    [Fact]
    public void The_battle_panel_allocates_no_memory_per_rendered_frame()
    {
        Begin();
        // Calls the update functions 1000 times with no time passing. Lua's collector is stopped
        // meanwhile, because a collection would lower the count and hide allocations.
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
        // Ten thousand bytes for 1000 frames are 10 bytes per frame, which is less than any object
        // needs, so no frame can regularly create one.
        Assert.InRange(own, 0, 10_000);
        // Lua counts in kilobytes, so the limit is about 5 bytes per frame.
        Assert.InRange(scripts, 0, 5);
    }
}
