#pragma warning disable RS0030 // Its clock only starts frames.

using System;
using System.Collections.Generic;
using com.quorvanel.zorva.protocol.game;
using Zorva.Engine;

namespace Game;

/// <summary>
/// Stands in for the fight server in a battle without one: it starts a logic frame at a time, with what the player did in
/// the frame before.
/// </summary>
public sealed class GameServer
{
    public static readonly float s_fSecondDelay = 1f / GameConst.logicFramesPerSecond;

    private static LockStepAction_CallBack? s_callBackLockStepUpdate;

    private readonly LockstepLockStepUpdatePush emptyData = new();
    private LockstepLockStepUpdatePush? actData;
    private Routine? _loop;

    /// <summary>The next one.</summary>
    public int nCurFrame;
    public bool isStop;

    public static void SetCallBack_LockStepUpdate(LockStepAction_CallBack? callBack) => s_callBackLockStepUpdate = callBack;

    public void Init()
    {
        Destroy();
        isStop = false;
    }

    /// <summary>Begins with the first frame, which has run when this returns.</summary>
    public void StartSimulate()
    {
        if (!GameMain.s_gameLogic.IsBuilt("GameServer.StartSimulate")) return;
        GameMain.s_gameLogic.EnableLogic(true);
        GameMain.s_gameLogic.EnableRender(true);
        _loop?.Stop();
        _loop = GameMain.s_gameMain!.Run(Push());
    }

    /// <summary>Takes what the player does, for the next frame.</summary>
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
        // Until the next frame is due. What a picture came late by counts, or battles would run slower than their clock says.
        float left = 0;
        while (!isStop)
        {
            // The picture that is nearest, so that frames keep their pace where pictures don't come quite evenly.
            if (left < Time.Delta / 2)
            {
                // A server wouldn't stop either because a frame fails here.
                this.Try(static server => server.PushFrame());
                // A halt isn't made up for.
                left = Math.Max(left + s_fSecondDelay, 0);
            }
            yield return null;
            left -= Time.Delta;
        }
    }

    /// <summary>Runs the next frame at once.</summary>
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
