namespace Zorva.Engine;

public enum NpotSupport { None, Restricted, Full }

/// <summary>Information about the graphics card. The defaults are for running without a window.</summary>
public sealed record GraphicsInfo
{
    public int Id { get; init; }
    public string Name { get; init; } = "None";
    public string Vendor { get; init; } = "None";
    public int VendorId { get; init; }
    /// <summary>The graphics API and its version. The game disables post-processing if this is "OpenGL ES" with a version below 3.</summary>
    public string Version { get; init; } = "OpenGL ES 3.0";
    public int MemoryMegabytes { get; init; }
    /// <summary>The shader version: 10 times the major version plus the minor version.</summary>
    public int ShaderLevel { get; init; } = 35;
    public int MaxTextureSize { get; init; } = 4096;
    /// <summary>The degree of support for textures whose size isn't a power of two.</summary>
    public NpotSupport Npot { get; init; } = NpotSupport.Full;
    public int RenderTargets { get; init; } = 4;
    public bool Textures3D { get; init; } = true;
    public bool ComputeShaders { get; init; }
    public bool ImageEffects { get; init; } = true;
    public bool Instancing { get; init; } = true;
    public bool RenderToCubemap { get; init; } = true;
    public bool Shadows { get; init; } = true;
    public bool SparseTextures { get; init; }
    /// <summary>The display's resolution in pixels.</summary>
    public (int Width, int Height) Display { get; init; } = (1334, 750);
}
