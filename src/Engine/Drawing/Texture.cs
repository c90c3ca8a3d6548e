using System;
using System.Buffers.Binary;

namespace Zorva.Engine;

/// <summary>A picture for materials and widgets.</summary>
public class Texture : Asset
{
    /// <summary>Each way. Some graphics cards take more.</summary>
    public const int MostPixels = 8192;

    private protected Texture(int width, int height) => (Width, Height) = (width, height);

    /// <summary>From four bytes a pixel (red, green, blue, alpha), the top row first.</summary>
    public Texture(int width, int height, byte[] pixels) : this(width, height)
    {
        if (pixels.Length != width * height * 4) throw new ArgumentException($"{width} x {height} pixels need {width * height * 4} bytes, not {pixels.Length}", nameof(pixels));
        Pixels = pixels;
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>Absent while the picture is still packed in <see cref="File"/>.</summary>
    public byte[]? Pixels { get; }

    /// <summary>A whole PNG file, unpacked by the back end when it is first drawn.</summary>
    public byte[]? File { get; private init; }

    /// <summary>Beyond its edges the picture starts anew, instead of going on with its last pixel.</summary>
    public bool Repeats { get; set; } = true;

    /// <summary>What the back end made of this texture.</summary>
    public object? Uploaded { get; set; }

    /// <summary>None when the bytes are no PNG file.</summary>
    public static Texture? FromPng(byte[] file)
    {
        ReadOnlySpan<byte> signature = [0x89, (byte)'P', (byte)'N', (byte)'G', 0x0D, 0x0A, 0x1A, 0x0A];
        if (file.Length < 24 || !file.AsSpan().StartsWith(signature)) return null;
        int width = BinaryPrimitives.ReadInt32BigEndian(file.AsSpan(16));
        int height = BinaryPrimitives.ReadInt32BigEndian(file.AsSpan(20));
        return width > 0 && height > 0 ? new Texture(width, height) { File = file } : null;
    }

    /// <summary>Copies the picture, stretched to fit.</summary>
    /// <param name="target">None: the window.</param>
    /// <param name="material">Its shader finds this picture in "_MainTex". None: as it is.</param>
    /// <param name="pass">The number of the shader's pass; -1: all, one over the other.</param>
    public void CopyTo(RenderTexture? target, Material? material = null, int pass = -1)
    {
        if (material != null) material.MainTexture = this;
        EngineLoop.Current?.Backend.Copy(this, target, material, pass);
    }
}
