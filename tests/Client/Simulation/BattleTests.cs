using System;
using System.Collections.Generic;
using System.Linq;
using com.quorvanel.zorva.protocol.game;
using Game;
using QVEngine;
using Xunit;

namespace Zorva.Tests;

/// <summary>Whole battles, as the scripts begin and leave them.</summary>
public sealed class BattleTests : IDisposable
{
    private const string Leave = "Game.GameMain.s_gameMain:Destroy() Game.GameMain.s_gameMain:AfterAccount()";

    // As a script does that answers the end of the fight on the spot.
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

    private readonly GameRun _game = new();

    public void Dispose() => _game.Dispose();

    [Theory, InlineData(1), InlineData(2)]
    public void Battles_that_take_turns_stay_alike_whoever_watches(int match)
    {
        Battle first = _game.Begin("1p-2h-3a-1g-2t-3a", match);
        // Another machine, as far as one program can be two.
        GameConfig tables = first.config;
        Battle.Begin().config = Walk.WithTablesOf(tables, new GameConfig());
        _game.Run("package.loaded.Battle = nil");
        Battle second = _game.Begin("1h-2p-3a-1g-2t-3a", match);
        Assert.Equal((1, 2), (first.roles.playerId, second.roles.playerId));

        HashSet<int> seen = [];
        for (int frame = 0; frame < 900; frame++)
        {
            first.Enter();
            int hash = GameRun.Push();
            second.Enter();
            Assert.Equal((frame, hash), (frame, GameRun.Push()));
            seen.Add(hash);
        }
        Assert.True(seen.Count > 800);
    }

    [Fact]
    public void A_battle_can_be_left_at_any_moment_and_the_next_one_knows_nothing_of_it()
    {
        _game.Begin();
        List<int> course = GameRun.Push(200);
        _game.Run(Leave);

        // Of another mode, while it loads.
        _game.Begin(match: 2, waits: false);
        LeftBehind();
        // Before it is built, and without its end.
        _game.Run("Game.GameMain.s_gameMain:PreInit() Game.GameMain.s_gameMain:AfterAccount()");
        LeftBehind();
        // Twice, and in the other order.
        _game.Begin(match: 2);
        GameRun.Push(100);
        _game.Run("Game.GameMain.s_gameMain:AfterAccount()" + Leave + Leave);
        LeftBehind();
        // Not at all.
        _game.Begin(match: 2);
        GameRun.Push(100);
        _game.Run("package.loaded.Battle = nil");

        _game.Begin();
        Assert.Equal(course, GameRun.Push(200));
    }

    private void LeftBehind()
    {
        _game.Run(Leave);
        _game.Frames(30);
        Assert.True(Battle.Current.IsLeft);
        Assert.False(GameMain.s_gameLogic.IsLogicEnable());
        Assert.Equal((0, 0, 0), (GameLogic.s_roles.Count(), GameLogic.s_foods.Count(), GameMain.s_framers.Count()));
    }

    [Theory, InlineData("SimulateFinish", 51), InlineData("C2L_EndingCeremony", 50)]
    public void A_frame_in_which_a_script_leaves_the_battle_comes_to_its_end_first(string signal, int frames)
    {
        _game.Begin();
        GameRun.Push(50);
        GameLogic.s_standAlone = false;
        GameLogic.s_match.matchMeta.ceremony_frame = 50;
        _game.Run($"signal = '{signal}'" + QuitInFrame);
        using LogLines log = new();
        GameRun.Push(1);
        Assert.Equal(true, _game.Get("isThere"));
        Assert.Contains(log, line => line.Contains("Save replay to path"));
        Assert.Equal((true, 0), (Battle.Current.IsLeft, GameLogic.s_roles.Count()));
        ReplayManager replay = new();
        Assert.True(replay.LoadReplay(null));
        Assert.Equal(frames, replay.GetFrameCount());
    }

    [Fact]
    public void Ending_a_battle_twice_or_before_its_first_frame_keeps_the_last_recording()
    {
        const string Finish = "Game.GameMain.s_eventManager:Send(Game.EventMessageType.L2C_BattleFinish, nil)";
        _game.Begin();
        GameRun.Push(20);
        _game.Run(Finish + " " + Finish);
        _game.Begin(waits: false);
        _game.Run(Finish);
        ReplayManager replay = new();
        Assert.True(replay.LoadReplay(null));
        Assert.Equal(20, replay.GetFrameCount());
    }

    [Fact]
    public void What_scripts_prepare_while_they_show_the_results_is_for_the_next_battle()
    {
        _game.Begin();
        GameRun.Push(20);
        GameLogic.s_ui.nRefreshRttGap = 5;
        _game.Run("Game.GameMain.s_eventManager:Send(Game.EventMessageType.L2C_BattleFinish, nil)");
        UIManager panel = GameLogic.s_ui;
        _game.Run("assert(Game.GameLogic.s_lockstep.replayManager:LoadReplay(nil)) Game.GameMain.s_gameMain:AfterAccount()");
        _game.Run("Game.GameLogic.s_replayEnable = true Game.GameMain.s_gameMain:PreInit()");
        Assert.Equal((panel, 5, 20), (GameLogic.s_ui, panel.nRefreshRttGap, GameLogic.s_lockstep.replayManager.GetFrameCount()));
    }

