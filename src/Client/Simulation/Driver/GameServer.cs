#pragma warning disable RS0030 // Floats and the clock only decide when a logic frame starts.

using System;
using System.Collections.Generic;
using com.quorvanel.zorva.protocol.game;
using Zorva.Engine;

namespace Game;

/// <summary>
/// Replaces the fight server in an offline battle. Starts the logic frames at a steady rate, each with the player's actions since the
/// previous frame.
/// </summary>
public sealed class GameServer
{
    public static readonly float s_fSecondDelay = 1f / GameConst.logicFramesPerSecond;

    private static LockStepAction_CallBack? s_callBackLockStepUpdate;

    private readonly LockstepLockStepUpdatePush emptyData = new();
    private LockstepLockStepUpdatePush? actData;
    private Routine? _loop;

    /// <summary>Despite its name, this is the number of the next logic frame.</summary>
    public int nCurFrame;
    public bool isStop;

    public static void SetCallBack_LockStepUpdate(LockStepAction_CallBack? callBack) => s_callBackLockStepUpdate = callBack;

    /// <summary>Whether the offline battle has started. Scripts only start it after the countdown.</summary>
    public bool IsRunning => _loop != null;

    public void Init()
    {
        Destroy();
        isStop = false;
    }

    /// <summary>Starts the battle, and runs its first logic frame immediately.</summary>
    public void StartSimulate()
    {
        if (!GameMain.s_gameLogic.IsBuilt("GameServer.StartSimulate")) return;
        GameMain.s_gameLogic.EnableLogic(true);
        GameMain.s_gameLogic.EnableRender(true);
        _loop?.Stop();
        _loop = GameMain.s_gameMain!.Run(Push());
    }

    /// <summary>Sets the player's actions for the next frame.</summary>
    public void PushActions(LockstepLockStepActionNotify notify)
    {
        var player = new FightPlayerAction { roleIndex = GameLogic.s_roles.playerId };
        foreach (FightAction action in notify.actions)
        {
            var copy = new FightAction { type = action.type };
            copy.@params.AddRange(action.@params);
            player.actions.Add(copy);
        }
        actData = new();
        actData.playerActions.Add(player);
    }

    private IEnumerator<Wait?> Push()
    {
        // Seconds until the next logic frame is due. If a frame runs late, the next wait is shorter, so that a low frame rate doesn't slow
        // down the battle.
        float left = 0;
        while (!isStop)
        {
            // Start the logic frame in the rendered frame that is nearest to its due time. This keeps logic frames evenly spaced even if
            // the length of rendered frames varies slightly.
            if (left < Time.Delta / 2)
            {
                // If a frame throws, continue with the next one. A real server wouldn't stop sending frames either.
                this.Try(static server => server.PushFrame());
                // After a long stall, continue at the normal rate instead of running several logic frames at once.
                left = Math.Max(left + s_fSecondDelay, 0);
            }
            yield return null;
            left -= Time.Delta;
        }
    }

    /// <summary>Runs the next logic frame immediately.</summary>
    public void PushFrame()
    {
        LockstepLockStepUpdatePush push = actData ?? emptyData;
        actData = null;
        push.step = nCurFrame++;
        s_callBackLockStepUpdate?.Invoke(push);
    }

    public void Destroy()
    {
        _loop?.Stop();
        _loop = null;
        actData = null;
        nCurFrame = 0;
        isStop = true;
    }
}
