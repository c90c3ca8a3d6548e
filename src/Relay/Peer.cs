using System;
using System.Collections.Generic;
using System.Text;
using com.quorvanel.zorva.protocol.game;
using Game;

namespace Zorva.Relay;

/// <summary>A client's connection.</summary>
/// <param name="address">The client's IPv4 address.</param>
internal abstract class Peer(Link link, uint address)
{
    /// <summary>Maximum size of a received packet, in bytes. Real clients send much smaller packets.</summary>
    protected const int MaxPacket = 16_384;

    /// <summary>A client that accepts no data for this many seconds is disconnected.</summary>
    protected const double SendTimeout = 5;

    /// <summary>Maximum number of unsent bytes. If there are more, the client is disconnected.</summary>
    protected const int MaxBacklog = 1_000_000;

    /// <summary>How long a client has to authenticate, in seconds.</summary>
    private const double AuthenticationTimeout = 5;

    /// <summary>Maximum average number of packets per second from a client. A real client sends one per logic frame.</summary>
    private const double MaxPacketRate = 300;

    /// <summary>Maximum number of packets that a client may send in a short burst, on top of the permitted average rate.</summary>
    private const double MaxPacketBurst = 4000;

    private double _lastAuthenticated = Link.Now, _lastCounted = Link.Now, _packets;
    private double _mutedUntil;

    protected Link Link => link;

    public uint Address => address;

    /// <summary>Whether the client runs on the relay's own machine.</summary>
    public virtual bool IsLocal => false;

    /// <summary>
    /// When the most recently queued data will be delivered, including simulated latency. Index 0 is for incoming data, index 1 for
    /// outgoing data. Used to keep TCP data in order.
    /// </summary>
    public double[] LatestArrivals { get; } = new double[2];

    public abstract bool IsStream { get; }

    public bool IsClosed { get; private set; }

    /// <summary>Whether the connection is blocked in both directions, to simulate an outage.</summary>
    public bool IsMuted => Link.Now < _mutedUntil;

    /// <summary>Whether there is data that still has to be transmitted or acknowledged.</summary>
    public abstract bool IsSending { get; }

    /// <summary>The next missed logic frame to send to the client, or null if the client isn't waiting for missed frames.</summary>
    public int? NextMissedFrame { get; set; }

    /// <summary>The player to whom this connection belongs, or null before the client has authenticated.</summary>
    public Player? Player { get; set; }

    /// <summary>
    /// Whether the client hasn't authenticated on this connection. Also true for old connections of players who now use a newer one.
    /// </summary>
    public virtual bool IsUnauthenticated => Player == null || Player.Room != this && Player.Fight != this;

    /// <summary>Received packets that haven't been handled yet.</summary>
    public Queue<Packet> Inbox { get; } = new();

    /// <summary>Processes data from the client. Called after the simulated latency, if any.</summary>
    public abstract void Receive(byte[] bytes);

    /// <summary>Writes data to the socket. Called after the simulated latency, if any.</summary>
    public abstract void Transmit(byte[] bytes);

    /// <summary>Queues a packet for sending.</summary>
    public void Send(byte[] packet)
    {
        if (!IsClosed) Put(packet);
    }

    protected abstract void Put(byte[] packet);

    /// <summary>
    /// Does the connection's periodic work. Returns the reason why the connection must be closed, or null if it can stay open. The reason
    /// is an empty string if it isn't worth logging.
    /// </summary>
    public abstract string? Update();

    /// <summary>
    /// Updates the connection, and checks the limits that apply to all connections. Returns the reason why the connection must be closed,
    /// or null if it can stay open. The reason is an empty string if it isn't worth logging.
    /// </summary>
    public string? FindFailure()
    {
        if (IsMuted) return null;
        if (!IsUnauthenticated) _lastAuthenticated = Link.Now;
        return Update() ?? (_packets > MaxPacketBurst ? "the client sends too many packets" : Link.Now > _lastAuthenticated + AuthenticationTimeout ? "" : null);
    }

    /// <summary>Prints a message about this client.</summary>
    public void Log(string text) => ClientLog.Write(address, text);

    public virtual void Mute(double until) => _mutedUntil = until;

    public virtual void Close()
    {
        IsClosed = true;
        while (Inbox.TryDequeue(out Packet? packet)) PacketPool.RecoveryPacket(packet);
    }

    /// <summary>Serializes a lobby message into a packet.</summary>
    /// <param name="request">The sequence number of the request that this message answers, or 0 if it isn't a response.</param>
    public static byte[] Pack(RoomSubCommand command, ProtocolMessage message, uint request = 0) => Pack((int)RoomCommand.ROOM_MAIN, (int)command, message, request);

    /// <summary>Serializes a battle message into a packet.</summary>
    /// <inheritdoc cref="Pack(RoomSubCommand, ProtocolMessage, uint)"/>
    public static byte[] Pack(LockstepSubCommand command, ProtocolMessage message, uint request = 0) => Pack((int)LockstepCommand.LOCKSTEP_MAIN, (int)command, message, request);

    private static byte[] Pack(int mainID, int subID, ProtocolMessage message, uint request)
    {
        Packet packet = PacketPool.GetPacket();
        (packet.MainID, packet.SubID, packet.SeqID) = ((byte)mainID, (byte)subID, request);
        packet.ProtoBuf = ProtocolUtil.Serialize(message, (int)ProtocolUtil.SubIDType.LockStep_Sub_GetLockStep_Notify);
        byte[] bytes = packet.ConvertPacketToBuf() ? packet.FinalBuf![..packet.PckLen] : [];
        PacketPool.RecoveryPacket(packet);
        return bytes;
    }

    /// <summary>Parses a complete packet and adds it to the inbox. Malformed packets are dropped.</summary>
    protected void ReadPacket(byte[] buf, int length)
    {
        CountPacket();
        Packet packet = PacketPool.GetPacket();
        packet.PckLen = length;
        if (packet.ConvertBufToPacket(buf)) Inbox.Enqueue(packet);
        else
        {
            PacketPool.RecoveryPacket(packet);
            if (Player != null) Log($"{Player.Name} sent a malformed packet");
        }
    }

    protected void CountPacket()
    {
        double now = Link.Now;
        _packets = Math.Max(0, _packets - (now - _lastCounted) * MaxPacketRate) + 1;
        _lastCounted = now;
    }

    /// <summary>Removes control characters from a name and limits its length, so that it is safe to print and display.</summary>
    public static string Clean(string? name, int maxLength)
    {
        var text = new StringBuilder();
        foreach (char c in name ?? "")
        {
            if (!char.IsControl(c) && !char.IsSurrogate(c) && text.Length < maxLength) text.Append(c);
        }
        return text.ToString().Trim();
    }
}
