using System;
using System.Net;
using System.Net.Sockets;
using Game;

namespace Zorva.Relay;

/// <summary>A connection over TCP. One whose first bytes are a web request uploads a replay.</summary>
internal sealed class TcpPeer : Peer
{
    /// <summary>In seconds.</summary>
    private const double LongestUpload = 60;

    /// <summary>A client's first packet says whose it is. Who sends more without saying it only keeps the relay busy.</summary>
    private const int MostOfStranger = 10;

    private static readonly byte[] s_read = new byte[16_384];

    private readonly ByteQueue _in = new(), _out = new();
    private readonly Uploads _uploads;
    private double _lastTaken = Line.Now;
    private bool _isUpload, _isAnswered;
    private int _anonymous;

    /// <summary>Of the replay that comes, and until when it may.</summary>
    private int _replayLength = -1;
    private double _replayEnd;
    private string? _fault;

    public TcpPeer(Socket socket, uint address, Line line, Uploads uploads) : base(line, address)
    {
        _uploads = uploads;
        Socket = socket;
        IPAddress from = ((IPEndPoint)socket.RemoteEndPoint!).Address;
        IsFromHere = IPAddress.IsLoopback(from) || from.Equals(((IPEndPoint)socket.LocalEndPoint!).Address);
        socket.NoDelay = true;
        // What the system has taken can't be held back any more, so that is little.
        socket.SendBufferSize = 64 * 1024;
        socket.Blocking = false;
    }

    public Socket Socket { get; }

    public override bool IsFromHere { get; }

    public override bool IsStream => true;

    public override bool IsStranger => base.IsStranger && Line.Now > _replayEnd;

    public override bool IsSending => _out.Length > 0;

    /// <summary>Reads a piece of what has come: the others have their turn too. What a muted client sends waits where it is.</summary>
    public void Read()
    {
        if (IsMuted || _fault != null) return;
        int count = Socket.Receive(s_read, 0, s_read.Length, SocketFlags.None, out SocketError error);
        if (error == SocketError.WouldBlock) return;
        if (error != SocketError.Success || count == 0) _fault = "";
        else Line.Carry(this, s_read.AsSpan(0, count), isOut: false);
    }

    public override void Arrive(byte[] bytes)
    {
        _in.Add(bytes);
        while (_fault == null && !_isUpload && _in.Length >= NetConst.protocolPacketLen && TakePacket()) { }
        if (!_isUpload || _isAnswered || TakeUpload() is not { } answer) return;
        _isAnswered = true;
        Leave(answer);
    }

    /// <summary>The answer, once there is one.</summary>
    private byte[]? TakeUpload()
    {
        if (_replayLength < 0)
        {
            if (_uploads.TakeHead(_in, ref _replayLength) is { } refusal) return refusal;
            _replayEnd = Line.Now + LongestUpload;
        }
        return _replayLength >= 0 && _in.Length >= _replayLength ? _uploads.Keep(_in.Bytes[.._replayLength]) : null;
    }

    /// <summary>False when there is no whole one.</summary>
    private bool TakePacket()
    {
        ReadOnlySpan<byte> head = _in.Bytes;
        _isUpload = Player == null && head.StartsWith(Uploads.Begin);
        if (_isUpload) return false;
        byte[] header = head[..NetConst.protocolPacketLen].ToArray();
        int length = DataConverter.ReadInt(header, 0, true);
        if (length is < NetConst.protocolHeaderLength or > LongestPacket || !head[4..6].SequenceEqual(NetConst.protocolFlagData))
        {
            _fault = "what it sent is no packet";
            return false;
        }
        if (_in.Length < length) return false;
        if (Player == null && ++_anonymous > MostOfStranger)
        {
            _fault = "";
            return false;
        }
        byte[] buf = PacketPool.GetBuf_FromBufPool(length);
        head[..length].CopyTo(buf);
        _in.Drop(length);
        Take(buf, length);
        return true;
    }

    protected override void Put(byte[] packet) => Line.Carry(this, packet, isOut: true);

    public override void Leave(byte[] bytes)
    {
        if (_out.Length == 0) _lastTaken = Line.Now;
        _out.Add(bytes);
        Write();
    }

    public void Write()
    {
        while (_out.Length > 0 && !IsMuted && _fault == null)
        {
            ReadOnlySpan<byte> next = Line.IsSplit ? _out.Bytes[..Math.Min(_out.Length, 5)] : _out.Bytes;
            int count = Socket.Send(next, SocketFlags.None, out SocketError error);
            if (error == SocketError.WouldBlock) return;
            if (error != SocketError.Success)
            {
                _fault = "";
                return;
            }
            _out.Drop(count);
            _lastTaken = Line.Now;
        }
        if (_isAnswered) _fault ??= "";
    }

    public override string? Turn()
    {
        if (_fault != null) return _fault;
        if (_out.Length > MostBehind) return "it is too far behind";
        return _out.Length > 0 && Line.Now > _lastTaken + Patience ? "it takes nothing" : null;
    }

    public override void Mute(double until)
    {
        base.Mute(until);
        _lastTaken = until;
    }

    public override void Close()
    {
        base.Close();
        _fault ??= "";
        Socket.Dispose();
    }
}
