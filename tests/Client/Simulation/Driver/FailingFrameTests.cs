/*
 * Checks that exceptions in rules, views or the final screenshot don't stop a battle, its
 * recording, a replay or a client that is catching up. Break attaches a component that throws to
 * role 2, and the tests then run frames through GameRun.Push, a MissedFrames connection or a
 * replay. The role must exist by then, so Break is called only once a battle has begun. The last
 * test covers a different error: starting a battle before it has loaded.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Numerics;
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Battles in which frames throw exceptions.</summary>
public sealed class FailingFrameTests : IDisposable
{
    /// <summary>
    /// Fails in Simulate, so the exception comes from the middle of the game rules and not from the
    /// code that drives the frame.
    /// </summary>
    private sealed class Broken : BaseComponent
    {
        public override bool DieRemove() => false;
        public override void Simulate() => throw new InvalidOperationException("a rule fails");
    }

    private readonly GameRun _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>Makes every frame from now on throw an exception.</summary>
    private static void Break() => GameLogic.s_roles.Get(2)!.AddComponent(new Broken { name = "Broken" }, false);

    [Fact]
    public void Frames_that_throw_exceptions_are_still_recorded_and_checked_for_desyncs()
    {
        _game.Begin();
        Dictionary<int, int> sent = [];
        // Replaces the sending of hashes, so that the test can look up by step what the server
        // would have received.
        GameLogic.s_lockstep.simulation.send = notify => sent[notify.step] = notify.hash;
        using LogLines log = new();
        Break();
        List<int> course = GameRun.Push(201);
        // The 201 frames have the numbers 0 to 200, and the recording must contain each once and
        // in order, although all of them failed.
        Assert.Equal(Enumerable.Range(0, 201), GameLogic.s_lockstep.replayManager.listFrames.Select(frame => frame.frame));
        // The hash sent with step 100 is the one that frame 99 left behind, hence the difference
        // of one between the indices.
        Assert.Equal((course[99], course[199]), (sent[100], sent[200]));
        // The same exception occurs in 201 frames but may be logged only once, or it would flood
        // the log.
        Assert.Single(log, line => line.Contains("a rule fails"));
    }

    [Fact]
    public void Errors_in_views_do_not_change_the_course_of_the_battle()
    {
        _game.Begin();
        // The hashes of an undisturbed run serve as the reference for the run with broken views.
        List<int> course = GameRun.Push(900);
        _game.Run("Battle.leave()");

        _game.Begin();
        UIFuncBtnManager buttons = UIManager.s_UIFuncBtnManager;
        try
        {
            UIManager.s_UIFuncBtnManager = null!;
            // Without their models, the views fail when they are updated. Equal hashes then show
            // that the rules neither depend on the views nor get cut short by their errors.
            foreach (Role role in GameLogic.s_roles.All()) role.view!.model = null!;
            Assert.Equal(course, GameRun.Push(900));
        }
        finally
        {
            // The manager is static and would stay null for later tests if an assertion failed
            // before this point.
            UIManager.s_UIFuncBtnManager = buttons;
        }
    }

    [Fact]
    public void A_battle_ends_even_if_its_final_screenshot_fails()
    {
        _game.Begin();
        GameRun.Push(10);
        Vector2 screen = Device.ScreenSize;
        // The controller consists of bare objects, on which taking the screenshot fails. The
        // results have to arrive all the same.
        GameMain.s_cameraController = new() { camera = new(), uiTex = new(), captureTexture = RenderTexture.Take((int)screen.X, (int)screen.Y, 16) };
        // With no match time left, one more frame is enough to end the battle.
        GameLogic.s_match.GetStarMode(false)!.frameMatch = 0;
        GameRun.Push(1);
        _game.Until(() => _game.Get("results") != null);
    }

    [Fact]
    public void A_client_can_catch_up_even_if_the_missed_frames_throw_exceptions()
    {
        _game.Begin();
        GameLogic.s_standAlone = false;
        _game.Run("require('Signals').on('ReconnectFinish', function(body) success = body.success end)");
        // The component is added before catching up starts, so all missed frames throw, from the
        // first on.
        Break();
        MissedFrames.Open(400);
        GameLogic.s_reconnect = true;
        GameMain.s_gameLogic.StartReconnect(false);
        _game.Until(() => !GameLogic.s_reconnect);
        // Frames 0 to 400 come in two answers, 0 to 299 and 300 to 400. Reaching 400 shows that
        // the client asked for the second one in spite of the errors in the first.
        Assert.Equal((1.0, 400), (_game.Get("success"), GameLogic.s_logicFrame));
    }

    [Fact]
    public void A_replay_continues_after_frames_that_throw_exceptions()
    {
        _game.Begin();
        GameRun.Push(100);
        _game.Run("Game.GameMain.s_eventManager:Send(Game.EventMessageType.L2C_BattleFinish, nil) Battle.leave()");
        _game.Run("assert(Battle.replay(nil, { ended = function(r) frames = r.frames end }))");
        _game.Until(() => GameLogic.s_logicFrame > 0);
        // Waits until the replay has run a frame, because the component must be added to a role of
        // the replayed battle and not of the one that was left.
        Break();
        _game.Until(() => _game.Get("frames") != null);
        Assert.Equal(100.0, _game.Get("frames"));
    }

    [Theory, InlineData("s_gameServer:StartSimulate()"), InlineData("s_gameLogic:StartReplay()"), InlineData("s_gameLogic:StartReconnect(false)")]
    public void Starting_a_battle_before_it_has_loaded_logs_one_error(string start)
    {
        // Doesn't wait for loading, so the script below tries to start the battle too early.
        _game.Begin(waits: false);
        using LogLines log = new();
        _game.Run($"Game.GameLogic.s_standAlone = false Game.GameMain.{start}");
        _game.Until(GameMain.s_gameLogic.IsLogicEnable);
        _game.Frames(10);
        Assert.EndsWith("Start it in the finishCallback of GameMain.Init.", Assert.Single(log, line => line.Contains("Start")));
        // No frame may be recorded even after loading: the early start is refused and not made up
        // for later.
        Assert.Equal(0, GameLogic.s_lockstep.replayManager.GetFrameCount());
    }
}
