/*
 * Drives the game through its own scripts and main loop, and checks how battles load, run, end,
 * are left and are replayed. The tests start a battle with GameRun.Begin, simulate logic frames
 * with Push or let the game loop run with Frames and Until, and send Lua code to the game with
 * Run. Results come back as frame hashes, as Lua globals read with Get, or as lines caught by
 * LogLines, which has to be created before the step whose messages are wanted. Much of the state
 * is static, such as Battle.Current and the fields of GameLogic, so a test must finish or leave
 * one battle properly before it relies on the next.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using com.quorvanel.zorva.protocol.game;
using Game;
using QVEngine;
using Xunit;

namespace Zorva.Tests;

/// <summary>Complete battles that start and end as in the game's scripts.</summary>
public sealed class BattleTests : IDisposable
{
    /// <summary>
    /// Leaves a battle completely: Destroy comes first, then AfterAccount. Some tests call only one
    /// of the two on purpose, to check that the game copes with it.
    /// </summary>
    private const string Leave = "Game.GameMain.s_gameMain:Destroy() Game.GameMain.s_gameMain:AfterAccount()";

    // Ends the battle inside a notification handler, as a script might do.
    private const string QuitInFrame = """
        local Signals = require 'Signals'
        local function quit()
          Signals.off(signal, quit)
          Game.GameMain.s_eventManager:Send(Game.EventMessageType.L2C_BattleStop, nil)
          Game.GameMain.s_eventManager:Send(Game.EventMessageType.L2C_BattleFinish, nil)
          Game.GameMain.s_gameMain:AfterAccount()
          isThere = not Game.Battle.Current.IsLeft
        end
        Signals.on(signal, quit)
        """;

    /// <summary>
    /// xUnit creates a new instance of this class for each test case, so each case gets its own
    /// GameRun, which Dispose ends even if the test fails.
    /// </summary>
    private readonly GameRun _game = new();

    public void Dispose() => _game.Dispose();

    [Theory, InlineData(1), InlineData(2)]
    public void Two_clients_with_different_players_simulate_the_same_battle(int match)
    {
        Battle first = _game.Begin("1p-2h-3a-1g-2t-3a", match);
        // A second client, simulated in the same process.
        GameConfig tables = first.config;
        // The second battle gets its own GameConfig with the tables of the first one, so that the
        // two clients share the same rules but not the same configuration object.
        Battle.Begin().config = Walk.WithTablesOf(tables, new GameConfig());
        // Lua's require returns the cached module as long as package.loaded has an entry. Clearing
        // it makes the next require run the Battle script afresh, without the first battle's
        // script state.
        _game.Run("package.loaded.Battle = nil");
        Battle second = _game.Begin("1h-2p-3a-1g-2t-3a", match);
        Assert.Equal((1, 2), (first.roles.playerId, second.roles.playerId));

        HashSet<int> seen = [];
        for (int frame = 0; frame < 900; frame++)
        {
            // Enter switches to the battle that the next Push simulates. Without the switch before
            // each Push, both hashes would come from the same battle.
            first.Enter();
            int hash = GameRun.Push();
            second.Enter();
            // The frame number is part of both tuples only so that a failure tells in which frame
            // the clients diverged.
            Assert.Equal((frame, hash), (frame, GameRun.Push()));
            seen.Add(hash);
        }
        // Equal hashes prove little if the hash hardly changes. More than 800 different values in
        // 900 frames show that it follows the course of the battle.
        Assert.True(seen.Count > 800);
    }

    [Fact]
    public void A_battle_can_be_left_at_any_moment_without_affecting_the_next_one()
    {
        _game.Begin();
        // These 200 hashes are the reference. The same battle, started again after all the
        // interrupted ones, must reproduce them exactly, so any state left over from those battles
        // shows up as a difference.
        List<int> course = GameRun.Push(200);
        _game.Run(Leave);

        // Leave a battle of another mode while it is loading.
        _game.Begin(match: 2, waits: false);
        LeaveAndAssertNothingRemains();
        // Leave a battle before it has loaded, without calling Destroy.
        _game.Run("Game.GameMain.s_gameMain:PreInit() Game.GameMain.s_gameMain:AfterAccount()");
        LeaveAndAssertNothingRemains();
        // Leave the same battle repeatedly. The first time, only call AfterAccount, without Destroy.
        _game.Begin(match: 2);
        GameRun.Push(100);
        // The strings join into one Lua chunk without separators, which is valid because each part
        // ends with a closing parenthesis and the next one starts with a name.
        _game.Run("Game.GameMain.s_gameMain:AfterAccount()" + Leave + Leave);
        LeaveAndAssertNothingRemains();
        // Start the next battle without leaving the current one.
        _game.Begin(match: 2);
        GameRun.Push(100);
        _game.Run("package.loaded.Battle = nil");

        _game.Begin();
        Assert.Equal(course, GameRun.Push(200));
    }

    private void LeaveAndAssertNothingRemains()
    {
        _game.Run(Leave);
        // Lets the game loop go on for a while before the checks, so that loading steps that were
        // still pending when the battle was left would show their effects.
        _game.Frames(30);
        Assert.True(Battle.Current.IsLeft);
        Assert.False(GameMain.s_gameLogic.IsLogicEnable());
        Assert.Equal((0, 0, 0), (GameLogic.s_roles.Count(), GameLogic.s_foods.Count(), GameMain.s_framers.Count()));
    }

    [Theory, InlineData("SimulateFinish", 51), InlineData("C2L_EndingCeremony", 50)]
    public void If_a_script_leaves_the_battle_during_a_frame_that_frame_is_completed_first(string signal, int frames)
    {
        _game.Begin();
        GameRun.Push(50);
        GameLogic.s_standAlone = false;
        // The handler is registered after 50 frames, so the ceremony has to be due in the single
        // frame that is pushed next.
        GameLogic.s_match.matchMeta.ceremony_frame = 50;
        // QuitInFrame reads the global variable signal, which therefore has to be set earlier in
        // the same chunk. The handler unregisters itself first and so quits only once.
        _game.Run($"signal = '{signal}'" + QuitInFrame);
        using LogLines log = new();
        GameRun.Push(1);
        // The handler set isThere right after it had asked to leave. True means that the battle
        // still existed then, while the checks below find it gone after the frame.
        Assert.Equal(true, _game.Get("isThere"));
        Assert.Contains(log, line => line.Contains("Save replay to path"));
        Assert.Equal((true, 0), (Battle.Current.IsLeft, GameLogic.s_roles.Count()));
        ReplayManager replay = new();
        Assert.True(replay.LoadReplay(null));
        // The recording includes the frame in which SimulateFinish quits, 50 + 1 = 51, but not the
        // one in which C2L_EndingCeremony does.
        Assert.Equal(frames, replay.GetFrameCount());
    }

    [Fact]
    public void Ending_a_battle_twice_or_before_its_first_frame_keeps_the_last_recording()
    {
        const string Finish = "Game.GameMain.s_eventManager:Send(Game.EventMessageType.L2C_BattleFinish, nil)";
        _game.Begin();
        GameRun.Push(20);
        _game.Run(Finish + " " + Finish);
        // This battle is finished without having simulated a frame. If it were saved, its empty
        // recording would replace the one with 20 frames.
        _game.Begin(waits: false);
        _game.Run(Finish);
        ReplayManager replay = new();
        Assert.True(replay.LoadReplay(null));
        Assert.Equal(20, replay.GetFrameCount());
    }

    [Fact]
    public void A_replay_loaded_while_the_results_are_shown_can_be_played_next()
    {
        _game.Begin();
        GameRun.Push(20);
        // The changed value marks the panel. Finding the same object with the value 5 after
        // PreInit shows that the panel was neither replaced nor reset.
        GameLogic.s_ui.nRefreshRttGap = 5;
        _game.Run("Game.GameMain.s_eventManager:Send(Game.EventMessageType.L2C_BattleFinish, nil)");
        UIManager panel = GameLogic.s_ui;
        _game.Run("assert(Game.GameLogic.s_lockstep.replayManager:LoadReplay(nil)) Game.GameMain.s_gameMain:AfterAccount()");
        _game.Run("Game.GameLogic.s_replayEnable = true Game.GameMain.s_gameMain:PreInit()");
        Assert.Equal((panel, 5, 20), (GameLogic.s_ui, panel.nRefreshRttGap, GameLogic.s_lockstep.replayManager.GetFrameCount()));
    }

    [Theory, InlineData(1), InlineData(2)]
    public void A_replay_takes_the_same_course_as_its_battle_and_ends_at_the_same_frame(int match)
    {
        _game.Begin("1p-2h-3a-1g-2t-3a", match);
        GameRun.Push(700);
        _game.Run("Game.GameMain.s_eventManager:Send(Game.EventMessageType.L2C_BattleFinish, nil) Battle.leave()");
        using LogLines log = new();
        // Plays 35 frames per step, so the 700 frames take about 20 steps. The field is static and
        // is set back to 1 below, as it would otherwise outlast this test.
        GameLogic.s_replayStep = 35;
        _game.Run("assert(Battle.replay(nil, { ended = function(r) frames = r.frames end }))");
        _game.Until(() => _game.Get("frames") != null);
        GameLogic.s_replayStep = 1;
        // Lua numbers arrive in C# as doubles, hence 700.0 and not 700.
        Assert.Equal(700.0, _game.Get("frames"));
        Assert.DoesNotContain(log, line => line.Contains("CheckSum") || line.Contains("CheckTables"));
    }

    [Fact]
    public void The_log_says_if_a_replay_was_recorded_with_different_config_tables()
    {
        _game.Begin();
        GameRun.Push(60);
        _game.Run("Game.GameMain.s_eventManager:Send(Game.EventMessageType.L2C_BattleFinish, nil) Battle.leave()");
        using LogLines log = new();
        _game.Run("local blade = Game.GameMain.s_gameConfig.roleMetas:Get(2) blade.hp_max = blade.hp_max + 1 assert(Battle.replay(nil, {}))");
        // The hashes can be falsified only after Battle.replay has loaded the recording, and must
        // be before Until lets the replay pass frame 21.
        foreach (int frame in (int[])[20, 21]) GameLogic.s_lockstep.replayManager.listFrames[frame].hash++;
        _game.Until(() => GameLogic.s_logicFrame > 30);
        string[] told = [.. log.Where(line => line.Contains("ReplayManager.Check"))];
        Assert.Equal(2, told.Length);
        Assert.Contains("other tables", told[0]);
    }

    [Fact]
    public void A_replay_detects_changed_config_scripts_even_if_the_config_hash_is_the_same()
    {
        _game.Begin();
        GameRun.Push(60);
        _game.Run("Game.GameMain.s_eventManager:Send(Game.EventMessageType.L2C_BattleFinish, nil) Battle.leave()");
        using LogLines log = new();
        LuaScriptMgr scripts = EngineSystem.Instance!.LuaScriptManager;
        LuaScriptMgr.MyLoaderDelegate before = scripts.Loader!;
        // Appends a space to the source of one config script. Its values stay the same, so only a
        // comparison of the script text itself can notice the change. The script must be dropped
        // from package.loaded and required again to pass through this loader.
        scripts.Loader = name => name == "Config/Roles/Blade.lua" ? [.. before(name)!, (byte)' '] : before(name);
        _game.Run("package.loaded['Config.Roles.Blade'] = nil require 'Config.Roles.Blade' assert(Battle.replay(nil, {}))");
        _game.Until(() => GameLogic.s_logicFrame > 30);
        Assert.Contains("other tables", log.First(line => line.Contains("ReplayManager.Check")));
    }

    [Fact]
    public void When_a_replay_desyncs_the_log_shows_the_state_of_the_battle()
    {
        _game.Begin();
        GameRun.Push(60);
        _game.Run("Game.GameMain.s_eventManager:Send(Game.EventMessageType.L2C_BattleFinish, nil) Battle.leave() assert(Battle.replay(nil, {}))");
        foreach (int frame in (int[])[20, 21]) GameLogic.s_lockstep.replayManager.listFrames[frame].hash++;
        using LogLines log = new();
        _game.Until(() => GameLogic.s_logicFrame > 30);
        string[] told = [.. log.Where(line => line.Contains("check sum failed"))];
        Assert.Equal(2, told.Length);
        // The first failed check ends with the states of the roles and the random state. The
        // second one is reported without them, which keeps a lasting desync from flooding the log.
        Assert.Matches(@"\{r=1,hp=\d+,energy=\d+,states=.*\{random=-?\d+\}$", told[0]);
        Assert.DoesNotContain("hp=", told[1]);
    }

    [Fact]
    public void Actions_received_after_the_end_of_a_battle_return_to_the_pool()
    {
        _game.Begin();
        HashSet<UserAction> known = PooledActions();
        // Counts down from the last valid frame number, far beyond what has been simulated. The
        // actions passed in must go back to the pool even though these frames aren't played.
        for (int i = 0; i < 50; i++) GameMain.s_gameLogic.lockStepUpdate(GameLogic.LastFrame - i, [.. GameRun.Actions(i)], false);
        // The first argument is the permitted superset. An action that had not been returned would
        // make the pool hand out an object that is not among the known ones.
        Assert.Subset(known, PooledActions());
    }

    // Returns the Move actions in the pool, which initially contains ten of them.
    private static HashSet<UserAction> PooledActions()
    {
        // All ten are taken before any is returned, since the pool could otherwise hand out the
        // same object repeatedly.
        HashSet<UserAction> lent = [.. Enumerable.Range(0, 10).Select(_ => GameLogic.s_actionPool.GetAction(ActionType.Move)!)];
        foreach (UserAction action in lent) GameLogic.s_actionPool.Recovery(action);
        return lent;
    }

    [Fact]
    public void A_battle_cannot_start_during_a_frame_of_another_one()
    {
        Battle battle = _game.Begin();
        _game.Run("require('Signals').on('SimulateFinish', function() Game.GameMain.s_gameMain:PreInit() end)");
        using LogLines log = new();
        // The handler calls PreInit in the middle of this frame. The call must be refused with one
        // log line that names gameUpdate, and the running battle must stay the current one.
        GameRun.Push(1);
        Assert.Same(battle, Battle.Current);
        Assert.Contains("gameUpdate", Assert.Single(log, line => line.Contains("PreInit")));
    }

    [Fact]
    public void A_script_error_does_not_abort_the_logic_frame()
    {
        _game.Begin();
        _game.Run("require('Signals').on('SimulateFinish', function() error('a script fails') end)");
        _game.Run("Game.GameMain.s_eventManager:AddEventListener(Game.EventMessageType.RoleMoveDirChanged, function() error('a listener fails') end, false)");
        using LogLines log = new();
        GameRun.Push(2);
        Assert.Equal(2, GameLogic.s_lockstep.replayManager.GetFrameCount());
        Assert.Contains(log, line => line.Contains("a script fails"));
        Assert.Contains(log, line => line.Contains("a listener fails"));
    }

    [Theory]
    [InlineData("player.model.Hp = 7", "RoleModel.Hp changes the battle")]
    [InlineData("Game.MathUtil.Random(1, 9, 0, 0, 0)", "MathUtil.Random changes the battle")]
    [InlineData("print(player.model.Hp, Game.MathUtil.FAtan2(1, 1))", null)]
    public void Development_mode_reports_scripts_that_change_the_battle_on_only_one_client(string act, string? expected)
    {
        _game.Begin();
        GameRun.Push(10);
        // The function press runs on the update signal, outside the logic frames that all clients
        // share. Being a named function, it can be recognised in the stack trace that the report
        // contains.
        _game.Run($"local player = Game.GameLogic.s_roles.player; function press() {act} end; require('Signals').on('update', function() press() end)");
        using LogLines log = new();
        _game.Frames(1);
        GameRun.Push(1);
        string? told = log.Find(line => line.Contains("changes the battle"));
        Assert.Equal(expected != null, told != null);
        // The option (?s) lets the dot match line breaks, as the message and the Lua stack trace
        // are on different lines.
        if (expected != null) Assert.Matches($"(?s){expected}.*DoString:1: in function 'press'", told);
    }

    [Theory]
    [InlineData("RoleEnterGrass", "", "Game.RoleModel.s_Enable_EnterGrass = true while your script is loading")]
    [InlineData("RolePoisoning", "", "Game.RoleModel.s_Enable_Poisoning = true")]
    [InlineData("RoleEnterGrass", "events:AddEventListener(Event.RoleInitComplete, function() Game.RoleModel.s_Enable_EnterGrass = true end, false)")]
    [InlineData("RoleEnterGrass", "for _, skill in pairs(Game.GameMain.s_gameConfig.skillPassiveMetas:All()) do skill.eventIDs:Add(Event.RoleEnterGrass) end")]
    [InlineData("RoleStartDead", "")]
    [InlineData("RoleKillComplete", "")]
    public void Development_mode_warns_once_about_a_listener_for_an_event_that_stays_disabled(string name, string enable, string? expected = null)
    {
        using LogLines log = new();
        _game.Run($"events, Event = Game.GameMain.s_eventManager, Game.EventMessageType; events:AddEventListener(Event.{name}, function() end, false); {enable}");
        // The listener outlives the first battle, so it could be reported again in the second one.
        // Assert.Single below therefore also checks that the warning is not repeated.
        for (int i = 0; i < 2; i++)
        {
            _game.Begin();
            // Disables the events of passive skills, which differ with the tables.
            if (enable == "") RoleModel.ClearStateMsgs();
            GameRun.Push(3);
        }
        string[] warnings = [.. log.Where(line => line.Contains("s_Enable"))];
        if (expected == null) Assert.Empty(warnings);
        else Assert.Contains(expected, Assert.Single(warnings));
    }

    [Fact]
    public void A_neutral_creature_is_named_after_its_skin()
    {
        GameMain.s_gameConfig.skinMetas.Get(90)!.name = "Boar";
        _game.Begin();
        Assert.Equal("Boar", Assert.Single(GameMain.s_gameConfig.neutralConfig.listRoleItems).name);
    }

    [Theory]
    [InlineData("UI.Feats", 1)]
    [InlineData("Feats", 0)]
    public void Development_mode_reports_once_if_a_UI_script_changes_the_battle(string script, int times)
    {
        _game.Begin();
        GameRun.Push(10);
        // The second argument of load names the chunk, and this name alone differs between the two
        // cases. A script named UI.Feats is reported for changing the battle, one named Feats is
        // not.
        _game.Run($"load([[require('Signals').on('SimulateFinish', function() Game.GameLogic.s_roles.player:AddHP(-7) end)]], '@{script}')()");
        // This listener runs during AddHP and reads the battle's state. That must not suppress the error about AddHP.
        _game.Run("heard = 0; Game.GameMain.s_eventManager:AddEventListener(Game.EventMessageType.RoleDamageHP, function() heard = Game.GameLogic.s_logicFrame end, false)");
        // This listener is a built-in function, so no script is on the call stack when it runs.
        _game.Run("Game.GameMain.s_eventManager:AddEventListener(Game.EventMessageType.RoleMoveDirChanged, print, false)");
        using LogLines log = new();
        GameRun.Push(40);
        Assert.Equal(times, log.Count(line => line.Contains("Role:AddHP changes the battle in a script that other players may not have")));
        Assert.DoesNotContain(log, line => line.Contains("Exception"));
    }

    [Theory]
    [InlineData("matchID = 99", "Can not find match meta from id: 99")]
    [InlineData("matchID = 1; Game.GameMain.s_gameConfig.matchMetas:Get(1).mode_id = 99", "Can not find mode meta from id: 99")]
    public void A_battle_with_an_unknown_match_or_mode_fails_to_load(string change, string expected)
    {
        using LogLines log = new();
        _game.Run("heard = 0; require('Signals').on('MapInitFailed', function() heard = heard + 1 end)");
        // The change is appended to "Game.GameLogic.s_match.", so only its first statement refers
        // to the match. The second statement of the other case starts with a full path.
        _game.Run($"Game.GameLogic.s_match.{change}; Game.GameMain.s_gameMain:PreInit(); Game.GameMain.s_gameMain:Init(function() heard = 'ready' end, nil)");
        _game.Frames(10);
        // The value 1 shows two things: MapInitFailed was sent exactly once, and the ready
        // callback, which would have stored a string, did not run.
        Assert.Equal(1.0, _game.Get("heard"));
        Assert.Single(log, line => line.Contains(expected));
    }

    [Fact]
    public void A_battle_fails_to_start_if_a_role_cannot_be_created()
    {
        // Begin returns before loading is complete, which leaves time to remove the role's table
        // row before the role is created from it.
        _game.Begin(waits: false).roles.First()!.config.metaRole = null;
        _game.Until(() => _game.Get("failed") is true);
    }

    [Fact]
    public void Invalid_frame_numbers_are_rejected()
    {
        _game.Begin();
        using LogLines log = new();
        foreach (int step in (int[])[-1, GameLogic.LastFrame + 1, 7]) GameMain.s_gameLogic.lockStepUpdate(step, [], false);
        // Only frame 7 is recorded. It is accepted although no earlier frame was received, so gaps
        // are not what makes a number invalid.
        Assert.Equal([7], GameLogic.s_lockstep.replayManager.listFrames.Select(frame => frame.frame));
        Assert.Equal(2, log.Count(line => line.Contains("Invalid frame number")));
    }

    [Fact]
    public void An_exception_in_a_logic_frame_does_not_end_the_battle()
    {
        _game.Begin();
        FramerUtil.CreateFramer(FramerType.Role_AddHP, 3, static () => throw new InvalidOperationException("a frame fails"), 0, 1, false);
        // From here on the game produces its own logic frames while the loop runs. Without this,
        // Until would wait for a frame that nobody pushes.
        GameMain.s_gameServer.StartSimulate();
        using LogLines log = new();
        _game.Until(() => log.Any(line => line.Contains("a frame fails")));
        int failed = GameLogic.s_logicFrame;
        _game.Frames(30);
        Assert.True(GameLogic.s_logicFrame > failed + 10);
    }

    [Theory, InlineData(60, 15), InlineData(50, 15), InlineData(10, 10)]
    public void Offline_battles_run_at_normal_speed_unless_the_frame_rate_is_too_low(int fps, int expected)
    {
        const int Seconds = 4;
        _game.Begin();
        // Starting repeatedly must not speed up the battle, so the expected rate is the same as
        // after a single start.
        for (int i = 0; i < 3; i++) GameMain.s_gameServer.StartSimulate();
        int before = GameMain.s_gameServer.nCurFrame;
        for (int i = 0; i < fps * Seconds; i++) _game.Loop.Step(1f / fps);
        // At 60 fps, 240 steps must yield 60 logic frames, which is 15 per second. At 10 fps, 40
        // steps yield only 40, one for each step. One frame more or less is allowed for rounding.
        Assert.InRange(GameMain.s_gameServer.nCurFrame - before, expected * Seconds - 1, expected * Seconds + 1);
    }

    [Fact]
    public void The_newest_state_is_rendered_if_the_interval_between_logic_frames_is_zero()
    {
        GameLogic.s_interval = 0;
        // The ratio between two logic frames can't be calculated by dividing by an interval of
        // zero. It must be 1, which stands for the newest state.
        GameMain.s_gameLogic.Render(0);
        Assert.Equal(1, GameLogic.s_ratio);
    }
}
