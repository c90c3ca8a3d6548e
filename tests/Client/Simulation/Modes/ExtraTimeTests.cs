using System;
using System.Collections.Generic;
using Game;
using Xunit;

namespace Zorva.Tests;

/// <summary>Battles in which a script grants extra time.</summary>
public sealed class ExtraTimeTests : IDisposable
{
    // Extends the battle in its last logic frame.
    private const string Early = """
        require('Signals').on('SimulateFinish', function()
          local mode = Game.GameLogic.s_match.mode
          if mode:GetTimeSecondLeft(Game.GameLogic.s_logicFrame + 1) == 0 then mode.isMatchExtra = true end
        end)
        """;

    // Extends the battle when the time is up, instead of ending it, as a changed Battle.lua could do. The logic frame in which this happens
    // isn't simulated.
    private const string Late = """
        local Signals = require 'Signals'
        local send = Signals.send
        function Signals.send(name, ...)
          local mode = Game.GameLogic.s_match.mode
          if name ~= 'QuitFight' or mode.isMatchExtra then return send(name, ...) end
          mode.isMatchExtra = true
        end
        """;

    private readonly GameRun _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>Starts a short battle. The returned dictionary receives the state hashes that the client sends.</summary>
    private Dictionary<int, int> Begin()
    {
        _game.Run("local match = Game.GameMain.s_gameConfig.matchMetas:Get(1) match.total_frame, match.extra_frame = 208, 300");
        _game.Begin();
        Dictionary<int, int> sent = [];
        GameLogic.s_lockstep.simulation.send = notify =>
        {
            if (notify.hash != 0) sent.Add(notify.step, notify.hash);
        };
        return sent;
    }

    private string Results()
    {
        _game.Until(() => _game.Get("results") != null);
        return $"{_game.Get("results.frames")} frames, hash {_game.Get("results.hash")}";
    }

    /// <param name="isOld">Whether the frame that isn't simulated is missing from the recording, as in earlier versions.</param>
    [Theory, InlineData(Early, false), InlineData(Late, false), InlineData(Late, true)]
    public void A_replay_of_a_battle_with_extra_time_takes_the_same_course(string script, bool isOld)
    {
        _game.Run(script);
        Begin();
        GameRun.Push(500);
        if (isOld) GameLogic.s_lockstep.replayManager.listFrames.RemoveAt(194);
        string there = Results();
        Assert.StartsWith("494 frames", there);
        using LogLines log = new();
        _game.Run("results = nil assert(Battle.replay(nil, { speed = 30, ended = function(r) results = r end }))");
        Assert.Equal(there, Results());
        Assert.DoesNotContain(log, line => line.Contains("CheckSum"));
    }

    [Theory, InlineData(Early), InlineData(Late)]
    public void Clients_are_still_checked_for_desyncs_in_extra_time_even_after_they_reconnect(string script)
    {
        _game.Run(script);
        Dictionary<int, int> sent = Begin();
        GameLogic.s_standAlone = false;
        GameRun.Push(600);
        string there = Results();
        Assert.Equal([100, 200, 300, 400, 500], sent.Keys);
        _game.Run("Battle.leave()");

        Dictionary<int, int> sentAgain = Begin();
        GameLogic.s_standAlone = false;
        MissedFrames server = MissedFrames.Open(350);
        GameLogic.s_reconnect = true;
        GameMain.s_gameLogic.StartReconnect(false);
        _game.Until(() => !GameLogic.s_reconnect);
        _game.Frames(1);
        for (int i = 0; i < 250; i++) server.GoOn();
        Assert.Equal(there, Results());
        Assert.Equal(sent, sentAgain);
    }
}
