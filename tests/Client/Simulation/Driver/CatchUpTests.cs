/*
 * Checks that a client which missed part of a battle catches up to the same state as one that
 * played it live. A test typically plays a reference battle with GameRun.Push, leaves it, begins
 * the same battle again and lets a MissedFrames connection answer the client's requests for
 * frames. Frame hashes, results and the list of requested frames are then compared. The tests work
 * on static state of GameLogic and GameMain, so Begin must come first and s_reconnect must be set
 * before StartReconnect.
 */
using System;
using System.Collections.Generic;
using System.Numerics;
using Game;
using Xunit;

namespace Zorva.Tests;

public sealed class CatchUpTests : IDisposable
{
    /// <summary>
    /// Counted in logic frames: 9000 frames in 600 seconds make 15 frames per second.
    /// </summary>
    private const int TenMinutes = 9000;

    private readonly GameRun _game = new();

    public void Dispose() => _game.Dispose();

    // Starts a battle so long that a client can miss ten minutes of it.
    private void Begin(int winCount = 1000)
    {
        // Both limits are set before the battle begins. The 10000 frames leave room for the 9003
        // that the longest test runs, and the high star count keeps a win from ending the battle
        // early.
        _game.Run($"Game.GameMain.s_gameConfig.matchMetas:Get(1).total_frame = 10000; Game.GameMain.s_gameConfig.modeMetas:GetModeMeta(2, 1).star_win_count = {winCount}");
        _game.Begin();
        GameLogic.s_standAlone = false;
    }

    [Fact]
    public void A_client_can_catch_up_on_ten_missed_minutes_of_a_battle()
    {
        Begin();
        // This is the reference run. It covers frames 0 to 9002, so the last entry of course is
        // the hash that the client must reach after catching up and receiving three live frames.
        List<int> course = GameRun.Push(TenMinutes + 3);
        _game.Run("Battle.leave()");

        Begin();
        _game.Run("require('Signals').on('ReconnectFinish', function(body) success = body.success end)");
        _game.Run("processes = {} require('Signals').on('BATTLE_SCENE_INIT_PROCESSING', function(body) processes[#processes + 1] = body.process end)");
        // The client has missed frames 0 to 8999. The three calls of GoOn below add the live
        // frames 9000, 9001 and 9002.
        MissedFrames server = MissedFrames.Open(TenMinutes - 1);
        GameLogic.s_reconnect = true;
        GameMain.s_gameLogic.StartReconnect(false);
        server.GoOn();
        _game.Until(() => !GameLogic.s_reconnect);
        Assert.Equal(1.0, _game.Get("success"));
        // Progress must start above 1, never fall and end at exactly 2. The first value has no
        // predecessor and is compared with 1.
        _game.Run("for i, process in ipairs(processes) do assert(process > 1 and process >= (processes[i - 1] or 1)) end assert(processes[#processes] == 2)");
        // Another live frame arrives while the previous one is still held back.
        server.GoOn();
        // Live frames are still held here although s_reconnect is already false. The next engine
        // frame has to release them, or the last GoOn would only add to the queue.
        Assert.True(server.Holds);
        _game.Frames(1);
        server.GoOn();
        Assert.Equal((TenMinutes + 2, course[^1]), (GameLogic.s_logicFrame, GameLogic.s_lockstep.hash));
        // The client has to ask from frame 0, because it has run nothing of the new battle yet.
        Assert.Equal(0, server.Asked[0]);
    }

    [Fact]
    public void A_client_that_rejoins_after_the_battle_ended_gets_the_same_results_as_others()
    {
        Begin(winCount: 1);
        // One star is enough to win here, so frames are pushed until the mode reports a result.
        Patience.Until(() => GameLogic.s_match.mode.GetResult() != 0, () => GameRun.Push(), () => "No team delivers a star.");
        int end = GameLogic.s_logicFrame;
        _game.Until(() => _game.Get("results") != null);
        string there = Read();
        _game.Run("Battle.leave()");

        Begin(winCount: 1);
        // The server is 600 frames past the end of the battle. The client thus receives frames
        // that come after the result, and they must not alter the frame count, hash or cards in
        // the results.
        MissedFrames.Open(end + 600);
        GameLogic.s_reconnect = true;
        GameMain.s_gameLogic.StartReconnect(false);
        _game.Until(() => _game.Get("results") != null);
        Assert.Equal(there, Read());
        // Catching up must also move the views: each may be at most 0.2 away from its role's next
        // position.
        Assert.All(GameLogic.s_roles.All(), static role => Assert.Equal(0, Vector3.Distance(role.view!.GoHolder!.Transform.Position, role.model.nextCoord.toVector3()), 0.2f));

        string Read() => $"{_game.Get("results.result")} after {_game.Get("results.frames")} frames, hash {_game.Get("results.hash")}: {_game.Cards()}";
    }

    [Fact]
    public void Live_frames_are_no_longer_delayed_after_leaving_a_battle_while_catching_up()
    {
        Begin();
        MissedFrames server = MissedFrames.Open(TenMinutes);
        GameLogic.s_reconnect = true;
        // The battle is torn down from within a progress signal, that is, in the middle of
        // catching up.
        _game.Run("require('Signals').on('BATTLE_SCENE_INIT_PROCESSING', function() Game.GameMain.s_gameMain:Destroy() Game.GameMain.s_gameMain:AfterAccount() end)");
        GameMain.s_gameLogic.StartReconnect(false);
        _game.Frames(5);
        Assert.Equal((true, false), (Battle.Current.IsLeft, server.Holds));
        // Frames 0 to 9000 would take 31 answers of up to 300 frames. A single request shows that
        // the client stopped asking once the battle was left.
        Assert.Equal([0], server.Asked);
    }

    [Fact]
    public void A_battle_runs_its_frames_in_order_without_skipping_or_repeating_any()
    {
        Begin();
        GameMain.s_netFight = GameMain.s_netFight_Tcp;
        _game.Run("ran = {} require('Signals').on('SimulateFinish', function() ran[#ran + 1] = Game.GameLogic.s_logicFrame end)");
        // The second 1 is a repetition and is dropped. Frames 4 and 5 arrive while 3 is due, so
        // they don't run, not even after 3 has arrived.
        foreach (int step in new[] { 0, 1, 1, 2, 4, 5, 3 }) GameMain.s_gameLogic.LockStepUpdate(new() { step = step });
        _game.Run("order = table.concat(ran, ' ')");
        Assert.Equal("0 1 2 3", _game.Get("order"));
    }

    [Fact]
    public void A_client_requests_the_first_frame_that_it_has_not_run_yet()
    {
        Begin();
        Assert.Equal(0, GameMain.s_gameLogic.getNextLogicFrame());
        GameRun.Push(1);
        Assert.Equal(1, GameMain.s_gameLogic.getNextLogicFrame());
    }

    [Fact]
    public void A_client_can_rejoin_again_as_soon_as_it_has_caught_up()
    {
        Begin();
        MissedFrames server = MissedFrames.Open(100);
        GameLogic.s_reconnect = true;
        // Rejoins without leaving the battle first.
        _game.Run("require('Signals').on('ReconnectFinish', function() Game.GameLogic.s_reconnect = true Game.GameMain.s_gameMain:PreInit() end)");
        GameMain.s_gameLogic.StartReconnect(false);
        _game.Frames(5);
        // The handler sets s_reconnect again while the first catch-up is finishing. The flag and
        // the connection must both survive, so the code that finishes may not reset them after
        // sending the signal.
        Assert.Equal((true, server), (GameLogic.s_reconnect, GameMain.s_netFight));
    }
}
