using Zorva.Engine;

namespace Game;

/// <summary>Creates blurred copies of textures, as backgrounds for UI screens.</summary>
public sealed class TextureBlur : Component
{
    public Shader? shader_blur;
    public float blur_radius = 3;
    public int blur_times = 6;

    private Material? _material;

    /// <summary>The blur material. Created on first use, so later changes to the radius have no effect.</summary>
    [NotStored]
    public Material? mat_blur
    {
        get
        {
            if (_material != null || shader_blur == null) return _material;
            _material = new Material(shader_blur);
            _material.SetFloat("_BlurRadius", blur_radius);
            return _material;
        }
    }

    /// <summary>Returns a blurred copy, which the caller must release, or null if the shader is missing.</summary>
    public RenderTexture? GetBlurTexture(Texture source)
    {
        if (mat_blur == null) return null;
        RenderTexture blurred = Take(source);
        source.CopyTo(blurred);
        for (int i = 0; i < blur_times; i++)
        {
            RenderTexture next = Take(source);
            blurred.CopyTo(next, mat_blur);
            blurred.Release();
            blurred = next;
        }
        return blurred;
    }

    public void Blur(Texture? tex, Picture? uiTex)
    {
        if (tex == null) GameUtil.LogError("TextureBlur.Blur: Tex is null !", "", true);
        else if (uiTex == null) GameUtil.LogError("TextureBlur.Blur: uiTex is null !", "", true);
        else uiTex.MainTexture = GetBlurTexture(tex);
    }

    private static RenderTexture Take(Texture source) => RenderTexture.Take(source.Width, source.Height, 16);
}
