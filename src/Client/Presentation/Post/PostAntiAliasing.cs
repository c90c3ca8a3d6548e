/*
 * Copies the image through the material of the selected FXAA variant. Choosing another mode runs
 * CheckResources, which creates that variant's material if needed and disables the effect if its
 * shader is missing, so the shaders must be assigned before the mode is changed.
 */
using Zorva.Engine;

namespace Game;

public enum AntiAliasingMode { FXAA2, FXAA1PresetA, FXAA1PresetB }

/// <summary>Post-process anti-aliasing (FXAA) in one of three variants.</summary>
public sealed class PostAntiAliasing : PostEffectBase
{
    public Shader? shader_FXAA2, shader_FXAA1PresetA, shader_FXAA1PresetB;
    public Material? material_FXAA2, material_FXAA1PresetA, material_FXAA1PresetB;

    public AntiAliasingMode mode
    {
        get;
        set
        {
            if (value == field) return;
            field = value;
            CheckResources();
        }
    } = AntiAliasingMode.FXAA1PresetA;

    /// <summary>
    /// Returns a reference to the field itself, so that CheckShader can store a new material in it.
    /// Switching back to a variant reuses its material if the shader is still the same.
    /// </summary>
    private ref Material? CurrentMaterial
    {
        get
        {
            if (mode == AntiAliasingMode.FXAA2) return ref material_FXAA2;
            if (mode == AntiAliasingMode.FXAA1PresetB) return ref material_FXAA1PresetB;
            return ref material_FXAA1PresetA;
        }
    }

    public override bool CheckResources()
    {
        Shader? shader = mode switch
        {
            AntiAliasingMode.FXAA2 => shader_FXAA2,
            AntiAliasingMode.FXAA1PresetB => shader_FXAA1PresetB,
            _ => shader_FXAA1PresetA,
        };
        return CheckShader(shader, ref CurrentMaterial);
    }

    protected override void OnImage(RenderTexture image, RenderTexture? target) => image.CopyTo(target, CurrentMaterial, 0);
}
