/*
 * Turns integers of one, two, four or eight bytes into bytes and back through two loops, Write and
 * Read, to which the typed methods pass their width and byte order. Check guards these loops and
 * the array copies: it logs a failed length test and returns the outcome, so that its caller can
 * stop before touching the array. The class keeps no state, so threads that share an array need
 * their own locking.
 */
using System;
using System.Runtime.CompilerServices;

namespace Game;

/// <summary>
/// Reads and writes big-endian and little-endian integers in byte arrays. If an array is too short, the methods log an error. Write methods
/// then leave the array unchanged, and read methods return 0.
/// </summary>
public static class DataConverter
{
    public static void WriteByte(byte[] data, int nStart, byte s) => Write(data, nStart, 1, s, true);
    /// <summary>
    /// Widening a negative value to long fills the upper bytes with ones, but only the low two are
    /// stored: -2 becomes FF FE in big-endian order.
    /// </summary>
    public static void WriteShort(byte[] data, int nStart, short s, bool bBigEndian) => Write(data, nStart, 2, s, bBigEndian);
    public static void WriteUShort(byte[] data, int nStart, ushort s, bool bBigEndian) => Write(data, nStart, 2, s, bBigEndian);
    public static void WriteInt(byte[] data, int nStart, int s, bool bBigEndian) => Write(data, nStart, 4, s, bBigEndian);
    public static void WriteUInt(byte[] data, int nStart, uint s, bool bBigEndian) => Write(data, nStart, 4, s, bBigEndian);
    public static void WriteLong(byte[] data, int nStart, long s, bool bBigEndian) => Write(data, nStart, 8, s, bBigEndian);
    public static void WriteUlong(byte[] data, int nStart, ulong s, bool bBigEndian) => Write(data, nStart, 8, (long)s, bBigEndian);

    public static byte ReadByte(byte[] data, int nStart) => (byte)Read(data, nStart, 1, true);
    /// <summary>
    /// Read returns 65534 for the bytes FF FE; the cast keeps these 16 bits and makes them -2.
    /// </summary>
    public static short ReadShort(byte[] data, int nStart, bool bBigEndian) => (short)Read(data, nStart, 2, bBigEndian);
    public static ushort ReadUShort(byte[] data, int nStart, bool bBigEndian) => (ushort)Read(data, nStart, 2, bBigEndian);
    public static int ReadInt(byte[] data, int nStart, bool bBigEndian) => (int)Read(data, nStart, 4, bBigEndian);
    public static uint ReadUInt(byte[] data, int nStart, bool bBigEndian) => (uint)Read(data, nStart, 4, bBigEndian);
    public static long ReadLong(byte[] data, int nStart, bool bBigEndian) => (long)Read(data, nStart, 8, bBigEndian);
    public static ulong ReadUlong(byte[] data, int nStart, bool bBigEndian) => Read(data, nStart, 8, bBigEndian);

    public static void WriteBytes(byte[] data, int nStart, byte[] s)
    {
        if (Check(nStart <= data.Length - s.Length)) s.CopyTo(data, nStart);
    }

    /// <summary>Copies the range [start, end) of <paramref name="src"/> to the beginning of <paramref name="dest"/>.</summary>
    public static void CopyBytes(byte[] dest, byte[] src, int start, int end)
    {
        // The end is exclusive: start 2 and end 6 copy four bytes.
        if (Check(dest.Length >= end - start)) Array.Copy(src, start, dest, 0, end - start);
    }

    public static void ReadBytesTo(byte[] dataSrc, byte[] dataDst, int nStart, int nCount)
    {
        if (Check(nStart <= dataSrc.Length - nCount && nCount <= dataDst.Length, "src buf length is too small or dst buf length is less than 'nCount'!"))
            Array.Copy(dataSrc, nStart, dataDst, 0, nCount);
    }

    public static void ClearBytes(byte[] buf) => Array.Clear(buf);

    public static void ClearBytes(byte[] buf, int start, int end) => Array.Clear(buf, start, end - start);

    private static void Write(byte[] data, int nStart, int width, long value, bool bigEndian, [CallerMemberName] string operation = "")
    {
        // Adding the width to a huge nStart could overflow to a negative sum and pass the test, so
        // it is subtracted from the length instead. With 10 bytes and width 4, the last valid
        // start is 6.
        if (!Check(nStart <= data.Length - width, operation: operation)) return;
        Span<byte> bytes = data.AsSpan(nStart, width);
        // The lowest byte comes off first. For 0x1234 in big-endian order, 0x34 goes to index 1,
        // then 0x12 to index 0.
        for (int i = 0; i < width; i++, value >>= 8) bytes[bigEndian ? width - 1 - i : i] = (byte)value;
    }

    private static ulong Read(byte[] data, int nStart, int width, bool bigEndian, [CallerMemberName] string operation = "")
    {
        if (!Check(nStart <= data.Length - width, operation: operation)) return 0;
        ulong value = 0;
        ReadOnlySpan<byte> bytes = data.AsSpan(nStart, width);
        // Starts with the most significant byte: 12 34 gives 0x1234 in big-endian order and 0x3412
        // in little-endian order.
        for (int i = 0; i < width; i++) value = value << 8 | bytes[bigEndian ? i : width - 1 - i];
        return value;
    }

    /// <summary>
    /// Write and Read pass on their own caller's name, so the log shows the public method, such as
    /// WriteInt.
    /// </summary>
    private static bool Check(bool fits, string message = "buf is too small!", [CallerMemberName] string operation = "")
    {
        if (!fits) GameUtil.LogError("DataConverter." + operation + ": " + message, GameUtil.CHANNEL_COMMON, true);
        return fits;
    }
}
