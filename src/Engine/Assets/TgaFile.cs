using System;

namespace Zorva.Engine;

/// <summary>Pictures of 24 or 32 bits a pixel, plain or packed in runs of equal pixels.</summary>
internal static class TgaFile
{
    private const int HeaderSize = 18, PlainKind = 2, PackedKind = 10, TopRowFirst = 0x20;

    /// <summary>None for files of other kinds and for broken ones.</summary>
    public static Texture? Read(ReadOnlySpan<byte> file)
    {
        if (file.Length < HeaderSize || file[2] is not (PlainKind or PackedKind) || file[16] is not (24 or 32)) return null;
        int width = file[12] | file[13] << 8, height = file[14] | file[15] << 8, size = file[16] / 8;
        bool isPacked = file[2] == PackedKind, startsAtTop = (file[17] & TopRowFirst) != 0;
        ReadOnlySpan<byte> rest = file[Math.Min(HeaderSize + file[0], file.Length)..];
        byte[] pixels = new byte[width * height * 4];
        // How many pixels the current run still gives, and whether they are all alike.
        int run = isPacked ? 0 : width * height;
        bool isRepeated = false;
        for (int i = 0; i < width * height; i++)
        {
            if (run == 0)
            {
                if (rest.IsEmpty) return null;
                (run, isRepeated) = ((rest[0] & 0x7F) + 1, rest[0] > 0x7F);
                rest = rest[1..];
            }
            if (rest.Length < size) return null;
            int row = startsAtTop ? i / width : height - 1 - i / width;
            Span<byte> pixel = pixels.AsSpan((row * width + i % width) * 4, 4);
            (pixel[0], pixel[1], pixel[2], pixel[3]) = (rest[2], rest[1], rest[0], size == 4 ? rest[3] : (byte)255);
            run--;
            if (!isRepeated || run == 0) rest = rest[size..];
        }
        return new Texture(width, height, pixels);
    }
}
