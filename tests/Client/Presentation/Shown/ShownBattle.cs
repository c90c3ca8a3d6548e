using System;
using Game;

namespace Zorva.Tests;

/// <summary>
/// An online battle between bots, as the player of the first role sees it. The test decides when the logic frames arrive from the server.
/// </summary>
internal sealed class ShownBattle
{
    private const int RenderedPerLogicFrame = 4;

    private readonly GameRun _game;
    private readonly MissedFrames _server;

    /// <param name="missed">The number of logic frames that the player has missed, or 0 if the player was there from the start.</param>
    public ShownBattle(GameRun game, int match, int seed, string lineUp, int missed = 0)
    {
        _game = game;
        game.Run($$"""
            is_built, is_over = false, false
            require('Play').fight {
              match = {{match}}, seed = {{seed}}, lineUp = '{{lineUp}}', kind = 'tcp', isBack = {{(missed > 0 ? "true" : "false")}},
              run = function() is_built = true end, ended = function() is_over = true end,
            }
            """);
        game.Until(() => game.Get("is_built") is true);
        BotPlayer.TakeOver(GameLogic.s_roles.player!);
        _server = MissedFrames.Open(missed - 1, static _ => []);
        if (missed == 0) return;
        CatchUp();
        // FightLine.lua does the same.
        GameMain.s_eventManager.Send(EventMessageType.L2C_BattlePanelInit, null);
    }

    public bool IsOver => _game.Get("is_over") is true;

    /// <summary>Called after each rendered frame.</summary>
    public Action Rendered { get; set; } = static () => { };

    /// <summary>Runs a logic frame, and all rendered frames until the next one.</summary>
    public void Step()
    {
        _server.GoOn();
        Render(1);
    }

    /// <summary>Runs rendered frames for the duration of a number of logic frames.</summary>
    public void Render(int logicFrames)
    {
        for (int i = 0; i < logicFrames * RenderedPerLogicFrame; i++)
        {
            _game.Loop.Step(1f / GameConst.logicFramesPerSecond / RenderedPerLogicFrame);
            Rendered();
        }
    }

    /// <summary>Delays a number of logic frames, which then arrive all at once.</summary>
    public void Pause(int logicFrames)
    {
        Render(logicFrames);
        for (int i = 0; i < logicFrames; i++) _server.GoOn();
    }

    /// <summary>Loses the connection for a number of logic frames, then reconnects.</summary>
    public void Reconnect(int logicFrames)
    {
        Render(logicFrames);
        _server.Miss(logicFrames);
        CatchUp();
    }

    private void CatchUp()
    {
        GameLogic.s_reconnect = true;
        GameMain.s_gameLogic.StartReconnect(false);
        _game.Until(static () => !GameLogic.s_reconnect);
    }

    public void Leave() => _game.Run("require('Play').leave()");
}
