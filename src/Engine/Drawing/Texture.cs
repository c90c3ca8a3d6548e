using System;
using System.Buffers.Binary;

namespace Zorva.Engine;

/// <summary>An image for materials and widgets.</summary>
public class Texture : Asset
{
    /// <summary>The maximum width and height that all graphics cards support.</summary>
    public const int MaxPixels = 8192;

    private protected Texture(int width, int height) => (Width, Height) = (width, height);

    /// <summary>Creates a texture from RGBA pixels, starting with the top row.</summary>
    public Texture(int width, int height, byte[] pixels) : this(width, height)
    {
        if (pixels.Length != width * height * 4) throw new ArgumentException($"{width} x {height} pixels need {width * height * 4} bytes, not {pixels.Length}", nameof(pixels));
        Pixels = pixels;
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>The RGBA pixels. Null if the image is still compressed in <see cref="File"/>.</summary>
    public byte[]? Pixels { get; }

    /// <summary>
    /// The image as a PNG file, which the graphics backend decodes when the texture is first drawn. Null if <see cref="Pixels"/> is set.
    /// </summary>
    public byte[]? File { get; private init; }

    /// <summary>Whether the image is tiled beyond its edges. Otherwise, its edge pixels are extended outwards.</summary>
    public bool Repeats { get; set; } = true;

    /// <summary>The graphics backend's data for this texture.</summary>
    public object? Uploaded { get; set; }

    /// <summary>Creates a texture from the contents of a PNG file. Returns null if they don't start with a valid PNG header.</summary>
    public static Texture? FromPng(byte[] file)
    {
        ReadOnlySpan<byte> signature = [0x89, (byte)'P', (byte)'N', (byte)'G', 0x0D, 0x0A, 0x1A, 0x0A];
        if (file.Length < 24 || !file.AsSpan().StartsWith(signature)) return null;
        int width = BinaryPrimitives.ReadInt32BigEndian(file.AsSpan(16));
        int height = BinaryPrimitives.ReadInt32BigEndian(file.AsSpan(20));
        return width > 0 && height > 0 ? new Texture(width, height) { File = file } : null;
    }

    /// <summary>Copies the image, stretched to the target's size.</summary>
    /// <param name="target">The target, or null for the window.</param>
    /// <param name="material">A material whose shader reads this image from "_MainTex", or null for a plain copy.</param>
    /// <param name="pass">The shader's pass, or -1 to apply all of them one after another.</param>
    public void CopyTo(RenderTexture? target, Material? material = null, int pass = -1)
    {
        if (material != null) material.MainTexture = this;
        EngineLoop.Current?.Backend.Copy(this, target, material, pass);
    }
}
