using System.Collections.Generic;

namespace Zorva.Engine;

public enum RenderFormat
{
    /// <summary>A byte for each of red, green, blue and alpha.</summary>
    Color,
    /// <summary>Also values far above 1.</summary>
    HighRange,
}

/// <summary>A picture that cameras draw and images are copied into. It can be shown like every other texture.</summary>
/// <param name="depth">Bits that tell near from far; without them what is drawn last covers the rest.</param>
public sealed class RenderTexture(int width, int height, int depth = 0, RenderFormat format = RenderFormat.Color) : Texture(width, height)
{
    private const int MostFree = 12;

    public int Depth => depth;
    public RenderFormat Format => format;

    /// <summary>One that was released before, or a new one. It still shows what was drawn last.</summary>
    public static RenderTexture Take(int width, int height, int depth = 0, RenderFormat format = RenderFormat.Color)
    {
        List<RenderTexture> free = World.Current.FreePictures;
        for (int i = free.Count - 1; i >= 0; i--)
        {
            RenderTexture found = free[i];
            if (found.Width != width || found.Height != height || found.Depth != depth || found.Format != format) continue;
            free.RemoveAt(i);
            return found;
        }
        return new RenderTexture(width, height, depth, format) { Repeats = false };
    }

    /// <summary>Leaves it to the next who needs one.</summary>
    public void Release()
    {
        List<RenderTexture> free = World.Current.FreePictures;
        if (free.Contains(this)) return;
        if (free.Count == MostFree) free.RemoveAt(0);
        free.Add(this);
    }

    public void Fill(Color colour) => EngineLoop.Current?.Backend.Fill(this, colour);
}
