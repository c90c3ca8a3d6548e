using System;
using System.Buffers.Binary;

namespace QVEngine;

/// <summary>Reads what KCP sends: a datagram holds parts, each a header and the piece of a message behind it.</summary>
public static class KcpDatagram
{
    public const int HeaderLength = 24;
    public const byte Push = 81, Acknowledgement = 82;

    /// <summary>Takes the first part off a datagram. False when there is no whole one.</summary>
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

    /// <summary>When it left, by its sender's clock in milliseconds. An acknowledgement names it again.</summary>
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
