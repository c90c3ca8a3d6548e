using System;
using System.Buffers.Binary;

namespace QVEngine;

/// <summary>Parses KCP datagrams. A datagram consists of one or more segments, each with a 24-byte header followed by data.</summary>
public static class KcpDatagram
{
    public const int HeaderLength = 24;
    public const byte Push = 81, Acknowledgement = 82;

    /// <summary>Removes the first segment from a datagram. Returns false if the datagram doesn't start with a complete segment.</summary>
    public static bool TakePart(ref ReadOnlySpan<byte> datagram, out ReadOnlySpan<byte> part)
    {
        part = default;
        if (datagram.Length < HeaderLength) return false;
        uint length = BinaryPrimitives.ReadUInt32LittleEndian(datagram[20..]);
        if (length > datagram.Length - HeaderLength) return false;
        part = datagram[..(HeaderLength + (int)length)];
        datagram = datagram[part.Length..];
        return true;
    }

    public static byte KindOf(ReadOnlySpan<byte> part) => part[4];

    /// <summary>
    /// Returns when a data segment was sent, in milliseconds of the sender's clock. For an acknowledgement, returns the timestamp of the
    /// acknowledged segment.
    /// </summary>
    public static uint TimeOf(ReadOnlySpan<byte> part) => BinaryPrimitives.ReadUInt32LittleEndian(part[8..]);

    public static void MoveTimes(Span<byte> datagram, uint by)
    {
        while (datagram.Length >= HeaderLength)
        {
            BinaryPrimitives.WriteUInt32LittleEndian(datagram[8..], TimeOf(datagram) + by);
            datagram = datagram[(HeaderLength + (int)BinaryPrimitives.ReadUInt32LittleEndian(datagram[20..]))..];
        }
    }
}
