using System;
using System.Collections.Generic;
using System.Globalization;
using System.Net;
using System.Net.Sockets;
using System.Runtime.CompilerServices;
using System.Threading;
using com.quorvanel.zorva.protocol.game;
using Game;

namespace Zorva.Tests;

/// <summary>A TCP connection to a relay. Each player needs two, as in the real game: one for the room and one for the battle.</summary>
internal sealed class RelayClient : IDisposable
{
    /// <summary>The codec isn't thread-safe, and some benchmarks run clients on several threads.</summary>
    public static readonly Lock Codec = new();

    /// <summary>The sub id of each type of message: a <see cref="RoomSubCommand"/> or a <see cref="LockstepSubCommand"/>.</summary>
    private static readonly Dictionary<Type, Enum> s_commands = new()
    {
        [typeof(TeamPlayerInfo)] = RoomSubCommand.JOIN,
        [typeof(RoomInitData)] = RoomSubCommand.CHANGED,
        [typeof(FightInitData)] = RoomSubCommand.FIGHT,
        [typeof(FightInconsistentInfo)] = RoomSubCommand.DESYNC,
        [typeof(LockstepLockStepActionNotify)] = LockstepSubCommand.LOCKSTEP_SUB_LOCK_STEP_ACTION_NOTIFY,
        [typeof(LockstepGetLockStepNotify)] = LockstepSubCommand.LOCKSTEP_SUB_GET_LOCK_STEP_NOTIFY,
        [typeof(LockstepNetConnectRequest)] = LockstepSubCommand.LOCKSTEP_SUB_NET_CONNECT_REQUEST,
        [typeof(LockstepNetConnectResponse)] = LockstepSubCommand.LOCKSTEP_SUB_NET_CONNECT_REQUEST,
        [typeof(LockstepInitedFightRequest)] = LockstepSubCommand.LOCKSTEP_SUB_INITED_FIGHT_REQUEST,
        [typeof(LockstepInitedFightResponse)] = LockstepSubCommand.LOCKSTEP_SUB_INITED_FIGHT_REQUEST,
        [typeof(LockstepLockStepUpdatePush)] = LockstepSubCommand.LOCKSTEP_SUB_LOCK_STEP_UPDATE_PUSH,
        [typeof(LockstepSendLockStepPush)] = LockstepSubCommand.LOCKSTEP_SUB_SEND_LOCK_STEP_PUSH,
        [typeof(LockstepStartFightPush)] = LockstepSubCommand.LOCKSTEP_SUB_START_FIGHT_PUSH,
    };

