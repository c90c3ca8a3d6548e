using System;
using System.Buffers.Binary;
using System.Collections.Generic;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using Game;
using QVEngine;

namespace Zorva.Relay;

/// <summary>A connection over UDP: a source and a conversation with a KCP of its own.</summary>
internal sealed class UdpPeer : Peer
{
    /// <summary>
    /// Whoever forges an address makes the relay send there. Until the client has named the time of one of the datagrams that
    /// it got, it gets no more than so many times the bytes that came.
    /// </summary>
    private const int MostEcho = 3;

    private const int Mtu = 512;

    private readonly Socket _socket;
    private readonly SocketAddress _client;
    private readonly Kcp _kcp = new();
    private readonly KcpRepeater _repeater = new(Mtu);

    /// <summary>KCP's clock begins somewhere else for each, so that nobody can guess a time.</summary>
    private readonly int _clock = RandomNumberGenerator.GetInt32(int.MaxValue);
    private readonly List<uint> _times = [];
    private int _taken, _given;
    private bool _isProven;
    private double _lastHeard = Line.Now;

    public UdpPeer(Socket socket, SocketAddress client, uint address, uint conversation, Line line) : base(line, address)
    {
        (_socket, _client) = (socket, client);
        IsMade = _kcp.CreateKcpcb(conversation, Output, static _ => { }, static (_, _) => { });
        if (!IsMade) return;
        // As the clients have it.
        _kcp.SetMtu(Mtu);
        _kcp.SetWndSize(128, 128);
        _kcp.SetNodelay(1, 20, 2, 1);
        Update();
    }

    /// <summary>False without KCP on this machine.</summary>
    public bool IsMade { get; }

    public override bool IsStream => false;

    public override bool IsSending => !_isProven || Behind > 0;

    private long Behind => (_kcp.Get_nsnd_buf() + _kcp.Get_nsnd_que()) * (long)_kcp.Get_mss();

    /// <summary>The body of the packet with which a conversation begins, if the datagram brings one and its sender has heard nothing yet.</summary>
    public static byte[]? ReadFirst(ReadOnlySpan<byte> datagram) =>
        KcpDatagram.TakePart(ref datagram, out ReadOnlySpan<byte> part) && KcpDatagram.KindOf(part) == KcpDatagram.Push && BinaryPrimitives.ReadUInt32LittleEndian(part[16..]) == 0
        && part.Length >= KcpDatagram.HeaderLength + NetConst.protocolHeaderLength ? part[(KcpDatagram.HeaderLength + NetConst.protocolHeaderLength)..].ToArray() : null;

    public override void Arrive(byte[] bytes)
    {
        if (HasFragment(bytes)) return;
        Count();
        _lastHeard = Line.Now;
        _taken += _isProven ? 0 : bytes.Length;
        _isProven = _isProven || FindTimes(bytes, KcpDatagram.Acknowledgement).Exists(_times.Contains);
        _kcp.Input(bytes, bytes.Length);
        for (int size = _kcp.PeekSize(); size >= 0; size = _kcp.PeekSize())
        {
            byte[] buf = PacketPool.GetBuf_FromBufPool(Math.Max(size, NetConst.protocolHeaderLength));
            int length = _kcp.Receive(buf, size);
            if (length >= NetConst.protocolHeaderLength) Take(buf, length);
            else PacketPool.RecoveryBuf_ToBufPool(buf);
        }
    }

    public override void Leave(byte[] bytes)
    {
        try
        {
            _socket.SendTo(bytes, SocketFlags.None, _client);
        }
        catch (SocketException)
        {
            // Lost, like any other.
        }
    }

    protected override void Put(byte[] packet)
    {
        if (_kcp.Send(packet, packet.Length) < 0) Tell($"KCP refuses a packet of {packet.Length} bytes");
        _kcp.Flush();
    }

    public override string? Turn()
    {
        Update();
        if (Behind > MostBehind) return "it is too far behind";
        if (Behind == 0) _lastHeard = Math.Max(_lastHeard, Line.Now - 1);
        return Line.Now > _lastHeard + Patience ? "it takes nothing" : null;
    }

    public override void Mute(double until)
    {
        base.Mute(until);
        _lastHeard = until;
    }

    public override void Close()
    {
        base.Close();
        _kcp.Release();
    }

    private void Update() => _kcp.Update((uint)(Environment.TickCount64 + _clock));

    private int Output(byte[] buffer, int length)
    {
        if (!_isProven)
        {
            // KCP says it again.
            if (_given + length > MostEcho * _taken) return length;
            _given += length;
            _times.AddRange(FindTimes(buffer.AsSpan(0, length), KcpDatagram.Push));
        }
        int joined = _isProven ? _repeater.Join(ref buffer, length) : length;
        Line.Carry(this, buffer.AsSpan(0, joined), isOut: true);
        return length;
    }

    /// <summary>The times in the parts of a datagram that are of this kind.</summary>
    private static List<uint> FindTimes(ReadOnlySpan<byte> datagram, byte kind)
    {
        List<uint> times = [];
        while (KcpDatagram.TakePart(ref datagram, out ReadOnlySpan<byte> part))
        {
            if (KcpDatagram.KindOf(part) == kind) times.Add(KcpDatagram.TimeOf(part));
        }
        return times;
    }

    /// <summary>
    /// Whether a part claims to be a piece of a longer message. No client sends any, and KCP would wait for the others and
    /// hold up all that the player says: whoever forges his address could silence him.
    /// </summary>
    private static bool HasFragment(ReadOnlySpan<byte> datagram)
    {
        while (KcpDatagram.TakePart(ref datagram, out ReadOnlySpan<byte> part))
        {
            if (part[5] != 0) return true;
        }
        return false;
    }
}
