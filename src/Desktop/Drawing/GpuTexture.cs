using Raylib_cs;
using Zorva.Engine;

namespace Zorva.Desktop;

internal sealed unsafe class GpuTexture : GpuObject
{
    private readonly uint _id;

    private GpuTexture(Texture texture)
    {
        if (texture.Pixels != null)
        {
            fixed (byte* pixels = texture.Pixels) _id = Rlgl.LoadTexture(pixels, texture.Width, texture.Height, PixelFormat.UncompressedR8G8B8A8, 1);
        }
        else
        {
            Image image = Raylib.LoadImageFromMemory(".png", texture.File);
            if (image.Data == null) EngineLog.Write(LogKind.Error, $"The picture \"{texture.Name}\" is damaged: export it again.");
            else _id = Rlgl.LoadTexture(image.Data, image.Width, image.Height, image.Format, 1);
            Raylib.UnloadImage(image);
        }
        if (_id == 0) return;

        int mipmaps = 1;
        Rlgl.GenTextureMipmaps(_id, texture.Width, texture.Height, PixelFormat.UncompressedR8G8B8A8, &mipmaps);
        Rlgl.TextureParameters(_id, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_MIP_LINEAR);
        Rlgl.TextureParameters(_id, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        int wrap = texture.Repeats ? Rlgl.TEXTURE_WRAP_REPEAT : Rlgl.TEXTURE_WRAP_CLAMP;
        Rlgl.TextureParameters(_id, Rlgl.TEXTURE_WRAP_S, wrap);
        Rlgl.TextureParameters(_id, Rlgl.TEXTURE_WRAP_T, wrap);
    }

    /// <summary>Binds a texture to a slot; none: plain white.</summary>
    public static void Use(Texture? texture, int slot)
    {
        uint id = texture == null ? 0 : ((GpuTexture)(texture.Uploaded ??= new GpuTexture(texture)))._id;
        Rlgl.ActiveTextureSlot(slot);
        Rlgl.EnableTexture(id == 0 ? Rlgl.GetTextureIdDefault() : id);
    }

    protected override void Free() => Rlgl.UnloadTexture(_id);
}
