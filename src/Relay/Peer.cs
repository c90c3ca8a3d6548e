using System;
using System.Collections.Generic;
using System.Text;
using com.quorvanel.zorva.protocol.game;
using Game;

namespace Zorva.Relay;

/// <summary>A client's connection.</summary>
/// <param name="address">The four bytes of the address that it comes from.</param>
internal abstract class Peer(Line line, uint address)
{
    /// <summary>No client sends more than a part of that.</summary>
    protected const int LongestPacket = 16_384;

    /// <summary>A client that takes nothing for so many seconds, or is so many bytes behind, is cut.</summary>
    protected const double Patience = 5;
    protected const int MostBehind = 1_000_000;

    /// <summary>Who doesn't say in so many seconds who he is, has no business here.</summary>
    private const double StrangersTime = 5;

    /// <summary>A client says one thing to each frame. Who sends so many packets a second, and so many at once, floods.</summary>
    private const double MostPackets = 300, MostAtOnce = 4000;

    private double _lastKnown = Line.Now, _lastCounted = Line.Now, _packets;
    private double _mutedUntil;

    protected Line Line => line;

    public uint Address => address;

    /// <summary>Its client runs on this machine.</summary>
    public virtual bool IsFromHere => false;

    /// <summary>When its last pieces arrive, in and out.</summary>
    public double[] Latest { get; } = new double[2];

    public abstract bool IsStream { get; }

    public bool IsClosed { get; private set; }

    /// <summary>Nothing gets through.</summary>
    public bool IsMuted => Line.Now < _mutedUntil;

    /// <summary>Something that was sent is still on its way.</summary>
    public abstract bool IsSending { get; }

    /// <summary>The first frame that its client has missed, if he waits for some.</summary>
    public int? Missing { get; set; }

    /// <summary>Whose connection it is, once it has said so.</summary>
    public Player? Player { get; set; }

    /// <summary>It never was a player's, or is no longer.</summary>
    public virtual bool IsStranger => Player == null || Player.Room != this && Player.Fight != this;

    /// <summary>What came and isn't answered yet.</summary>
    public Queue<Packet> Inbox { get; } = new();

    /// <summary>Takes what the client sent.</summary>
    public abstract void Arrive(byte[] bytes);

    /// <summary>Sends to the client.</summary>
    public abstract void Leave(byte[] bytes);

    /// <summary>Sends a whole packet, however long that takes.</summary>
    public void Send(byte[] packet)
    {
        if (!IsClosed) Put(packet);
    }

    protected abstract void Put(byte[] packet);

    /// <summary>What has to be done all the time. Says why the connection can't go on, in no words when it has ended by itself.</summary>
    public abstract string? Turn();

    public string? FindFault()
    {
        if (IsMuted) return null;
        if (!IsStranger) _lastKnown = Line.Now;
        return Turn() ?? (_packets > MostAtOnce ? "it sends without end" : Line.Now > _lastKnown + StrangersTime ? "" : null);
    }

    /// <summary>Says on the console what its client does.</summary>
    public void Tell(string text) => Journal.Tell(address, text);

    public virtual void Mute(double until) => _mutedUntil = until;

    public virtual void Close()
    {
        IsClosed = true;
        while (Inbox.TryDequeue(out Packet? packet)) PacketPool.RecoveryPacket(packet);
    }

    /// <summary>The bytes of a packet. An answer has the number of its request.</summary>
    public static byte[] Pack(int mainID, int subID, ProtocolMessage message, uint request = 0)
    {
        Packet packet = PacketPool.GetPacket();
        (packet.MainID, packet.SubID, packet.SeqID) = ((byte)mainID, (byte)subID, request);
        packet.ProtoBuf = ProtocolUtil.Serialize(message, (int)ProtocolUtil.SubIDType.LockStep_Sub_GetLockStep_Notify);
        byte[] bytes = packet.ConvertPacketToBuf() ? packet.FinalBuf![..packet.PckLen] : [];
        PacketPool.RecoveryPacket(packet);
        return bytes;
    }

    /// <summary>Takes a packet with all its bytes, which may be damaged.</summary>
    protected void Take(byte[] buf, int length)
    {
        Count();
        Packet packet = PacketPool.GetPacket();
        packet.PckLen = length;
        if (packet.ConvertBufToPacket(buf)) Inbox.Enqueue(packet);
        else
        {
            PacketPool.RecoveryPacket(packet);
            if (Player != null) Tell($"{Player.Name} sent a damaged packet");
        }
    }

    protected void Count()
    {
        double now = Line.Now;
        _packets = Math.Max(0, _packets - (now - _lastCounted) * MostPackets) + 1;
        _lastCounted = now;
    }

    /// <summary>Names are shown and printed: they are short and have no signs that do anything.</summary>
    public static string Clean(string? name, int longest)
    {
        var text = new StringBuilder();
        foreach (char c in name ?? "")
        {
            if (!char.IsControl(c) && !char.IsSurrogate(c) && text.Length < longest) text.Append(c);
        }
        return text.ToString().Trim();
    }
}
