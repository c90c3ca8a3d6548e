using System;
using System.Numerics;
using Zorva.Engine;

namespace Game;

/// <summary>A bloom effect: bright areas glow beyond their edges. The glow is the sum of blurred images at several resolutions.</summary>
public sealed class PostBloom : PostEffectBase
{
    private const int Levels = 4;

    // The indices of the shader's passes.
    private const int Bright = 0, Blur = 1, Combine = 2;

    private static readonly int s_luminanceThreshold = Shader.PropertyId("_LuminanceThreshold");
    private static readonly int s_blurRadius = Shader.PropertyId("_BlurRadius");
    private static readonly int s_bloomScale = Shader.PropertyId("_BloomScale");
    private static readonly int s_bloom = Shader.PropertyId("_Bloom");

    public Shader? shader;
    public Material? material;

    /// <summary>
    /// Two textures for each resolution level, because each blur step reads one and writes the other. Level i uses the textures i and
    /// i + <see cref="Levels"/>.
    /// </summary>
    public readonly RenderTexture?[] blurTextures = new RenderTexture?[2 * Levels];

    /// <summary>For each resolution level, the size of the screen divided by the size of the level's textures.</summary>
    public int[] blurTexturesScale = [4, 8, 16, 32];

    /// <summary>The intensity of the glow from each resolution level.</summary>
    public float[] bloomScales = [0.25f, 0.25f, 0.25f, 0.25f];

    /// <summary>
    /// Two textures for adding up the glow of all resolution levels. Each step reads the sum from one and writes the new sum to the other.
    /// </summary>
    public readonly RenderTexture?[] bloomTextures = new RenderTexture?[2];

    public float blurTimes = 2;
    public float blurRadius = 1;
    public float luminanceThreshold = 0.4f;
    public float blurScale = 1.2f;

    public override bool CheckResources() => CheckShader(shader, ref material);

    public override void FilterRenderTexture(bool bo)
    {
        for (int i = 0; i < blurTextures.Length; i++) Exchange(ref blurTextures[i], bo, blurTexturesScale[i % Levels]);
        for (int i = 0; i < bloomTextures.Length; i++) Exchange(ref bloomTextures[i], bo, blurTexturesScale[0]);
    }

    private static void Exchange(ref RenderTexture? picture, bool isNeeded, int scale)
    {
        Vector2 screen = Device.ScreenSize;
        if (isNeeded) picture ??= RenderTexture.Take(Math.Max((int)screen.X / scale, 1), Math.Max((int)screen.Y / scale, 1));
        else
        {
            picture?.Release();
            picture = null;
        }
    }

    protected override void OnImage(RenderTexture image, RenderTexture? target)
    {
        if (material == null)
        {
            image.CopyTo(target);
            return;
        }
        int now = 0;
        bloomTextures[now]!.Fill(Color.Clear);
        for (int level = 0; level < Levels; level++)
        {
            RenderTexture blurred = BlurLevel(level, image, material);
            material.SetFloat(s_bloomScale, bloomScales[level]);
            material.SetTexture(s_bloom, blurred);
            bloomTextures[now]!.CopyTo(bloomTextures[1 - now], material, Combine);
            now = 1 - now;
        }
        material.SetFloat(s_bloomScale, blurScale);
        material.SetTexture(s_bloom, bloomTextures[now]);
        image.CopyTo(target, material, Combine);
    }

    private RenderTexture BlurLevel(int level, RenderTexture image, Material material)
    {
        RenderTexture picture = blurTextures[level]!, other = blurTextures[level + Levels]!;
        picture.Fill(Color.Clear);
        if (level > 0) blurTextures[level - 1]!.CopyTo(picture);
        else
        {
            material.SetFloat(s_luminanceThreshold, luminanceThreshold);
            image.CopyTo(picture, material, Bright);
        }
        for (int i = 1; i <= MathF.Ceiling(blurTimes); i++)
        {
            material.SetFloat(s_blurRadius, i * blurRadius);
            picture.CopyTo(other, material, Blur);
            (picture, other) = (other, picture);
        }
        return picture;
    }
}
