using System;
using System.Numerics;

namespace Zorva.Desktop;

/// <summary>
/// Generates mipmaps on the CPU. On the GPU, this would have to wait for all pending draw calls, so the game would stutter whenever a new
/// texture appears during a battle.
/// </summary>
internal static class Mipmaps
{
    private const int Channels = 4;

    /// <summary>
    /// Returns the image, followed by its mipmaps. Each is half as wide and high as the previous one, down to a single pixel.
    /// </summary>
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
        // Each new pixel is the average of four. If the image is only one pixel wide or high, the same pixels count twice.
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
