using System;
using System.Collections.Generic;
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using com.quorvanel.zorva.protocol.game;
using Game;
using QVEngine;
using Zorva.Tests;

/// <summary>
/// The server's end of a player's connection: sends logic frames with the actions received since the last one. For UDP, it
/// simulates packet loss and latency in both directions.
/// </summary>
internal sealed class FramePeer : IDisposable
{
    private readonly Socket _socket;
    private readonly Kcp? _kcp;
    private readonly Random _random;
    private readonly double _loss;
    private readonly int _jitterMS;
    private readonly byte[] _buf = new byte[70_000];
    private readonly PriorityQueue<(byte[] Datagram, bool IsOut), long> _line = new();
    private readonly List<int> _actions = [];
    private readonly List<byte[]> _sent = [];
    private EndPoint _client = new IPEndPoint(IPAddress.Any, 0);
    private Socket? _stream;
    private int _streamed;

    public FramePeer(bool isUdp, uint conversation, double loss, int jitterMS, int seed)
    {
        (Conversation, _loss, _jitterMS, _random) = (conversation, loss, jitterMS, new Random(seed));
        _socket = new Socket(AddressFamily.InterNetwork, isUdp ? SocketType.Dgram : SocketType.Stream, isUdp ? ProtocolType.Udp : ProtocolType.Tcp);
        _socket.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        if (!isUdp)
        {
            _socket.Listen();
            return;
        }
        _kcp = new Kcp();
        if (!_kcp.CreateKcpcb(conversation, (datagram, length) => Carry(datagram, length, isOut: true), _ => { }, (_, _) => { })) throw new InvalidOperationException("Run ./test once to build the KCP library.");
        _kcp.SetMtu(512);
        _kcp.SetWndSize(128, 128);
        _kcp.SetNodelay(1, 20, 2, 1);
    }

    public uint Conversation { get; }

    public int Port => ((IPEndPoint)_socket.LocalEndPoint!).Port;

    public int Received { get; private set; }

    /// <summary>Source of the malformed packets for <see cref="PushRubbish"/>.</summary>
    public AlteredPackets? Rubbish { get; init; }

    public void Push(int step)
    {
        var push = new LockstepLockStepUpdatePush { step = step };
        foreach (int action in _actions) push.playerActions.Add(new FightPlayerAction { roleIndex = action });
        _actions.Clear();
        byte[] bytes = SamplePackets.Bytes(150, 0, ProtocolUtil.Serialize(push, 1)!);
        _stream?.Send(bytes);
        _kcp?.Send(bytes, bytes.Length);
        _kcp?.Flush();
    }

    /// <summary>Sends a corrupted packet or, over UDP, a corrupted copy of a datagram that was sent before.</summary>
    public void PushRubbish()
    {
        if (_kcp == null)
        {
            _stream!.Send(Rubbish!.Next());
            return;
        }
        byte[] datagram = Rubbish!.Cut([.. _sent[_random.Next(_sent.Count)]]);
        // Usually leaves the session ID intact, because KCP ignores datagrams with a wrong one.
        Rubbish.Alter(datagram.AsSpan(Math.Min(datagram.Length, _random.Next(10) == 0 ? 0 : 4)));
        _socket.SendTo(datagram, _client);
    }

    /// <summary>Receives data and delivers delayed datagrams. Must be called frequently.</summary>
    public void Take()
    {
        if (_kcp == null)
        {
            TakeStream();
            return;
        }
        while (_socket.Available > 0) Carry(_buf, _socket.ReceiveFrom(_buf, ref _client), isOut: false);
        while (_line.TryPeek(out _, out long due) && due <= Stopwatch.GetTimestamp())
        {
            (byte[] datagram, bool isOut) = _line.Dequeue();
            if (isOut) _socket.SendTo(datagram, _client);
            else _kcp.Input(datagram, datagram.Length);
        }
        while (_kcp.PeekSize() >= 0) Note(_buf, _kcp.Receive(_buf, _buf.Length));
        _kcp.Update((uint)Environment.TickCount64);
    }

    public void Dispose()
    {
        _kcp?.Release();
        _stream?.Dispose();
        _socket.Dispose();
    }

    private void TakeStream()
    {
        if (_stream == null)
        {
            _stream = _socket.Accept();
            _stream.NoDelay = true;
        }
        if (_stream.Available > 0) _streamed += _stream.Receive(_buf, _streamed, _buf.Length - _streamed, SocketFlags.None);
        while (_streamed >= 16 && DataConverter.ReadInt(_buf, 0, true) is int length && length <= _streamed)
        {
            Note(_buf, length);
            _streamed -= length;
            Buffer.BlockCopy(_buf, length, _buf, 0, _streamed);
        }
    }

    private void Note(byte[] packet, int length)
    {
        Received++;
        if (packet[15] != (int)LockstepSubCommand.LOCKSTEP_SUB_LOCK_STEP_ACTION_NOTIFY) return;
        var notify = ProtocolUtil.Deserialize<LockstepLockStepActionNotify>(packet[16..length], length - 16, 150)!;
        _actions.Add(notify.step);
    }

    private int Carry(byte[] datagram, int length, bool isOut)
    {
        if (isOut && Rubbish != null) _sent.Add(datagram[..length]);
        if (_random.NextDouble() >= _loss) _line.Enqueue((datagram[..length], isOut), Stopwatch.GetTimestamp() + _random.Next(_jitterMS + 1) * Stopwatch.Frequency / 1000);
        return length;
    }
}
