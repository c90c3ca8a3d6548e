using System;
using System.Collections.Generic;
using System.Diagnostics;

namespace Zorva.Relay;

/// <summary>Carries all bytes between the relay and its clients, as badly as it was told to.</summary>
internal sealed class Line(int seed)
{
    private const int LongestPiece = 7;

    private readonly Random _random = new(seed);
    private readonly PriorityQueue<(Peer Peer, byte[] Bytes, bool IsOut), (double Due, long Order)> _underWay = new();
    private long _order;

    /// <summary>In percent.</summary>
    public int Loss, Mangled;

    /// <summary>In milliseconds: always, and at most so many more.</summary>
    public int Delay, Jitter;

    /// <summary>Streams come and go in pieces of a few bytes.</summary>
    public bool IsSplit;

    /// <summary>Seconds of a clock that never runs backwards.</summary>
    public static double Now => Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency;

    /// <summary>When the next piece arrives.</summary>
    public double NextDue => _underWay.TryPeek(out _, out (double Due, long) at) ? at.Due : double.MaxValue;

    public void Carry(Peer peer, ReadOnlySpan<byte> bytes, bool isOut)
    {
        if (peer.IsStream && IsSplit)
        {
            while (bytes.Length > LongestPiece)
            {
                int length = _random.Next(1, LongestPiece + 1);
                Send(peer, bytes[..length], isOut);
                bytes = bytes[length..];
            }
        }
        Send(peer, bytes, isOut);
    }

    /// <summary>Hands on what has arrived.</summary>
    public void Deliver()
    {
        double now = Now;
        while (_underWay.TryPeek(out (Peer Peer, byte[] Bytes, bool IsOut) piece, out (double Due, long) at) && at.Due <= now)
        {
            _underWay.Dequeue();
            if (piece.Peer.IsClosed) continue;
            if (piece.IsOut) piece.Peer.Leave(piece.Bytes);
            else piece.Peer.Arrive(piece.Bytes);
        }
    }

    private void Send(Peer peer, ReadOnlySpan<byte> bytes, bool isOut)
    {
        if (!peer.IsStream && (peer.IsMuted || Hits(Loss))) return;
        byte[] piece = bytes.ToArray();
        if (piece.Length > 0 && Hits(Mangled)) piece[_random.Next(piece.Length)] ^= (byte)_random.Next(1, 256);
        double due = Delay + Jitter == 0 ? 0 : Now + (Delay + _random.Next(Jitter + 1)) / 1000.0;
        // A stream keeps its order.
        if (peer.IsStream) due = peer.Latest[isOut ? 1 : 0] = Math.Max(due, peer.Latest[isOut ? 1 : 0]);
        _underWay.Enqueue((peer, piece, isOut), (due, _order++));
    }

    private bool Hits(int percent) => percent > 0 && _random.Next(100) < percent;
}