    private readonly Socket _socket = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp) { NoDelay = true, ReceiveTimeout = Patience.Milliseconds, SendTimeout = 5_000 };

    /// <param name="from">The source address, any loopback address from 127.0.0.1 to 127.255.255.254.</param>
    public RelayClient(int port, string from = "127.0.0.1")
    {
        _socket.Bind(new IPEndPoint(IPAddress.Parse(from), 0));
        _socket.Connect(new IPEndPoint(IPAddress.Loopback, port));
    }

    /// <summary>Joins a relay's room. The player's id is the same as the name.</summary>
    public static RelayClient Join(int port, string name, string from = "127.0.0.1", string password = "")
    {
        var friend = new RelayClient(port, from);
        friend.Enter(name, password: password);
        return friend;
    }

    /// <summary>Sends the join request that clients repeat every few seconds, and returns the response.</summary>
    /// <param name="version">Identifies the client's code and content, see <see cref="BattleVersion"/>.</param>
    public RoomInitData Enter(string name, int version = 0, string password = "", long joinTime = 0)
    {
        Send(new TeamPlayerInfo { playerId = name, playerName = name, roleId = 2, version = version, password = password, joinTime = joinTime });
        return Receive<RoomInitData>(RoomSubCommand.JOIN);
    }

    public void Leave(string name)
    {
        Send(new TeamPlayerInfo { playerId = name, playerName = name, roleId = 2, status = (int)JoinStatus.LEAVES });
        Receive<RoomInitData>(RoomSubCommand.JOIN);
    }

    /// <summary>Opens a player's battle connection. Real clients do this before they load the battle.</summary>
    public static RelayClient Fight(int port, string name, string from = "127.0.0.1")
    {
        var friend = new RelayClient(port, from);
        friend.Send(new LockstepNetConnectRequest { playerId = name, conv = 10001 });
        friend.Receive<LockstepNetConnectResponse>();
        return friend;
    }

    /// <summary>Creates the message with which a client sends its state hash and one movement per heading.</summary>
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

    public void Send(ProtocolMessage message) => Send(Bytes(message));

    public void Send(byte[] bytes) => _socket.Send(bytes);

    /// <param name="command">The message's sub id, if it isn't the usual one for this type.</param>
    public static byte[] Bytes(ProtocolMessage message, Enum? command = null)
    {
        lock (Codec) return Bytes(command ?? s_commands[message.GetType()], ProtocolUtil.Serialize(message, 1)!);
    }

    public static byte[] Bytes(Enum command, byte[] body, uint request = 7)
    {
        Packet packet = PacketPool.GetPacket();
        (packet.SeqID, packet.ProtoBuf) = (request, body);
        (packet.MainID, packet.SubID) = IdsOf(command);
        packet.ConvertPacketToBuf();
        byte[] bytes = packet.FinalBuf![..packet.PckLen];
        PacketPool.RecoveryPacket(packet);
        return bytes;
    }

    /// <summary>Creates a KCP datagram with a single data segment.</summary>
    public static byte[] Datagram(uint session, int number, byte[] message)
    {
        byte[] datagram = [.. new byte[24], .. message];
        BitConverter.TryWriteBytes(datagram, session);
        (datagram[4], datagram[6]) = (81, 128);
        BitConverter.TryWriteBytes(datagram.AsSpan(12), number);
        BitConverter.TryWriteBytes(datagram.AsSpan(20), message.Length);
        return datagram;
    }

    private static (byte MainID, byte SubID) IdsOf(Enum command) =>
        (command is RoomSubCommand ? (byte)RoomCommand.ROOM_MAIN : (byte)LockstepCommand.LOCKSTEP_MAIN, Convert.ToByte(command, CultureInfo.InvariantCulture));

    /// <summary>Waits for the next message of this type and skips all others.</summary>
    /// <inheritdoc cref="Bytes(ProtocolMessage, Enum?)"/>
    public T Receive<T>(Enum? command = null) where T : ProtocolMessage => Receive<T>(static _ => true, command, "any content");

    /// <summary>Waits for the next message of this type that meets the condition, and skips all others.</summary>
    /// <inheritdoc cref="Bytes(ProtocolMessage, Enum?)"/>
    public T Receive<T>(Predicate<T> condition, Enum? command = null, [CallerArgumentExpression(nameof(condition))] string expected = "") where T : ProtocolMessage
    {
        (byte, byte) ids = IdsOf(command ?? s_commands[typeof(T)]);
        T? message = null;
        Patience.Until(() => message != null && condition(message), () =>
        {
            if (!_socket.Poll(100_000, SelectMode.SelectRead)) return;
            byte[] packet = ReceivePacket();
            if ((packet[14], packet[15]) != ids) return;
            lock (Codec) message = ProtocolUtil.Deserialize<T>(packet[16..], packet.Length - 16, 150);
        }, () => $"The relay didn't send a {typeof(T).Name} with {expected}.");
        return message!;
    }

    public byte[] ReceivePacket()
    {
        var header = new byte[4];
        Fill(header, 0);
        var packet = new byte[DataConverter.ReadInt(header, 0, true)];
        header.CopyTo(packet, 0);
        Fill(packet, 4);
        return packet;
    }

    /// <summary>Discards all received data.</summary>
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
