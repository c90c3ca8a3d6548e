/*
 * Stands in for the network connection of the game, so that tests can let a client fall behind and
 * catch up. Open registers it as the current connection. GoOn then produces live frames, which
 * wait in a queue while packets are held. A request for missed frames arrives in InsertSendPacket
 * and is answered at once, in portions, from the same GameRun.Actions that live frames use.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using com.quorvanel.zorva.protocol.game;
using Game;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Pretends to be the way to a fight server that has gone on alone as far as <see cref="Current"/>.</summary>
internal sealed class MissedFrames : NetBaseUtil
{
    private const int FramesOfAnswer = 300;

    /// <summary>Live frames that came while they were held back.</summary>
    private readonly Queue<int> _held = [];

    public static MissedFrames Open(int current)
    {
        MissedFrames server = new SceneObject("server").Add<MissedFrames>();
        (server.Current, GameMain.s_netFight) = (current, server);
        return server;
    }

    public int Current { get; private set; }
    public bool Holds { get; private set; }
    public List<int> Asked { get; } = [];

    /// <summary>The next frame takes place.</summary>
    public void GoOn()
    {
        // The frame is queued even if nothing is held, so that live frames reach the game in
        // order.
        _held.Enqueue(++Current);
        if (!Holds) Deliver();
    }

    private void Deliver()
    {
        while (_held.TryDequeue(out int step))
        {
            LockstepLockStepUpdatePush push = new() { step = step };
            push.playerActions.AddRange(GameRun.Actions(step));
            GameMain.s_gameLogic.LockStepUpdate(push);
        }
    }

    public override bool InsertSendPacket(byte _mainID, byte _subID, byte[]? _protoBuf, Packet_CallBack? callBack)
    {
        if (_subID != (int)ProtocolUtil.SubIDType.LockStep_Sub_GetLockStep_Notify) return true;
        int next = ProtocolUtil.Deserialize<LockstepGetLockStepNotify>(_protoBuf, _protoBuf!.Length, (int)ProtocolUtil.SubIDType.LockStep_Sub_SendLockStep_Push)!.nextStep;
        Asked.Add(next);
        // With Current at 650, a request from 1 gets frames 1 to 300 and finish is false. A
        // request from 601 gets 601 to 650 and finish is true. A request from 651 gets an empty
        // answer that is also finished.
        int last = Math.Min(next + FramesOfAnswer, Current + 1) - 1;
        LockstepSendLockStepPush answer = new() { currentStep = Current, finish = last == Current };
        foreach (int step in Enumerable.Range(next, last + 1 - next))
        {
            FightLockStep data = new() { step = step };
            data.playerActions.AddRange(GameRun.Actions(step));
            answer.datas.Add(data);
        }
        GameMain.s_gameLogic.SendLockStep(answer);
        return true;
    }

    public override void AddPacketHold(int mainID, int subID) => Holds = true;

    public override void ClearPacketHold()
    {
        Holds = false;
        // Frames that were held back arrive here, before the call returns.
        Deliver();
    }

    public override bool Connect(int id, string strName, string strServerIP, int nServerPort, Net_ResponseCallBack? funcResponseCallBack, uint conv) => true;
    public override bool ReConnect(bool bClearPck) => true;
    public override void Close() { }
}
