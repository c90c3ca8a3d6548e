using System;
using System.Collections.Generic;
using System.Diagnostics;

namespace Zorva.Relay;

/// <summary>Transfers all data between the relay and its clients. For tests, it can simulate latency, jitter and packet loss.</summary>
internal sealed class Link(int seed)
{
    private const int MaxPiece = 7;

    private readonly Random _random = new(seed);
    private readonly PriorityQueue<(Peer Peer, byte[] Bytes, bool IsOut), (double Due, long Order)> _inFlight = new();
    private long _order;

    /// <summary>The percentage of datagrams to drop, to simulate packet loss.</summary>
    public int Loss;

    /// <summary>The percentage of datagrams and TCP chunks to corrupt on purpose.</summary>
    public int Corruption;

    /// <summary>The minimum simulated latency in each direction, in milliseconds.</summary>
    public int Delay;

    /// <summary>The maximum random latency to add to <see cref="Delay"/>, in milliseconds.</summary>
    public int Jitter;

    /// <summary>For tests: whether to split TCP data into chunks of a few bytes.</summary>
    public bool IsSplit;

    /// <summary>The current time in seconds, on a monotonic clock.</summary>
    public static double Now => Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;

    /// <summary>When the next piece of delayed data is due, or <see cref="double.MaxValue"/> if there is none.</summary>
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

    /// <summary>Delivers all data whose simulated latency has passed.</summary>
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
        // TCP data must stay in order, so it can't be delivered before earlier data.
        if (peer.IsStream) due = peer.LatestArrivals[isOut ? 1 : 0] = Math.Max(due, peer.LatestArrivals[isOut ? 1 : 0]);
        _inFlight.Enqueue((peer, piece, isOut), (due, _order++));
    }

    private bool Hits(int percent) => percent > 0 && _random.Next(100) < percent;
}
