using System;
using System.Collections.Generic;
using System.Linq;
using com.quorvanel.zorva.protocol.game;
using Game;

namespace Zorva.Relay;

/// <summary>
/// A running battle: sends the players' actions once per logic frame, stores them for players who reconnect, and detects desyncs.
/// </summary>
internal sealed class Fight(List<Player> players, int rate, Uploads uploads)
{
    /// <summary>Maximum number of seconds for which ready players wait for players who are still loading.</summary>
    private const double ReadyTimeout = 30;

    /// <summary>
    /// Maximum number of logic frames in which the same movement is applied. Clients send one movement per logic frame, but because of
    /// jitter, two sometimes arrive in one frame and none in the next. The newer one is then applied in both frames. Otherwise, the role
    /// would stop briefly. With a higher limit, the role would keep running after the key is released.
    /// </summary>
    private const int MaxMoveFrames = 2;

    /// <summary>
    /// Maximum number of seconds by which logic frames can be late and still be made up for. If this computer has been asleep or frozen for
    /// longer, the battle continues where it stopped.
    /// </summary>
    private const double MaxDelay = 1;

    private const int MaxActions = 16;

    /// <summary>Maximum number of parameters of an action.</summary>
    private const int MaxParams = 8;

    // Limits for a batch of missed logic frames, which must fit into one KCP message.
    private const int MaxBatchFrames = 300;
    private const int MaxBatchBytes = 48_000;

    /// <summary>
    /// Maximum rate, in bytes per second, at which a reconnected player gets missed logic frames. This leaves bandwidth for the other
    /// players.
    /// </summary>
    private const double CatchUpRate = 400_000;

    private const int HashFrames = 100;

    private readonly List<(FightLockStep Frame, int Bytes)> _frames = [];
    private double _firstReady = double.MaxValue, _start = double.MaxValue;

    /// <summary>The players in this battle, ordered by role id.</summary>
    public List<Player> Players => players;

    public StateHashes Hashes { get; } = new();

    public int FrameCount => _frames.Count;

    public bool HasStarted => _start < double.MaxValue;

    public double NextFrameTime => HasStarted && _frames.Count <= GameLogic.LastFrame ? _start + _frames.Count / (double)rate : double.MaxValue;

    /// <summary>Handles a message from a player's battle connection.</summary>
    public void Handle(Peer peer, Packet packet)
    {
        Player player = peer.Player!;
        switch ((LockstepSubCommand)packet.SubID)
        {
            case LockstepSubCommand.LOCKSTEP_SUB_INITED_FIGHT_REQUEST:
                SetReady(player);
                // A client that is ready before the battle starts gets all logic frames live. Otherwise, it must request the missed ones.
                player.IsLive |= !HasStarted;
                peer.Send(Peer.Pack(LockstepSubCommand.LOCKSTEP_SUB_INITED_FIGHT_REQUEST, new LockstepInitedFightResponse { start = HasStarted }, packet.SeqID));
                break;
            case LockstepSubCommand.LOCKSTEP_SUB_LOCK_STEP_ACTION_NOTIFY:
                if (Read<LockstepLockStepActionNotify>(packet) is { } notify) AddActions(player, notify);
                break;
            case LockstepSubCommand.LOCKSTEP_SUB_GET_LOCK_STEP_NOTIFY:
                if (Read<LockstepGetLockStepNotify>(packet) is not { nextStep: >= 0 } request) break;
                // A client that lost its connection while loading sends this request first, instead of INITED_FIGHT_REQUEST. So it is ready
                // now.
                SetReady(player);
                (player.IsLive, peer.NextMissedFrame) = (false, request.nextStep);
                break;
        }
    }

    /// <summary>
    /// Starts the battle when all connected players are ready, or after <see cref="ReadyTimeout"/>. Sends the logic frames that are due, and
    /// sends missed ones to reconnected players.
    /// </summary>
    public void Update()
    {
        if (!HasStarted && AreAllReady())
        {
            _start = Link.Now;
            SendToAll(Peer.Pack(LockstepSubCommand.LOCKSTEP_SUB_START_FIGHT_PUSH, new LockstepStartFightPush()));
            Console.WriteLine("the battle starts");
        }
        double delay = Link.Now - NextFrameTime;
        if (delay > MaxDelay) _start += delay;
        while (Link.Now >= NextFrameTime)
        {
            // Pause while no client responds, for example because the only player's debugger has stopped it.
            if (players.TrueForAll(static player => player.HasLeft || player.IsSilent)) _start += 1.0 / rate;
            else SendFrame();
        }
        foreach (Player player in players)
        {
            if (player.Fight is { IsClosed: false, NextMissedFrame: { } next, IsSending: false } peer && Link.Now >= player.NextCatchUp) SendMissedFrames(peer, player, next);
        }
    }

