using System;
using System.Collections.Generic;
using System.Linq;
using com.quorvanel.zorva.protocol.game;
using Game;

namespace Zorva.Relay;

/// <summary>A battle: sends its frames, keeps them for those who come back, and compares what comes of them.</summary>
internal sealed class Fight(List<Player> players, int rate, Uploads uploads)
{
    private const int Main = (int)LockstepCommand.LOCKSTEP_MAIN;

    /// <summary>How long it waits for the others after the first is ready.</summary>
    private const double LongestWait = 30;

    /// <summary>
    /// A client sends one movement per logic frame, and its role stands still in a frame without one. With jitter, one frame gets
    /// none and a later one gets two. The extra one is saved for the next frame without any. Saving more would keep the role
    /// running for several frames after the key's release.
    /// </summary>
    private const int MostMoveFrames = 2;

    private const int MostActions = 16;

    /// <summary>No action has more.</summary>
    private const int MostNumbers = 8;

    // A batch must fit into one KCP message.
    private const int MostFrames = 300;
    private const int MostBytes = 48_000;

    /// <summary>Of missed frames a player gets so many bytes a second, or he could take the relay's whole line.</summary>
    private const double MissedBytes = 400_000;

    private const int HashFrames = 100;

    private readonly List<(FightLockStep Frame, int Bytes)> _frames = [];
    private double _firstReady = double.MaxValue, _start = double.MaxValue;

    /// <summary>In the order of their roles.</summary>
    public List<Player> Players => players;

    public HashBook Hashes { get; } = new();

    public int FrameCount => _frames.Count;

    public bool HasBegun => _start < double.MaxValue;

    public double NextFrame => HasBegun && _frames.Count <= GameLogic.LastFrame ? _start + _frames.Count / (double)rate : double.MaxValue;

    /// <summary>Handles a message of a player's fight connection.</summary>
    public void Handle(Peer peer, Packet packet)
    {
        Player player = peer.Player!;
        switch ((LockstepSubCommand)packet.SubID)
        {
            case LockstepSubCommand.LOCKSTEP_SUB_INITED_FIGHT_REQUEST:
                GetReady(player);
                // Whoever is late asks for what he missed, and gets live frames behind it. Who waits says it again and again.
                player.IsLive |= !HasBegun;
                peer.Send(Peer.Pack(Main, packet.SubID, new LockstepInitedFightResponse { start = HasBegun }, packet.SeqID));
                break;
            case LockstepSubCommand.LOCKSTEP_SUB_LOCK_STEP_ACTION_NOTIFY:
                if (Read<LockstepLockStepActionNotify>(packet) is { } notify) Take(player, notify);
                break;
            case LockstepSubCommand.LOCKSTEP_SUB_GET_LOCK_STEP_NOTIFY:
                if (Read<LockstepGetLockStepNotify>(packet) is not { nextStep: >= 0 } wish) break;
                // Whoever lost his line while he built the battle asks only for this.
                GetReady(player);
                (player.IsLive, peer.Missing) = (false, wish.nextStep);
                break;
        }
    }

    /// <summary>Sends the frames that are due, and those that were missed.</summary>
    public void Turn()
    {
        if (!HasBegun && IsEverybodyReady())
        {
            _start = Line.Now;
            SendToAll(Peer.Pack(Main, (int)LockstepSubCommand.LOCKSTEP_SUB_START_FIGHT_PUSH, new LockstepStartFightPush()));
            Console.WriteLine("the battle begins");
        }
        while (Line.Now >= NextFrame) SendFrame();
        foreach (Player player in players)
        {
            if (player.Fight is { IsClosed: false, Missing: { } next, IsSending: false } peer && Line.Now >= player.NextMissed) SendMissed(peer, player, next);
        }
    }

    public static T? Read<T>(Packet packet) where T : ProtocolMessage => Read<T>(packet.ProtoBuf, packet.ProtoLen);

    public static T? Read<T>(byte[]? body, int length) where T : ProtocolMessage =>
        ProtocolUtil.Deserialize<T>(body, length, (int)LockstepSubCommand.LOCKSTEP_SUB_LOCK_STEP_UPDATE_PUSH);

    private void GetReady(Player player)
    {
        player.IsReady = true;
        _firstReady = Math.Min(_firstReady, Line.Now);
    }

    private bool IsEverybodyReady()
    {
        if (Line.Now > _firstReady + LongestWait) return true;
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
        // In the order of the players: clients carry actions out in the order of their roles, and replays in this one.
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
        byte[] packet = Peer.Pack(Main, (int)LockstepSubCommand.LOCKSTEP_SUB_LOCK_STEP_UPDATE_PUSH, push);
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

    private void Take(Player player, LockstepLockStepActionNotify notify)
    {
        foreach (FightAction action in notify.actions)
        {
            if (action.@params.Count > MostNumbers || !Enum.IsDefined(action.type)) continue;
            // Nothing goes on to the others but what is known, whatever else came with it.
            var known = new FightAction { type = action.type };
            known.@params.AddRange(action.@params);
            if (known.type == ActionType.Move) (player.Move, player.MoveFrames) = (known, Math.Min(player.MoveFrames + 1, MostMoveFrames));
            else if (player.Actions.Count < MostActions) player.Actions.Add(known);
        }
        if (notify.step <= 0 || notify.step % HashFrames != 0 || notify.step >= _frames.Count) return;
        if (Hashes.Note(notify.step - 1, player, notify.hash, players.Count(static other => other.State == PlayerState.HERE)) is not { } parted) return;
        var differ = new FightInconsistentInfo();
        differ.roleIndexes.AddRange(parted.Select(static other => other.Role).Order());
        foreach (Player other in players)
        {
            differ.replay = other.Replay ??= uploads.Expect();
            other.Tell(Peer.Pack(Room.Main, Room.Differ, differ));
        }
    }

    /// <summary>Behind the batch that reaches the newest frame come the live ones, without a gap and without one twice.</summary>
    private void SendMissed(Peer peer, Player player, int next)
    {
        var batch = new LockstepSendLockStepPush { currentStep = Math.Max(_frames.Count - 1, 1) };
        int bytes = 0;
        for (; next < _frames.Count && batch.datas.Count < MostFrames && bytes + _frames[next].Bytes <= MostBytes; next++)
        {
            batch.datas.Add(_frames[next].Frame);
            bytes += _frames[next].Bytes;
        }
        batch.finish = player.IsLive = next >= _frames.Count;
        (peer.Missing, player.NextMissed) = (null, Line.Now + bytes / MissedBytes);
        peer.Send(Peer.Pack(Main, (int)LockstepSubCommand.LOCKSTEP_SUB_SEND_LOCK_STEP_PUSH, batch));
    }
}
