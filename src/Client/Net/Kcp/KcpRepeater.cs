using System;

namespace QVEngine;

/// <summary>
/// Says what a datagram said once more along with the next one. What got lost is then there a moment later, and not only when
/// KCP misses its acknowledgement, for which a battle would stand still. The receiver's KCP leaves out what it has.
/// </summary>
/// <param name="mtu">The longest datagram that may be sent.</param>
public sealed class KcpRepeater(int mtu)
{
    private readonly byte[] _said = new byte[mtu], _joined = new byte[mtu];
    private int _length;
    private long _time;

    /// <summary>Exchanges a datagram for the one to send in its place, which stays as it is until the next call.</summary>
    /// <returns>The length of that.</returns>
    public int Join(ref byte[] buffer, int length)
    {
        ReadOnlySpan<byte> datagram = buffer.AsSpan(0, length);
        long now = Environment.TickCount64;
        if (_length > 0 && _length + length <= mtu)
        {
            Span<byte> said = _said.AsSpan(0, _length);
            // Else their acknowledgements would count as ones that took so much longer.
            KcpDatagram.MoveTimes(said, (uint)(now - _time));
            // The newest word on what the sender has, and takes, comes last.
            said.CopyTo(_joined);
            datagram.CopyTo(_joined.AsSpan(_length));
            buffer = _joined;
            length += _length;
        }
        Keep(datagram);
        _time = now;
        return length;
    }

    /// <summary>Only the pieces of messages: acknowledgements tell how long the way is, and would tell it wrongly.</summary>
    private void Keep(ReadOnlySpan<byte> datagram)
    {
        _length = 0;
        while (datagram.Length <= mtu && KcpDatagram.TakePart(ref datagram, out ReadOnlySpan<byte> part))
        {
            if (KcpDatagram.KindOf(part) != KcpDatagram.Push) continue;
            part.CopyTo(_said.AsSpan(_length));
            _length += part.Length;
        }
    }
}
