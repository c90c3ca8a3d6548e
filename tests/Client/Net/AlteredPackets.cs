using System;
using com.quorvanel.zorva.protocol.game;
using Game;

namespace Zorva.Tests;

/// <summary>
/// Packets of a battle with bytes changed, ends cut off and lengths made up. Half of them have a right checksum and so
/// get past it. The length and the flag in front are always right, so that a stream goes on behind them.
/// </summary>
internal sealed class AlteredPackets(int seed)
{
    private static readonly byte[] s_subIDs = [150, 151, 152, 3, 4, 1, 2];

    private readonly Random _random = new(seed);
    private readonly byte[][] _bodies = [Frame(0), Frame(6), Batch(), [], ProtocolUtil.Serialize(new LockstepNetConnectRequest { playerId = "Ann", conv = 10001 }, 1)!];

    public byte[] Next()
    {
        byte[] body = [.. _bodies[_random.Next(_bodies.Length)]];
        byte subID = s_subIDs[_random.Next(s_subIDs.Length)];
        if (_random.Next(2) == 0) return NetRun<NetTcpUtil>.Bytes(subID, (uint)_random.Next(5), Alter(body, 0));
        byte[] packet = NetRun<NetTcpUtil>.Bytes(subID, 0, body);
        return Alter(packet, 6, cuts: false);
    }

    /// <summary>What a frame looks like in which each player steers.</summary>
    public static byte[] Frame(int players)
    {
        var push = new LockstepLockStepUpdatePush { step = 1000 };
        Fill(push.playerActions, players);
        return ProtocolUtil.Serialize(push, 1)!;
    }

    private static byte[] Batch()
    {
        var push = new LockstepSendLockStepPush { currentStep = 1000 };
        for (int i = 0; i < 5; i++)
        {
            var frame = new FightLockStep { step = i };
            Fill(frame.playerActions, i);
            push.datas.Add(frame);
        }
        return ProtocolUtil.Serialize(push, 1)!;
    }

    private static void Fill(System.Collections.Generic.List<FightPlayerAction> players, int count)
    {
        for (int i = 1; i <= count; i++)
        {
            var action = new FightAction { type = ActionType.Move };
            action.@params.Add(i * 50);
            players.Add(new FightPlayerAction { roleIndex = i });
            players[^1].actions.Add(action);
        }
    }

    private byte[] Alter(byte[] bytes, int from, bool cuts = true)
    {
        if (cuts && _random.Next(4) == 0) bytes = bytes[..(from + _random.Next(bytes.Length - from + 1))];
        if (bytes.Length == from) return bytes;
        for (int i = _random.Next(6); i >= 0; i--)
        {
            // Half of the new bytes are such as lengths and numbers have that go on and on.
            bytes[_random.Next(from, bytes.Length)] = (byte)(_random.Next(2) == 0 ? _random.Next(256) : _random.Next(240, 256));
        }
        return bytes;
    }
}
