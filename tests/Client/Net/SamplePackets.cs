using com.quorvanel.zorva.protocol.game;
using Game;

namespace Zorva.Tests;

/// <summary>Battle packets as they are sent over the network.</summary>
internal static class SamplePackets
{
    public static byte[] Bytes(byte subID, uint seqID, params byte[] body)
    {
        Packet packet = PacketPool.GetPacket();
        (packet.SeqID, packet.MainID, packet.SubID, packet.ProtoBuf) = (seqID, 3, subID, body);
        packet.ConvertPacketToBuf();
        byte[] bytes = packet.FinalBuf![..packet.PckLen];
        PacketPool.RecoveryPacket(packet);
        return bytes;
    }

    /// <summary>Returns the body of a logic frame in which the given number of players move.</summary>
    public static byte[] Frame(int step, int players)
    {
        var push = new LockstepLockStepUpdatePush { step = step };
        for (int i = 1; i <= players; i++)
        {
            var action = new FightAction { type = ActionType.Move };
            action.@params.Add(i * 50);
            push.playerActions.Add(new FightPlayerAction { roleIndex = i });
            push.playerActions[^1].actions.Add(action);
        }
        return ProtocolUtil.Serialize(push, 1)!;
    }

    /// <summary>Returns the body of a batch of missed logic frames.</summary>
    public static byte[] Batch(int frames)
    {
        var push = new LockstepSendLockStepPush { currentStep = 1000 };
        for (int i = 0; i < frames; i++)
        {
            byte[] frame = Frame(i, i % 6);
            // Single logic frames and those in a batch have different classes, but the same fields.
            push.datas.Add(ProtocolUtil.Deserialize<FightLockStep>(frame, frame.Length, 150)!);
        }
        return ProtocolUtil.Serialize(push, 1)!;
    }
}
