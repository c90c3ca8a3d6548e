/*
 * Hands hdrTerm to the material anew for each image that OnImage copies, so a changed value takes
 * effect with the next image.
 */
using Zorva.Engine;

namespace Game;

/// <summary>Changes the brightness of the whole image.</summary>
public sealed class PostHdr : PostEffectBase
{
    public Shader? shader;
    public Material? material;
    public float hdrTerm = 1;

    public override bool CheckResources() => CheckShader(shader, ref material);

    protected override void OnImage(RenderTexture image, RenderTexture? target)
    {
        material?.SetFloat("_HdrTerm", hdrTerm);
        image.CopyTo(target, material, 0);
    }
}
