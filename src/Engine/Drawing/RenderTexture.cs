using System.Collections.Generic;

namespace Zorva.Engine;

public enum RenderFormat
{
    /// <summary>One byte each for red, green, blue and alpha.</summary>
    Color,
    /// <summary>High dynamic range, for values above 1.</summary>
    HighRange,
}

/// <summary>A texture that cameras can render into.</summary>
/// <param name="depth">Bits per pixel of the depth buffer. If 0, there is no depth buffer, and later draw calls always cover earlier ones.</param>
public sealed class RenderTexture(int width, int height, int depth = 0, RenderFormat format = RenderFormat.Color) : Texture(width, height)
{
    private const int MaxFree = 12;

    public int Depth => depth;
    public RenderFormat Format => format;

    /// <summary>Rents a texture from a pool. It may still contain an old image.</summary>
    public static RenderTexture Take(int width, int height, int depth = 0, RenderFormat format = RenderFormat.Color)
    {
        List<RenderTexture> free = World.Current.FreeRenderTextures;
        for (int i = free.Count - 1; i >= 0; i--)
        {
            RenderTexture found = free[i];
            if (found.Width != width || found.Height != height || found.Depth != depth || found.Format != format) continue;
            free.RemoveAt(i);
            return found;
        }
        return new RenderTexture(width, height, depth, format) { Repeats = false };
    }

    /// <summary>Returns the texture to the pool.</summary>
    public void Release()
    {
        List<RenderTexture> free = World.Current.FreeRenderTextures;
        if (free.Contains(this)) return;
        if (free.Count == MaxFree) free.RemoveAt(0);
        free.Add(this);
    }

    public void Fill(Color colour) => EngineLoop.Current?.Backend.Fill(this, colour);
}
