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
            fixed (byte* pixels = texture.Pixels) Id = Rlgl.LoadTexture(pixels, texture.Width, texture.Height, PixelFormat.UncompressedR8G8B8A8, 1);
        }
        else
        {
            Image image = Raylib.LoadImageFromMemory(".png", texture.File);
            if (image.Data == null) EngineLog.Write(LogKind.Error, $"The picture \"{texture.Name}\" is damaged: export it again.");
            else Id = Rlgl.LoadTexture(image.Data, image.Width, image.Height, image.Format, 1);
            Raylib.UnloadImage(image);
        }
        if (Id == 0) return;

        int mipmaps = 1;
        Rlgl.GenTextureMipmaps(Id, texture.Width, texture.Height, PixelFormat.UncompressedR8G8B8A8, &mipmaps);
        Rlgl.TextureParameters(Id, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_MIP_LINEAR);
        Rlgl.TextureParameters(Id, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        int wrap = texture.Repeats ? Rlgl.TEXTURE_WRAP_REPEAT : Rlgl.TEXTURE_WRAP_CLAMP;
        Rlgl.TextureParameters(Id, Rlgl.TEXTURE_WRAP_S, wrap);
        Rlgl.TextureParameters(Id, Rlgl.TEXTURE_WRAP_T, wrap);
    }

    protected uint Id { get; }

    /// <summary>Binds a texture to a slot; none: plain white.</summary>
    public static void Use(Texture? texture, int slot)
    {
        uint id = texture switch
        {
            null => 0,
            RenderTexture picture => GpuPicture.Of(picture).Id,
            _ => ((GpuTexture)(texture.Uploaded ??= new GpuTexture(texture))).Id,
        };
        Rlgl.ActiveTextureSlot(slot);
        Rlgl.EnableTexture(id == 0 ? Rlgl.GetTextureIdDefault() : id);
    }

    protected override void Free() => Rlgl.UnloadTexture(Id);
}
