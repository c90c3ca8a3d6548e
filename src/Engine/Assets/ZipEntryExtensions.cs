using System;
using System.IO;
using System.IO.Compression;

namespace Zorva.Engine;

/// <summary>
/// Reads zip entries and verifies their checksums, which .NET itself doesn't do. Throws an <see cref="InvalidDataException"/> if an entry
/// is corrupted.
/// </summary>
public static class ZipEntryExtensions
{
    // The maximum compression ratio of the deflate algorithm.
    private const int MaxCompressionRatio = 1032;

    private static readonly uint[] s_sums = Sums();

    public static byte[] ReadAll(this ZipArchiveEntry entry)
    {
        using Stream data = entry.Open();
        // The uncompressed length may be forged, so check that it is plausible before allocating that much memory. The compressed length was
        // already checked when the archive was opened.
        if (entry.Length > entry.CompressedLength * MaxCompressionRatio) throw Damaged(entry);
        byte[] bytes = new byte[entry.Length];
        data.ReadExactly(bytes);
        if (~Add(uint.MaxValue, bytes) != entry.Crc32) throw Damaged(entry);
        return bytes;
    }

    public static void CopyTo(this ZipArchiveEntry entry, Stream output)
    {
        using Stream data = entry.Open();
        Span<byte> buffer = stackalloc byte[1024];
        uint sum = uint.MaxValue;
        for (int count = data.Read(buffer); count > 0; count = data.Read(buffer))
        {
            sum = Add(sum, buffer[..count]);
            output.Write(buffer[..count]);
        }
        if (~sum != entry.Crc32) throw Damaged(entry);
    }

    private static InvalidDataException Damaged(ZipArchiveEntry entry) => new($"The entry {entry.FullName} is damaged.");

    private static uint Add(uint sum, ReadOnlySpan<byte> bytes)
    {
        foreach (byte b in bytes) sum = s_sums[(byte)sum ^ b] ^ (sum >> 8);
        return sum;
    }

    private static uint[] Sums()
    {
        uint[] sums = new uint[256];
        for (uint i = 0; i < sums.Length; i++)
        {
            uint sum = i;
            for (int bit = 0; bit < 8; bit++) sum = (sum >> 1) ^ ((sum & 1) * 0xEDB88320);
            sums[i] = sum;
        }
        return sums;
    }
}
