using System;
using System.Collections.Generic;
using System.Diagnostics;

namespace Zorva.Relay;

/// <summary>Passes all data between the relay and its clients, and simulates latency, jitter and packet loss on request.</summary>
internal sealed class Link(int seed)
{
    private const int MaxPiece = 7;

    private readonly Random _random = new(seed);
    private readonly PriorityQueue<(Peer Peer, byte[] Bytes, bool IsOut), (double Due, long Order)> _inFlight = new();
    private long _order;

    /// <summary>Percentages of datagrams that get lost, and of datagrams and TCP chunks that get corrupted.</summary>
    public int Loss, Corruption;

    /// <summary>Latency in milliseconds, each way: a fixed part, and up to this much random jitter on top.</summary>
    public int Delay, Jitter;

    /// <summary>Whether TCP data is sent and received in chunks of a few bytes.</summary>
    public bool IsSplit;

    /// <summary>Seconds on a monotonic clock.</summary>
    public static double Now => Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;

    /// <summary>When the next delayed chunk arrives.</summary>
    public double NextDue => _inFlight.TryPeek(out _, out (double Due, long) at) ? at.Due : double.MaxValue;

    public void Transfer(Peer peer, ReadOnlySpan<byte> bytes, bool isOut)
    {
        if (peer.IsStream && IsSplit)
        {
            while (bytes.Length > MaxPiece)
            {
                int length = _random.Next(1, MaxPiece + 1);
                Send(peer, bytes[..length], isOut);
                bytes = bytes[length..];
            }
        }
        Send(peer, bytes, isOut);
    }

    /// <summary>Delivers the data whose delay is over.</summary>
    public void Deliver()
    {
        double now = Now;
        while (_inFlight.TryPeek(out (Peer Peer, byte[] Bytes, bool IsOut) piece, out (double Due, long) at) && at.Due <= now)
        {
            _inFlight.Dequeue();
            if (piece.Peer.IsClosed) continue;
            if (piece.IsOut) piece.Peer.Transmit(piece.Bytes);
            else piece.Peer.Receive(piece.Bytes);
        }
    }

    private void Send(Peer peer, ReadOnlySpan<byte> bytes, bool isOut)
    {
        if (!peer.IsStream && (peer.IsMuted || Hits(Loss))) return;
        byte[] piece = bytes.ToArray();
        if (piece.Length > 0 && Hits(Corruption)) piece[_random.Next(piece.Length)] ^= (byte)_random.Next(1, 256);
        double due = Delay + Jitter == 0 ? 0 : Now + (Delay + _random.Next(Jitter + 1)) / 1000.0;
        // TCP data stays in order.
        if (peer.IsStream) due = peer.LatestArrivals[isOut ? 1 : 0] = Math.Max(due, peer.LatestArrivals[isOut ? 1 : 0]);
        _inFlight.Enqueue((peer, piece, isOut), (due, _order++));
    }

    private bool Hits(int percent) => percent > 0 && _random.Next(100) < percent;
}
