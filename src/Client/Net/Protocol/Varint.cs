using System;
using System.IO;

namespace com.quorvanel.zorva.protocol.game;

/// <summary>Variable-length integers: seven bits per byte, lowest bits first. The top bit is set if another byte follows.</summary>
internal static class Varint
{
    public static void Write(Stream stream, ulong number)
    {
        for (; number > 127; number >>= 7) stream.WriteByte((byte)(number | 128));
        stream.WriteByte((byte)number);
    }

    /// <summary>Reads a number. Returns false if it is incomplete or too long.</summary>
    public static bool TryRead(ReadOnlySpan<byte> bytes, ref int at, out ulong number)
    {
        number = 0;
        for (int shift = 0; shift < 70 && at < bytes.Length; shift += 7)
        {
            byte part = bytes[at++];
            number |= (ulong)(part & 127) << shift;
            if (part < 128) return true;
        }
        return false;
    }
}
