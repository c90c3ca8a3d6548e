/*
 * Uploads textures when they are first used and binds them to slots for drawing. Use finds or
 * creates the object in the texture's Uploaded, and the constructor takes raw pixels or decodes a
 * PNG, then uploads it with its mipmaps. An Id of 0 means that there is no usable image, and Use
 * then binds white instead.
 */
using System;
using Raylib_cs;
using Zorva.Engine;

namespace Zorva.Desktop;

internal unsafe class GpuTexture : GpuObject
{
    protected GpuTexture(uint id) => Id = id;

    private GpuTexture(Texture texture)
    {
        if (texture.Pixels != null)
        {
            Id = Load(texture.Pixels, texture.Width, texture.Height);
        }
        else
        {
            Image image = Raylib.LoadImageFromMemory(".png", texture.File);
            // Mipmaps.Of expects four bytes per pixel, so images without alpha must be converted
            // before their length is calculated below.
            Raylib.ImageFormat(ref image, PixelFormat.UncompressedR8G8B8A8);
            if (image.Data == null) EngineLog.Write(LogKind.Error, $"The image \"{texture.Name}\" is corrupted. Export it again.");
            else Id = Load(new ReadOnlySpan<byte>(image.Data, image.Width * image.Height * 4), image.Width, image.Height);
            Raylib.UnloadImage(image);
        }
        // The object is still stored in Uploaded, so a corrupted image is decoded and reported
        // once, not in each frame.
        if (Id == 0) return;

        Rlgl.TextureParameters(Id, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_MIP_LINEAR);
        Rlgl.TextureParameters(Id, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        int wrap = texture.Repeats ? Rlgl.TEXTURE_WRAP_REPEAT : Rlgl.TEXTURE_WRAP_CLAMP;
        Rlgl.TextureParameters(Id, Rlgl.TEXTURE_WRAP_S, wrap);
        Rlgl.TextureParameters(Id, Rlgl.TEXTURE_WRAP_T, wrap);
    }

    protected uint Id { get; }

    /// <summary>Binds a texture to a slot, or a white texture if <paramref name="texture"/> is null.</summary>
    public static void Use(Texture? texture, int slot)
    {
        // Render textures need their own case, because their Uploaded holds a GpuRenderTexture and
        // they have no image to decode.
        uint id = texture switch
        {
            null => 0,
            RenderTexture picture => GpuRenderTexture.Of(picture).Id,
            _ => ((GpuTexture)(texture.Uploaded ??= new GpuTexture(texture))).Id,
        };
        Rlgl.ActiveTextureSlot(slot);
        // Raylib's default texture is a white pixel.
        Rlgl.EnableTexture(id == 0 ? Rlgl.GetTextureIdDefault() : id);
    }

    private static uint Load(ReadOnlySpan<byte> picture, int width, int height)
    {
        (byte[] pixels, int count) = Mipmaps.Of(picture, width, height);
        fixed (byte* data = pixels) return Rlgl.LoadTexture(data, width, height, PixelFormat.UncompressedR8G8B8A8, count);
    }

    protected override void Free() => Rlgl.UnloadTexture(Id);
}
