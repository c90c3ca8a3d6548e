using Zorva.Engine;

namespace Game;

/// <summary>An effect on the whole picture. It switches itself off where it can't work.</summary>
public class PostEffectBase : ImageEffect
{
    public bool isSupported;

    private string Who => $"{Name} ({GetType().Name})";

    protected override void OnStart()
    {
        CheckResources();
        // Without its shader it has just switched itself off.
        if (isSupported && Enabled) FilterRenderTexture(true);
    }

    protected override void OnEnable()
    {
        if (isSupported) FilterRenderTexture(true);
    }

    protected override void OnDisable() => FilterRenderTexture(false);

    /// <summary>Makes what the effect needs, and tells whether it can work.</summary>
    public virtual bool CheckResources()
    {
        EngineLog.Write(LogKind.Warning, $"CheckResources () for {Who} should be overwritten.", this);
        CheckSupport(false);
        return isSupported;
    }

    /// <summary>All that an effect with one shader needs.</summary>
    protected bool CheckShader(Shader? shader, ref Material? material)
    {
        CheckSupport(false);
        material = CheckMaterial(shader, material);
        if (!isSupported) ReportAutoDisable();
        return isSupported;
    }

    /// <summary>Takes the pictures that it works with, or gives them back.</summary>
    public virtual void FilterRenderTexture(bool bo) { }

    protected override void OnImage(RenderTexture image, RenderTexture? target) => image.CopyTo(target);

    public bool CheckSupport(bool needDepth)
    {
        isSupported = Device.Graphics.ImageEffects;
        if (!isSupported) NotSupported();
        else if (needDepth) Owner.Get<Camera>()?.KeepsDepth = true;
        return isSupported;
    }

    /// <summary>The material as it is, or a new one where that was not made of this shader.</summary>
    public Material? CheckMaterial(Shader? shader, Material? material)
    {
        if (shader == null)
        {
            EngineLog.Write(LogKind.Plain, "Missing shader in " + Who, this);
            Enabled = false;
            return null;
        }
        if (shader.Passes > 0) return material?.Shader == shader ? material : new Material(shader);
        NotSupported();
        EngineLog.Write(LogKind.Plain, $"The shader {shader.Title} on effect {Who} is not supported on this platform!", this);
        return null;
    }

    public void NotSupported()
    {
        Enabled = false;
        isSupported = false;
    }

    public void ReportAutoDisable() =>
        EngineLog.Write(LogKind.Warning, $"The image effect {Who} has been disabled as it's not supported on the current platform.", this);
}
