#pragma warning disable RS0030 // Floats are only used for timeouts and the progress display, not in the simulation.

using System;
using System.Collections.Generic;
using com.quorvanel.zorva.protocol.game;
using QVEngine.LuaType;
using Zorva.Engine;

namespace Game;

// Catches up with a battle that has continued without this client.
public sealed partial class GameLogic
{
    /// <summary>Maximum number of rendered frames to wait for a batch of missed logic frames.</summary>
    private const int MaxWaits = 3000;

    private readonly LockstepGetLockStepNotify getLockStepNotify = new();

    /// <summary>The received batch of missed frames, or null while the client waits for one.</summary>
    private LockstepSendLockStepPush? getLockStepData;

    private Routine? _catchUp;
    private bool _holdsFrames;

    /// <summary>Receives a batch of missed frames. Ignores it if the client isn't catching up.</summary>
    public void SendLockStep(LockstepSendLockStepPush push)
    {
        if (s_reconnect) getLockStepData = push;
    }

    /// <summary>
    /// Returns the number of the next logic frame. s_logicFrame alone isn't enough: it is 0 both before and after frame 0.
    /// </summary>
    public int getNextLogicFrame() => _hasRun ? s_logicFrame + 1 : 0;

    /// <summary>
    /// Requests the missed logic frames and simulates them as fast as possible. New frames from the server are held back until the
    /// client has caught up.
    /// </summary>
    /// <param name="bRender">Whether to render the battle while the client catches up.</param>
    public void StartReconnect(bool bRender)
    {
        if (s_standAlone || !IsBuilt("GameLogic.StartReconnect")) return;
        GameDataCollect.offline++;
        s_lockstep.simulation.ClearSendAndReceiveActions();
        getLockStepData = null;
        isLogicEnable = true;
        isRenderEnable = bRender;
        _holdsFrames = true;
        GameMain.AddNetFight_PacketHold((int)LockstepCommand.LOCKSTEP_MAIN, (int)LockstepSubCommand.LOCKSTEP_SUB_LOCK_STEP_UPDATE_PUSH);
        _catchUp?.Stop();
        _catchUp = GameMain.s_gameMain!.Run(CatchUp(Battle.Current));
    }

    /// <summary>Stops holding back the logic frames that arrive from the server.</summary>
    private void ReleaseFrames()
    {
        if (!_holdsFrames) return;
        _holdsFrames = false;
        GameMain.ClearNetFight_PacketHold();
    }

    private IEnumerator<Wait?> CatchUp(Battle battle)
    {
        StringFloatDictionary bodyProcess = new();
        StringIntDictionary bodyFinish = new();
        while (s_reconnect && !battle.IsLeft)
        {
            if (getLockStepData == null)
            {
                getLockStepNotify.nextStep = getNextLogicFrame();
                ProtocolUtil.SendGetLockStep(getLockStepNotify);
            }
            for (int waits = 0; getLockStepData == null && waits < MaxWaits && s_reconnect && !battle.IsLeft; waits++) yield return Wait.EndOfFrame;
            if (!s_reconnect || battle.IsLeft) break;

            LockstepSendLockStepPush? batch = getLockStepData;
            if (batch != null) RunMissed(battle, batch, bodyProcess);
            if (battle.IsLeft) break;
            getLockStepData = null;
            if (batch is { finish: false }) continue;
            FinishReconnect(battle, batch != null, bodyProcess, bodyFinish);
            yield return Wait.EndOfFrame;
        }
        ReleaseFrames();
    }

    private void RunMissed(Battle battle, LockstepSendLockStepPush batch, StringFloatDictionary bodyProcess)
    {
        for (int i = 0; i < batch.datas.Count && s_reconnect && !battle.IsLeft; i++)
        {
            FightLockStep data = batch.datas[i];
            lockStepUpdate(data.step, data.playerActions, false);
            if (i == batch.datas.Count / 2) ReportProgress(bodyProcess, (float)data.step / Math.Max(batch.currentStep, 1) + 1);
        }
    }

    private static void ReportProgress(StringFloatDictionary bodyProcess, float process)
    {
        bodyProcess.SetValue("process", process);
        GameUtil.SendNotification_StrFloat(GameNotification.C2L_ReconnectProcessing, bodyProcess, false);
    }

    private void FinishReconnect(Battle battle, bool success, StringFloatDictionary bodyProcess, StringIntDictionary bodyFinish)
    {
        ReportProgress(bodyProcess, 2);
        bodyFinish.SetValue("success", success ? 1 : 0);
        GameUtil.SendNotification_StrInt(GameNotification.C2L_ReconnectFinish, bodyFinish, false);
        // A script may have reacted to this notification by leaving the battle. The code below could then change the next battle's state.
        if (battle.IsLeft) return;
        if (!s_relogin && s_reconnect)
        {
            AfterReconnect();
            // Reset the flag, so that the next reconnect notifies the roles again.
            s_reconnectted = false;
        }
        s_reconnect = false;
        isRenderEnable = isLogicEnable;
    }
}
