using System;
using System.Net;
using System.Net.Sockets;
using Game;

namespace Zorva.Relay;

/// <summary>A TCP connection. It is used either for the packets of a client, or for an HTTP request that uploads a replay.</summary>
internal sealed class TcpPeer : Peer
{
    /// <summary>Maximum duration of an upload, in seconds.</summary>
    private const double UploadTimeout = 60;

    /// <summary>
    /// Maximum number of packets from a client that hasn't authenticated. Real clients never reach this limit, because they authenticate
    /// with their first packet.
    /// </summary>
    private const int MaxUnauthenticatedPackets = 10;

    private static readonly byte[] s_read = new byte[16_384];

    private readonly ByteQueue _in = new(), _out = new();
    private readonly Uploads _uploads;
    private double _lastSent = Link.Now;
    private bool _isUpload, _hasResponse;
    private int _unauthenticatedPackets;

    /// <summary>The length of the uploaded replay in bytes, or -1 while the HTTP header is incomplete.</summary>
    private int _replayLength = -1;
    private double _uploadDeadline;
    private string? _failure;

    public TcpPeer(Socket socket, uint address, Link link, Uploads uploads) : base(link, address)
    {
        _uploads = uploads;
        Socket = socket;
        IPAddress from = ((IPEndPoint)socket.RemoteEndPoint!).Address;
        IsLocal = IPAddress.IsLoopback(from) || from.Equals(((IPEndPoint)socket.LocalEndPoint!).Address);
        socket.NoDelay = true;
        // Use a small buffer. When an outage is simulated, the relay can't stop data that is already in the system's send buffer.
        socket.SendBufferSize = 64 * 1024;
        socket.Blocking = false;
    }

    public Socket Socket { get; }

    public override bool IsLocal { get; }

    public override bool IsStream => true;

    public override bool IsUnauthenticated => base.IsUnauthenticated && Link.Now > _uploadDeadline;

    public override bool IsSending => _out.Length > 0;

    /// <summary>
    /// Reads a limited amount of data, so that no connection can starve the others. While an outage is simulated, data stays in the
    /// system's receive buffer.
    /// </summary>
    public void Read()
    {
        if (IsMuted || _failure != null) return;
        int count = Socket.Receive(s_read, 0, s_read.Length, SocketFlags.None, out SocketError error);
        if (error == SocketError.WouldBlock) return;
        if (error != SocketError.Success || count == 0) _failure = "";
        else Link.Transfer(this, s_read.AsSpan(0, count), isOut: false);
    }

    public override void Receive(byte[] bytes)
    {
        _in.Add(bytes);
        while (_failure == null && !_isUpload && _in.Length >= NetConst.protocolPacketLen && TakePacket()) { }
        if (!_isUpload || _hasResponse || ReceiveUpload() is not { } response) return;
        _hasResponse = true;
        Transmit(response);
    }

    /// <summary>Continues an upload. Returns the HTTP response when the upload is complete or rejected, otherwise null.</summary>
    private byte[]? ReceiveUpload()
    {
        if (_replayLength < 0)
        {
            if (_uploads.ReadHeader(_in, ref _replayLength) is { } refusal) return refusal;
            _uploadDeadline = Link.Now + UploadTimeout;
        }
        return _replayLength >= 0 && _in.Length >= _replayLength ? _uploads.Save(_in.Bytes[.._replayLength]) : null;
    }

    /// <summary>
    /// Takes a packet from the receive buffer and parses it. Returns false if no complete packet has arrived yet, if an upload has arrived
    /// instead, or if the connection must be closed.
    /// </summary>
    private bool TakePacket()
    {
        ReadOnlySpan<byte> head = _in.Bytes;
        _isUpload = Player == null && head.StartsWith(Uploads.RequestStart);
        if (_isUpload) return false;
        byte[] header = head[..NetConst.protocolPacketLen].ToArray();
        int length = DataConverter.ReadInt(header, 0, true);
        if (length is < NetConst.protocolHeaderLength or > MaxPacket || !head[4..6].SequenceEqual(NetConst.protocolFlagData))
        {
            _failure = "the client sent an invalid packet";
            return false;
        }
        if (_in.Length < length) return false;
        if (Player == null && ++_unauthenticatedPackets > MaxUnauthenticatedPackets)
        {
            _failure = "";
            return false;
        }
        byte[] buf = PacketPool.GetBuf_FromBufPool(length);
        head[..length].CopyTo(buf);
        _in.Drop(length);
        ReadPacket(buf, length);
        return true;
    }

    protected override void Put(byte[] packet) => Link.Transfer(this, packet, isOut: true);

    public override void Transmit(byte[] bytes)
    {
        if (_out.Length == 0) _lastSent = Link.Now;
        _out.Add(bytes);
        Write();
    }

    public void Write()
    {
        while (_out.Length > 0 && !IsMuted && _failure == null)
        {
            ReadOnlySpan<byte> next = Link.IsSplit ? _out.Bytes[..Math.Min(_out.Length, 5)] : _out.Bytes;
            int count = Socket.Send(next, SocketFlags.None, out SocketError error);
            if (error == SocketError.WouldBlock) return;
            if (error != SocketError.Success)
            {
                _failure = "";
                return;
            }
            _out.Drop(count);
            _lastSent = Link.Now;
        }
        if (_hasResponse) _failure ??= "";
    }

    public override string? Update()
    {
        if (_failure != null) return _failure;
        if (_out.Length > MaxBacklog) return "the client receives data too slowly";
        return _out.Length > 0 && Link.Now > _lastSent + SendTimeout ? "the client stopped responding" : null;
    }

    public override void Mute(double until)
    {
        base.Mute(until);
        _lastSent = until;
    }

    public override void Close()
    {
        base.Close();
        _failure ??= "";
        Socket.Dispose();
    }
}
