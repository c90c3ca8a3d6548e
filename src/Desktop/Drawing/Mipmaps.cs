using System;
using System.Numerics;

namespace Zorva.Desktop;

/// <summary>
/// Makes the smaller copies of a picture that are shown from afar. The graphics card could, but only after all that it draws
/// is finished: a texture that first shows in the middle of a battle would hold it up.
/// </summary>
internal static class Mipmaps
{
    private const int Channels = 4;

    /// <summary>The picture with its copies behind it, each half as wide and high, down to a single pixel.</summary>
    public static (byte[] Pixels, int Count) Of(ReadOnlySpan<byte> picture, int width, int height)
    {
        int count = BitOperations.Log2((uint)Math.Max(width, height)) + 1, length = 0;
        for (int i = 0; i < count; i++) length += Math.Max(width >> i, 1) * Math.Max(height >> i, 1) * Channels;
        byte[] pixels = new byte[length];
        picture.CopyTo(pixels);
        int at = 0;
        for (int i = 1; i < count; i++)
        {
            int next = at + width * height * Channels;
            Halve(pixels.AsSpan(at, next - at), width, height, pixels.AsSpan(next));
            (at, width, height) = (next, Math.Max(width / 2, 1), Math.Max(height / 2, 1));
        }
        return (pixels, count);
    }

    private static void Halve(ReadOnlySpan<byte> from, int width, int height, Span<byte> to)
    {
        // Where only one pixel is left on a side, it counts twice.
        int right = width > 1 ? Channels : 0, below = height > 1 ? width * Channels : 0, at = 0;
        for (int y = 0; y < Math.Max(height / 2, 1); y++)
        {
            for (int x = 0; x < Math.Max(width / 2, 1); x++)
            {
                ReadOnlySpan<byte> corner = from[((2 * y * width + 2 * x) * Channels)..];
                for (int i = 0; i < Channels; i++) to[at++] = (byte)((corner[i] + corner[right + i] + corner[below + i] + corner[below + right + i] + 2) / 4);
            }
        }
    }
}
