using System;

namespace QVEngine;

/// <summary>
/// Repeats the data of each datagram in the next one. If a datagram is lost, its data then arrives with the next one, without waiting for
/// KCP's retransmission timeout. The receiving KCP drops the duplicates.
/// </summary>
/// <param name="mtu">
/// The maximum length of a datagram. If the previous data and the new data don't fit into one datagram, nothing is repeated.
/// </param>
public sealed class KcpRepeater(int mtu)
{
    private readonly byte[] _previous = new byte[mtu], _joined = new byte[mtu];
    private int _length;
    private long _time;

    /// <summary>
    /// Repeats the previous datagram's data in this one, if both fit into a single datagram. In this case, the buffer is replaced with an
    /// internal one, which is valid until the next call.
    /// </summary>
    /// <returns>The length of the datagram to send.</returns>
    public int Join(ref byte[] buffer, int length)
    {
        ReadOnlySpan<byte> datagram = buffer.AsSpan(0, length);
        long now = Environment.TickCount64;
        if (_length > 0 && _length + length <= mtu)
        {
            Span<byte> previous = _previous.AsSpan(0, _length);
            // Adjust the timestamps of the repeated data. Otherwise, the round-trip times that KCP measures would be too long.
            KcpDatagram.MoveTimes(previous, (uint)(now - _time));
            // Put the new datagram last. It contains the latest window size, and the receiver keeps the one that it reads last.
            previous.CopyTo(_joined);
            datagram.CopyTo(_joined.AsSpan(_length));
            buffer = _joined;
            length += _length;
        }
        Keep(datagram);
        _time = now;
        return length;
    }

    /// <summary>
    /// Stores a datagram's data, so that the next datagram can repeat it. Acknowledgements aren't repeated, because that would distort the
    /// measured round-trip time.
    /// </summary>
    private void Keep(ReadOnlySpan<byte> datagram)
    {
        _length = 0;
        while (datagram.Length <= mtu && KcpDatagram.TakePart(ref datagram, out ReadOnlySpan<byte> part))
        {
            if (KcpDatagram.KindOf(part) != KcpDatagram.Push) continue;
            part.CopyTo(_previous.AsSpan(_length));
            _length += part.Length;
        }
    }
}
