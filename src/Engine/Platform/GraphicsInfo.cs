namespace Zorva.Engine;

public enum NpotSupport { None, Restricted, Full }

/// <summary>What draws the game. The defaults describe a run without a window.</summary>
public sealed record GraphicsInfo
{
    public int Id { get; init; }
    public string Name { get; init; } = "None";
    public string Vendor { get; init; } = "None";
    public int VendorId { get; init; }
    /// <summary>Begins with "OpenGL ES 3", which the game reads.</summary>
    public string Version { get; init; } = "OpenGL ES 3.0";
    public int MemoryMegabytes { get; init; }
    /// <summary>Major version times ten plus minor version of the shader language.</summary>
    public int ShaderLevel { get; init; } = 35;
    public int MaxTextureSize { get; init; } = 4096;
    /// <summary>Textures whose sides are not powers of two.</summary>
    public NpotSupport Npot { get; init; } = NpotSupport.Full;
    public int RenderTargets { get; init; } = 4;
    public bool Textures3D { get; init; } = true;
    public bool ComputeShaders { get; init; }
    public bool ImageEffects { get; init; } = true;
    public bool Instancing { get; init; } = true;
    public bool RenderToCubemap { get; init; } = true;
    public bool Shadows { get; init; } = true;
    public bool SparseTextures { get; init; }
    /// <summary>Width and height of the display in pixels.</summary>
    public (int Width, int Height) Display { get; init; } = (1334, 750);
}