    [Theory, InlineData(1), InlineData(2)]
    public void A_replay_takes_the_course_of_its_battle_and_ends_where_that_was_left(int match)
    {
        _game.Begin("1p-2h-3a-1g-2t-3a", match);
        GameRun.Push(700);
        _game.Run("Game.GameMain.s_eventManager:Send(Game.EventMessageType.L2C_BattleFinish, nil) Battle.leave()");
        using LogLines log = new();
        GameLogic.s_replayStep = 35;
        _game.Run("assert(Battle.replay(nil, { ended = function(r) frames = r.frames end }))");
        _game.Until(() => _game.Get("frames") != null);
        GameLogic.s_replayStep = 1;
        Assert.Equal(700.0, _game.Get("frames"));
        Assert.DoesNotContain(log, line => line.Contains("CheckSum") || line.Contains("CheckTables"));
    }

    [Fact]
    public void Playback_with_other_tables_says_so_and_tells_one_difference()
    {
        _game.Begin();
        GameRun.Push(60);
        _game.Run("Game.GameMain.s_eventManager:Send(Game.EventMessageType.L2C_BattleFinish, nil) Battle.leave()");
        using LogLines log = new();
        _game.Run("local blade = Game.GameMain.s_gameConfig.roleMetas:Get(2) blade.hp_max = blade.hp_max + 1 assert(Battle.replay(nil, {}))");
        foreach (int frame in (int[])[20, 21]) GameLogic.s_lockstep.replayManager.listFrames[frame].hash++;
        _game.Until(() => GameLogic.s_logicFrame > 30);
        string[] told = [.. log.Where(line => line.Contains("ReplayManager.Check"))];
        Assert.Equal(2, told.Length);
        Assert.Contains("other tables", told[0]);
    }

    [Fact]
    public void Playback_also_tells_of_a_changed_table_that_the_hash_of_the_records_misses()
    {
        _game.Begin();
        GameRun.Push(60);
        _game.Run("Game.GameMain.s_eventManager:Send(Game.EventMessageType.L2C_BattleFinish, nil) Battle.leave()");
        using LogLines log = new();
        LuaScriptMgr scripts = EngineSystem.Instance!.LuaScriptManager;
        LuaScriptMgr.MyLoaderDelegate before = scripts.Loader!;
        scripts.Loader = name => name == "Config/Roles/Blade.lua" ? [.. before(name)!, (byte)' '] : before(name);
        _game.Run("package.loaded['Config.Roles.Blade'] = nil require 'Config.Roles.Blade' assert(Battle.replay(nil, {}))");
        _game.Until(() => GameLogic.s_logicFrame > 30);
        Assert.Contains("other tables", log.First(line => line.Contains("ReplayManager.Check")));
    }

    [Fact]
    public void Where_a_playback_parts_from_its_battle_the_log_shows_how_the_fight_stands()
    {
        _game.Begin();
        GameRun.Push(60);
        _game.Run("Game.GameMain.s_eventManager:Send(Game.EventMessageType.L2C_BattleFinish, nil) Battle.leave() assert(Battle.replay(nil, {}))");
        foreach (int frame in (int[])[20, 21]) GameLogic.s_lockstep.replayManager.listFrames[frame].hash++;
        using LogLines log = new();
        _game.Until(() => GameLogic.s_logicFrame > 30);
        string[] told = [.. log.Where(line => line.Contains("check sum failed"))];
        Assert.Equal(2, told.Length);
        Assert.Matches(@"\{r=1,hp=\d+,energy=\d+,states=.*\{random=-?\d+\}$", told[0]);
        Assert.DoesNotContain("hp=", told[1]);
    }

    [Fact]
    public void Actions_that_come_after_the_end_are_lent_again()
    {
        _game.Begin();
        HashSet<UserAction> known = Lend();
        for (int i = 0; i < 50; i++) GameMain.s_gameLogic.lockStepUpdate(GameLogic.LastFrame - i, [.. GameRun.Actions(i)], false);
        Assert.Subset(known, Lend());
    }

    // All that lie ready at first.
    private static HashSet<UserAction> Lend()
    {
        HashSet<UserAction> lent = [.. Enumerable.Range(0, 10).Select(_ => GameLogic.s_actionPool.GetAction(ActionType.Move)!)];
        foreach (UserAction action in lent) GameLogic.s_actionPool.Recovery(action);
        return lent;
    }

    [Fact]
    public void No_battle_begins_inside_a_frame_of_another()
    {
        Battle battle = _game.Begin();
        _game.Run("require('Signals').on('SimulateFinish', function() Game.GameMain.s_gameMain:PreInit() end)");
        using LogLines log = new();
        GameRun.Push(1);
        Assert.Same(battle, Battle.Current);
        Assert.Contains("gameUpdate", Assert.Single(log, line => line.Contains("PreInit")));
    }

