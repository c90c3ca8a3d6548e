using System;
using System.Collections.Generic;
using System.Linq;
using com.quorvanel.zorva.protocol.game;
using Game;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>A fake connection to a fight server whose battle has continued without this client, up to frame <see cref="Current"/>.</summary>
internal sealed class MissedFrames : NetBaseUtil
{
    private const int FramesOfAnswer = 300;

    /// <summary>Live frames that are held back until the client has caught up.</summary>
    private readonly Queue<int> _held = [];

    private Func<int, IEnumerable<FightPlayerAction>> _actions = GameRun.Actions;

    /// <param name="actions">Returns the players' actions in a frame. The default is <see cref="GameRun.Actions"/>.</param>
    public static MissedFrames Open(int current, Func<int, IEnumerable<FightPlayerAction>>? actions = null)
    {
        MissedFrames server = new SceneObject("server").Add<MissedFrames>();
        server._actions = actions ?? server._actions;
        (server.Current, GameMain.s_netFight) = (current, server);
        return server;
    }

    public int Current { get; private set; }
    public bool Holds { get; private set; }
    public List<int> Asked { get; } = [];

    /// <summary>Sends the next live frame, or holds it back while the client is catching up.</summary>
    public void GoOn()
    {
        _held.Enqueue(++Current);
        if (!Holds) Deliver();
    }

    /// <summary>Lets the battle continue without this client.</summary>
    public void Miss(int frames) => Current += frames;

    private void Deliver()
    {
        while (_held.TryDequeue(out int step))
        {
            LockstepLockStepUpdatePush push = new() { step = step };
            push.playerActions.AddRange(_actions(step));
            GameMain.s_gameLogic.LockStepUpdate(push);
        }
    }

    public override bool InsertSendPacket(byte _mainID, byte _subID, byte[]? _protoBuf, Packet_CallBack? callBack)
    {
        if (_subID != (int)ProtocolUtil.SubIDType.LockStep_Sub_GetLockStep_Notify) return true;
        int next = ProtocolUtil.Deserialize<LockstepGetLockStepNotify>(_protoBuf, _protoBuf!.Length, (int)ProtocolUtil.SubIDType.LockStep_Sub_SendLockStep_Push)!.nextStep;
        Asked.Add(next);
        int last = Math.Min(next + FramesOfAnswer, Current + 1) - 1;
        LockstepSendLockStepPush answer = new() { currentStep = Current, finish = last == Current };
        foreach (int step in Enumerable.Range(next, last + 1 - next))
        {
            FightLockStep data = new() { step = step };
            data.playerActions.AddRange(_actions(step));
            answer.datas.Add(data);
        }
        GameMain.s_gameLogic.SendLockStep(answer);
        return true;
    }

    public override void AddPacketHold(int mainID, int subID) => Holds = true;

    public override void ClearPacketHold()
    {
        Holds = false;
        Deliver();
    }

    public override bool Connect(int id, string strName, string strServerIP, int nServerPort, Net_ResponseCallBack? funcResponseCallBack, uint conv) => true;
    public override bool ReConnect(bool bClearPck) => true;
    public override void Close() { }
}
