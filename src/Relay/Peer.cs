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
    /// <summary>The largest accepted packet, in bytes. Real clients stay far below.</summary>
    protected const int MaxPacket = 16_384;

    /// <summary>A client that accepts no data for this many seconds is disconnected.</summary>
    protected const double SendTimeout = 5;

    /// <summary>A client with more unsent bytes than this is disconnected.</summary>
    protected const int MaxBacklog = 1_000_000;

    /// <summary>Seconds within which a client must authenticate.</summary>
    private const double AuthenticationTimeout = 5;

    /// <summary>Rate limit in packets per second, and the burst allowed on top. A real client sends one packet per logic frame.</summary>
    private const double MaxPacketRate = 300, MaxPacketBurst = 4000;

    private double _lastAuthenticated = Link.Now, _lastCounted = Link.Now, _packets;
    private double _mutedUntil;

    protected Link Link => link;

    public uint Address => address;

    /// <summary>Whether the client runs on the relay's own machine.</summary>
    public virtual bool IsLocal => false;

    /// <summary>When the most recently delayed data arrives, for each direction. 0: incoming, 1: outgoing.</summary>
    public double[] LatestArrivals { get; } = new double[2];

    public abstract bool IsStream { get; }

    public bool IsClosed { get; private set; }

    /// <summary>Whether the connection is blocked in both directions, to simulate an outage.</summary>
    public bool IsMuted => Link.Now < _mutedUntil;

    /// <summary>Whether any data still has to be transmitted or acknowledged.</summary>
    public abstract bool IsSending { get; }

    /// <summary>The next missed logic frame to send to the client, or null if it hasn't requested any.</summary>
    public int? NextMissedFrame { get; set; }

    /// <summary>The player behind this connection, once authenticated.</summary>
    public Player? Player { get; set; }

    /// <summary>Whether this connection belongs to no player, or to one who has since replaced it with a new one.</summary>
    public virtual bool IsUnauthenticated => Player == null || Player.Room != this && Player.Fight != this;

    /// <summary>Received packets that haven't been handled.</summary>
    public Queue<Packet> Inbox { get; } = new();

    /// <summary>Processes data from the client. Called once any simulated delay is over.</summary>
    public abstract void Receive(byte[] bytes);

    /// <summary>Writes data to the socket. Called once any simulated delay is over.</summary>
    public abstract void Transmit(byte[] bytes);

    /// <summary>Queues a packet for sending.</summary>
    public void Send(byte[] packet)
    {
        if (!IsClosed) Put(packet);
    }

    protected abstract void Put(byte[] packet);

    /// <summary>
    /// Runs periodic work. Returns null to keep the connection open, or the reason to close it. The reason is an empty string if it
    /// isn't worth logging.
    /// </summary>
    public abstract string? Update();

    /// <inheritdoc cref="Update"/>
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

    /// <summary>Serializes a message into a packet.</summary>
    /// <param name="request">For a response: the sequence number of its request.</param>
    public static byte[] Pack(int mainID, int subID, ProtocolMessage message, uint request = 0)
    {
        Packet packet = PacketPool.GetPacket();
        (packet.MainID, packet.SubID, packet.SeqID) = ((byte)mainID, (byte)subID, request);
        packet.ProtoBuf = ProtocolUtil.Serialize(message, (int)ProtocolUtil.SubIDType.LockStep_Sub_GetLockStep_Notify);
        byte[] bytes = packet.ConvertPacketToBuf() ? packet.FinalBuf![..packet.PckLen] : [];
        PacketPool.RecoveryPacket(packet);
        return bytes;
    }

    /// <summary>Parses a complete packet, which may be malformed, and adds it to the inbox.</summary>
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

    /// <summary>Makes a name safe to print and display: removes control characters and limits its length.</summary>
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