    [Fact]
    public void An_error_in_a_script_does_not_end_the_frame()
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
    public void A_develop_run_names_the_script_that_changes_the_battle_for_this_player_alone(string act, string? expected)
    {
        _game.Begin();
        GameRun.Push(10);
        _game.Run($"local player = Game.GameLogic.s_roles.player; function press() {act} end; require('Signals').on('update', function() press() end)");
        using LogLines log = new();
        _game.Frames(1);
        GameRun.Push(1);
        string? told = log.Find(line => line.Contains("changes the battle"));
        Assert.Equal(expected != null, told != null);
        if (expected != null) Assert.Matches($"(?s){expected}.*DoString:1: in function 'press'", told);
    }

    [Fact]
    public void A_creature_has_its_own_name_whoever_it_looks_like()
    {
        GameMain.s_gameConfig.skinMetas.Get(90)!.name = "Boar";
        _game.Begin();
        Assert.Equal("Boar", Assert.Single(GameMain.s_gameConfig.neutralConfig.listRoleItems).name);
    }

    [Theory]
    [InlineData("UI.Feats", 1)]
    [InlineData("Feats", 0)]
    public void A_develop_run_names_a_rule_that_friends_may_lack_once_and_not_in_every_frame(string script, int times)
    {
        _game.Begin();
        GameRun.Push(10);
        _game.Run($"load([[require('Signals').on('SimulateFinish', function() Game.GameLogic.s_roles.player:AddHP(-7) end)]], '@{script}')()");
        // A rule that all have hears of it, and looks at the battle.
        _game.Run("heard = 0; Game.GameMain.s_eventManager:AddEventListener(Game.EventMessageType.RoleDamageHP, function() heard = Game.GameLogic.s_logicFrame end, false)");
        // Has no script around it.
        _game.Run("Game.GameMain.s_eventManager:AddEventListener(Game.EventMessageType.RoleMoveDirChanged, print, false)");
        using LogLines log = new();
        GameRun.Push(40);
        Assert.Equal(times, log.Count(line => line.Contains("Role:AddHP changes the battle in a script that other players may not have")));
        Assert.DoesNotContain(log, line => line.Contains("Exception"));
    }

    [Theory]
    [InlineData("matchID = 99", "Can not find match meta from id: 99")]
    [InlineData("matchID = 1; Game.GameMain.s_gameConfig.matchMetas:Get(1).mode_id = 99", "Can not find mode meta from id: 99")]
    public void Without_match_or_mode_there_is_no_battle(string change, string expected)
    {
        using LogLines log = new();
        _game.Run("heard = 0; require('Signals').on('MapInitFailed', function() heard = heard + 1 end)");
        _game.Run($"Game.GameLogic.s_match.{change}; Game.GameMain.s_gameMain:PreInit(); Game.GameMain.s_gameMain:Init(function() heard = 'ready' end, nil)");
        _game.Frames(10);
        Assert.Equal(1.0, _game.Get("heard"));
        Assert.Single(log, line => line.Contains(expected));
    }

    [Fact]
    public void Frames_that_no_battle_has_are_refused()
    {
        _game.Begin();
        using LogLines log = new();
        foreach (int step in (int[])[-1, GameLogic.LastFrame + 1, 7]) GameMain.s_gameLogic.lockStepUpdate(step, [], false);
        Assert.Equal([7], GameLogic.s_lockstep.replayManager.listFrames.Select(frame => frame.frame));
        Assert.Equal(2, log.Count(line => line.Contains("Invalid frame number")));
    }

    [Fact]
    public void A_frame_that_fails_does_not_end_the_battle()
    {
        _game.Begin();
        FramerUtil.CreateFramer(FramerType.Role_AddHP, 3, static () => throw new InvalidOperationException("a frame fails"), 0, 1, false);
        GameMain.s_gameServer.StartSimulate();
        using LogLines log = new();
        _game.Until(() => log.Any(line => line.Contains("a frame fails")));
        int failed = GameLogic.s_logicFrame;
        _game.Frames(30);
        Assert.True(GameLogic.s_logicFrame > failed + 10);
    }

    [Theory, InlineData(60, 15), InlineData(50, 15), InlineData(10, 10)]
    public void Battles_keep_their_pace_at_any_rate_of_pictures_even_after_quick_restarts(int pictures, int expected)
    {
        const int Seconds = 4;
        _game.Begin();
        for (int i = 0; i < 3; i++) GameMain.s_gameServer.StartSimulate();
        int before = GameMain.s_gameServer.nCurFrame;
        for (int i = 0; i < pictures * Seconds; i++) _game.Loop.Step(1f / pictures);
        Assert.InRange(GameMain.s_gameServer.nCurFrame - before, expected * Seconds - 1, expected * Seconds + 1);
    }

    [Fact]
    public void Pictures_stand_where_the_roles_are_when_no_time_passes_between_frames()
    {
        GameLogic.s_interval = 0;
        GameMain.s_gameLogic.Render(0);
        Assert.Equal(1, GameLogic.s_ratio);
    }
}
