using System;
using System.Buffers.Binary;
using System.Net;
using System.Net.Sockets;
using Game;
using QVEngine;

namespace Zorva.Relay;

/// <summary>A connection over UDP: a source and a conversation with a KCP of its own.</summary>
internal sealed class UdpPeer : Peer
{
    private const int HeaderLength = 24;
    private const byte Push = 81;

    private readonly Socket _socket;
    private readonly SocketAddress _client;
    private readonly Kcp _kcp = new();
    private double _lastHeard = Line.Now;

    public UdpPeer(Socket socket, SocketAddress client, uint conversation, Line line) : base(line)
    {
        (_socket, _client) = (socket, client);
        IsMade = _kcp.CreateKcpcb(conversation, Output, static _ => { }, static (_, _) => { });
        if (!IsMade) return;
        // As the clients have it.
        _kcp.SetMtu(512);
        _kcp.SetWndSize(128, 128);
        _kcp.SetNodelay(1, 20, 2, 1);
        Update();
    }

    /// <summary>False without KCP on this machine.</summary>
    public bool IsMade { get; }

    public override bool IsStream => false;

    public override bool IsSending => Behind > 0;

    private long Behind => (_kcp.Get_nsnd_buf() + _kcp.Get_nsnd_que()) * (long)_kcp.Get_mss();

    /// <summary>Whether a datagram may begin a conversation: it brings something, and its sender has heard nothing yet.</summary>
    public static bool Begins(ReadOnlySpan<byte> datagram) =>
        datagram.Length > HeaderLength && datagram[4] == Push && BinaryPrimitives.ReadUInt32LittleEndian(datagram[16..]) == 0;

    public override void Arrive(byte[] bytes)
    {
        _lastHeard = Line.Now;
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
        if (_kcp.Send(packet, packet.Length) < 0) Console.WriteLine($"KCP refuses a packet of {packet.Length} bytes");
        _kcp.Flush();
    }

    public override string? Turn()
    {
        Update();
        if (Behind > MostBehind) return "it is too far behind";
        if (!IsSending) _lastHeard = Math.Max(_lastHeard, Line.Now - 1);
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

    private void Update() => _kcp.Update((uint)Environment.TickCount64);

    private int Output(byte[] buffer, int length)
    {
        Line.Carry(this, buffer.AsSpan(0, length), isOut: true);
        return length;
    }
}
