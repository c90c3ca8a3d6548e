/*
 * Pairs a colour texture with a frame buffer that draws into it. Load creates the texture for the
 * base constructor, then this constructor attaches it and, if the picture asks for one, a depth
 * buffer. Of does this on first use and keeps the result in the picture's Uploaded, so later calls
 * return the same object.
 */
using Raylib_cs;
using Zorva.Engine;

namespace Zorva.Desktop;

/// <summary>A texture that can be rendered to. Its first row is the top one, as in all of the engine's textures.</summary>
internal sealed unsafe class GpuRenderTexture : GpuTexture
{
    private readonly uint _depth;

    private GpuRenderTexture(RenderTexture picture) : base(Load(picture))
    {
        Clamp(Id);
        Buffer = Rlgl.LoadFramebuffer();
        Rlgl.FramebufferAttach(Buffer, Id, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        if (picture.Depth > 0)
        {
            // The last argument asks for a renderbuffer, which must match the attachment type
            // below. Shaders can't sample it.
            _depth = Rlgl.LoadTextureDepth(picture.Width, picture.Height, true);
            Rlgl.FramebufferAttach(Buffer, _depth, FramebufferAttachType.Depth, FramebufferAttachTextureType.Renderbuffer, 0);
        }
        Rlgl.DisableFramebuffer();
    }

    public uint Buffer { get; }

    public static GpuRenderTexture Of(RenderTexture picture) => (GpuRenderTexture)(picture.Uploaded ??= new GpuRenderTexture(picture));

    protected override void Free()
    {
        // This also frees the depth buffer.
        Rlgl.UnloadFramebuffer(Buffer);
        // Unloading the frame buffer leaves its colour texture alive, so the base class frees
        // that.
        base.Free();
    }

    private static uint Load(RenderTexture picture) => Rlgl.LoadTexture(null, picture.Width, picture.Height,
        picture.Format == RenderFormat.HighRange ? PixelFormat.UncompressedR16G16B16A16 : PixelFormat.UncompressedR8G8B8A8, 1);

    private static void Clamp(uint id)
    {
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_WRAP_S, Rlgl.TEXTURE_WRAP_CLAMP);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_WRAP_T, Rlgl.TEXTURE_WRAP_CLAMP);
    }
}