    public static T? Read<T>(Packet packet) where T : ProtocolMessage => Read<T>(packet.ProtoBuf, packet.ProtoLen);

    public static T? Read<T>(byte[]? body, int length) where T : ProtocolMessage =>
        ProtocolUtil.Deserialize<T>(body, length, (int)LockstepSubCommand.LOCKSTEP_SUB_LOCK_STEP_UPDATE_PUSH);

    private void SetReady(Player player)
    {
        player.IsReady = true;
        _firstReady = Math.Min(_firstReady, Link.Now);
    }

    private bool AreAllReady()
    {
        if (Link.Now > _firstReady + ReadyTimeout) return true;
        foreach (Player player in players)
        {
            if (!player.IsReady && player.State == PlayerState.HERE) return false;
        }
        return _firstReady < double.MaxValue;
    }

    private void SendFrame()
    {
        var push = new LockstepLockStepUpdatePush { step = _frames.Count };
        var frame = new FightLockStep { step = _frames.Count };
        // The players are sorted by role id. Clients apply the actions in this order.
        foreach (Player player in players)
        {
            if (player.MoveFrames + player.Actions.Count == 0) continue;
            var acts = new FightPlayerAction { roleIndex = player.Role };
            if (player.MoveFrames > 0)
            {
                acts.actions.Add(player.Move!);
                player.MoveFrames--;
            }
            acts.actions.AddRange(player.Actions);
            player.Actions.Clear();
            push.playerActions.Add(acts);
            frame.playerActions.Add(acts);
        }
        byte[] packet = Peer.Pack(LockstepSubCommand.LOCKSTEP_SUB_LOCK_STEP_UPDATE_PUSH, push);
        _frames.Add((frame, packet.Length));
        SendToAll(packet);
    }

    private void SendToAll(byte[] packet)
    {
        foreach (Player player in players)
        {
            if (player.IsLive) player.Fight?.Send(packet);
        }
    }

    private void AddActions(Player player, LockstepLockStepActionNotify notify)
    {
        foreach (FightAction action in notify.actions)
        {
            if (action.@params.Count > MaxParams || !Enum.IsDefined(action.type)) continue;
            // Copy only the known fields, so that clients can't send each other anything else.
            var known = new FightAction { type = action.type };
            known.@params.AddRange(action.@params);
            if (known.type == ActionType.Move) (player.Move, player.MoveFrames) = (known, Math.Min(player.MoveFrames + 1, MaxMoveFrames));
            else if (player.Actions.Count < MaxActions) player.Actions.Add(known);
        }
        if (notify.step <= 0 || notify.step % HashFrames != 0 || notify.step >= _frames.Count) return;
        if (Hashes.Add(notify.step - 1, player, notify.hash, players.Count(static other => other.State == PlayerState.HERE)) is not { } desynced) return;
        var info = new FightInconsistentInfo();
        info.roleIndexes.AddRange(desynced.Select(static other => other.Role).Order());
        foreach (Player other in players)
        {
            info.replay = other.Replay ??= uploads.Expect();
            other.SendUpdate(Peer.Pack(RoomSubCommand.DESYNC, info));
        }
    }

    /// <summary>
    /// Sends a batch of missed logic frames. If it includes the newest frame, the player has caught up and receives each new frame live.
    /// That way, no frame is missing or sent twice.
    /// </summary>
    private void SendMissedFrames(Peer peer, Player player, int next)
    {
        var batch = new LockstepSendLockStepPush { currentStep = Math.Max(_frames.Count - 1, 1) };
        int bytes = 0;
        for (; next < _frames.Count && batch.datas.Count < MaxBatchFrames && bytes + _frames[next].Bytes <= MaxBatchBytes; next++)
        {
            batch.datas.Add(_frames[next].Frame);
            bytes += _frames[next].Bytes;
        }
        batch.finish = player.IsLive = next >= _frames.Count;
        (peer.NextMissedFrame, player.NextCatchUp) = (null, Link.Now + bytes / CatchUpRate);
        peer.Send(Peer.Pack(LockstepSubCommand.LOCKSTEP_SUB_SEND_LOCK_STEP_PUSH, batch));
    }
}
