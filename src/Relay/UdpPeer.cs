using System;
using System.Buffers.Binary;
using System.Collections.Generic;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using Game;
using QVEngine;

namespace Zorva.Relay;

/// <summary>A KCP session over UDP. It is identified by the client's address and a session number.</summary>
internal sealed class UdpPeer : Peer
{
    /// <summary>
    /// Maximum ratio of sent to received bytes until the client has acknowledged a datagram. Without this limit, attackers could spoof a
    /// victim's address and make the relay flood the victim with data.
    /// </summary>
    private const int MaxAmplification = 3;

    private const int Mtu = 512;

    private readonly Socket _socket;
    private readonly SocketAddress _client;
    private readonly Kcp _kcp = new();
    private readonly KcpRepeater _repeater = new(Mtu);

    /// <summary>A random offset added to KCP's clock, so that attackers can't guess the timestamps that clients must acknowledge.</summary>
    private readonly int _clock = RandomNumberGenerator.GetInt32(int.MaxValue);
    private readonly List<uint> _sentTimes = [];
    private int _received, _sent;
    private bool _isValidated;
    private double _lastReceived = Link.Now;

    public UdpPeer(Socket socket, SocketAddress client, uint address, uint session, Link link) : base(link, address)
    {
        (_socket, _client) = (socket, client);
        HasKcp = _kcp.CreateKcpcb(session, Output, static _ => { }, static (_, _) => { });
        if (!HasKcp) return;
        // These settings must match those of the clients.
        _kcp.SetMtu(Mtu);
        _kcp.SetWndSize(128, 128);
        _kcp.SetNodelay(1, 20, 2, 1);
        UpdateKcp();
    }

    /// <summary>Whether the KCP library is available on this machine.</summary>
    public bool HasKcp { get; }

    public override bool IsStream => false;

    public override bool IsSending => !_isValidated || Backlog > 0;

    private long Backlog => (_kcp.Get_nsnd_buf() + _kcp.Get_nsnd_que()) * (long)_kcp.Get_mss();

    /// <summary>Returns the body of a session's first packet, or null if the datagram can't be the first one of a session.</summary>
    public static byte[]? ReadFirst(ReadOnlySpan<byte> datagram) =>
        KcpDatagram.TakePart(ref datagram, out ReadOnlySpan<byte> part) && KcpDatagram.KindOf(part) == KcpDatagram.Push && BinaryPrimitives.ReadUInt32LittleEndian(part[16..]) == 0
        && part.Length >= KcpDatagram.HeaderLength + NetConst.protocolHeaderLength ? part[(KcpDatagram.HeaderLength + NetConst.protocolHeaderLength)..].ToArray() : null;

    public override void Receive(byte[] bytes)
    {
        if (HasFragment(bytes)) return;
        CountPacket();
        _lastReceived = Link.Now;
        _received += _isValidated ? 0 : bytes.Length;
        _isValidated = _isValidated || FindTimes(bytes, KcpDatagram.Acknowledgement).Exists(_sentTimes.Contains);
        _kcp.Input(bytes, bytes.Length);
        for (int size = _kcp.PeekSize(); size >= 0; size = _kcp.PeekSize())
        {
            byte[] buf = PacketPool.GetBuf_FromBufPool(Math.Max(size, NetConst.protocolHeaderLength));
            int length = _kcp.Receive(buf, size);
            if (length >= NetConst.protocolHeaderLength) ReadPacket(buf, length);
            else PacketPool.RecoveryBuf_ToBufPool(buf);
        }
    }

    public override void Transmit(byte[] bytes)
    {
        try
        {
            _socket.SendTo(bytes, SocketFlags.None, _client);
        }
        catch (SocketException)
        {
            // Ignore the error. KCP will retransmit the data, as after any packet loss.
        }
    }

    protected override void Put(byte[] packet)
    {
        if (_kcp.Send(packet, packet.Length) < 0) Log($"KCP rejected a packet of {packet.Length} bytes");
        _kcp.Flush();
    }

    public override string? Update()
    {
        UpdateKcp();
        if (Backlog > MaxBacklog) return "the client receives data too slowly";
        if (Backlog == 0) _lastReceived = Math.Max(_lastReceived, Link.Now - 1);
        return Link.Now > _lastReceived + SendTimeout ? "the client stopped responding" : null;
    }

    public override void Mute(double until)
    {
        base.Mute(until);
        _lastReceived = until;
    }

    public override void Close()
    {
        base.Close();
        _kcp.Release();
    }

    private void UpdateKcp() => _kcp.Update((uint)(Environment.TickCount64 + _clock));

    private int Output(byte[] buffer, int length)
    {
        if (!_isValidated)
        {
            // Drop the datagram if it exceeds the limit. KCP retransmits it later.
            if (_sent + length > MaxAmplification * _received) return length;
            _sent += length;
            _sentTimes.AddRange(FindTimes(buffer.AsSpan(0, length), KcpDatagram.Push));
        }
        int joined = _isValidated ? _repeater.Join(ref buffer, length) : length;
        Link.Transfer(this, buffer.AsSpan(0, joined), isOut: true);
        return length;
    }

    /// <summary>Returns the timestamps of all KCP segments of the given kind in a datagram.</summary>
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
    /// Returns whether a datagram contains a fragment of a longer message. Real clients never send these. An attacker could spoof a
    /// player's address and send a single fragment. KCP would then wait for the missing ones, and the player's session would be blocked.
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
