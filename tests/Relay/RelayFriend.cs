using System;
using System.Net;
using System.Net.Sockets;
using System.Threading;
using com.quorvanel.zorva.protocol.game;
using Game;

namespace Zorva.Tests;

/// <summary>A player's connection to a relay, as bare as can be. Each has its own for the room and for the battle.</summary>
internal sealed class RelayFriend : IDisposable
{
    /// <summary>Messages are read and written by one thread at a time, and a measurement has friends on several.</summary>
    public static readonly Lock Codec = new();

    private readonly Socket _socket = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp) { NoDelay = true, ReceiveTimeout = Patience.Milliseconds, SendTimeout = 5_000 };

    /// <param name="from">One of this machine's own addresses, 127.0.0.1 to 127.255.255.254.</param>
    public RelayFriend(int port, string from = "127.0.0.1")
    {
        _socket.Bind(new IPEndPoint(IPAddress.Parse(from), 0));
        _socket.Connect(new IPEndPoint(IPAddress.Loopback, port));
    }

    /// <summary>In the room of a relay; his id is his name.</summary>
    public static RelayFriend Join(int port, string name, string from = "127.0.0.1", string password = "")
    {
        var friend = new RelayFriend(port, from);
        friend.Enter(name, password: password);
        return friend;
    }

    /// <summary>Says that he is there, and what his game would make of a battle.</summary>
    public RoomInitData Enter(string name, int version = 0, string password = "", long joinTime = 0)
    {
        Say(1, 1, new TeamPlayerInfo { playerId = name, playerName = name, roleId = 2, version = version, password = password, joinTime = joinTime });
        return Hear<RoomInitData>(1, 1);
    }

    public void Leave(string name)
    {
        Say(1, 1, new TeamPlayerInfo { playerId = name, playerName = name, roleId = 2, status = 1 });
        Hear<RoomInitData>(1, 1);
    }

    /// <summary>In the battle, before he has built it.</summary>
    public static RelayFriend Fight(int port, string name, string from = "127.0.0.1")
    {
        var friend = new RelayFriend(port, from);
        friend.Say(3, 3, new LockstepNetConnectRequest { playerId = name, conv = 10001 });
        friend.Hear<LockstepNetConnectResponse>(3, 3);
        return friend;
    }

    /// <summary>What a client says after a frame: where its player runs, and the state it has reached.</summary>
    public static LockstepLockStepActionNotify Moves(int step, int hash, params int[] headings)
    {
        var notify = new LockstepLockStepActionNotify { step = step, hash = hash };
        foreach (int heading in headings)
        {
            notify.actions.Add(new FightAction { type = ActionType.Move });
            notify.actions[^1].@params.Add(heading);
        }
        return notify;
    }

    public void Say(byte mainID, byte subID, ProtocolMessage message) => Send(Bytes(mainID, subID, message));

    public void Send(byte[] bytes) => _socket.Send(bytes);

    public static byte[] Bytes(byte mainID, byte subID, ProtocolMessage message)
    {
        lock (Codec) return Bytes(mainID, subID, ProtocolUtil.Serialize(message, 1)!);
    }

    public static byte[] Bytes(byte mainID, byte subID, byte[] body, uint request = 7)
    {
        Packet packet = PacketPool.GetPacket();
        (packet.SeqID, packet.MainID, packet.SubID, packet.ProtoBuf) = (request, mainID, subID, body);
        packet.ConvertPacketToBuf();
        byte[] bytes = packet.FinalBuf![..packet.PckLen];
        PacketPool.RecoveryPacket(packet);
        return bytes;
    }

    /// <summary>The datagram in which KCP sends a short message.</summary>
    public static byte[] Datagram(uint conversation, int number, byte[] message)
    {
        byte[] datagram = [.. new byte[24], .. message];
        BitConverter.TryWriteBytes(datagram, conversation);
        (datagram[4], datagram[6]) = (81, 128);
        BitConverter.TryWriteBytes(datagram.AsSpan(12), number);
        BitConverter.TryWriteBytes(datagram.AsSpan(20), message.Length);
        return datagram;
    }

    /// <summary>The next message of this kind. Others before it are skipped.</summary>
    public T Hear<T>(byte mainID, byte subID) where T : ProtocolMessage
    {
        while (true)
        {
            byte[] packet = HearBytes();
            if (packet[14] != mainID || packet[15] != subID) continue;
            lock (Codec) return ProtocolUtil.Deserialize<T>(packet[16..], packet.Length - 16, 150)!;
        }
    }

    public byte[] HearBytes()
    {
        var header = new byte[4];
        Fill(header, 0);
        var packet = new byte[DataConverter.ReadInt(header, 0, true)];
        header.CopyTo(packet, 0);
        Fill(packet, 4);
        return packet;
    }

    /// <summary>Throws away what has come.</summary>
    public void Drain(byte[] buf)
    {
        while (_socket.Available > 0) _socket.Receive(buf);
    }

    public void Dispose() => _socket.Dispose();

    private void Fill(byte[] buf, int from)
    {
        while (from < buf.Length)
        {
            int count = _socket.Receive(buf, from, buf.Length - from, SocketFlags.None);
            if (count == 0) throw new InvalidOperationException("The relay has closed the connection.");
            from += count;
        }
    }
}
