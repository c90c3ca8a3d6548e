using Zorva.Engine;

namespace Game;

/// <summary>Base class for post-processing effects. An effect disables itself if the device doesn't support it.</summary>
public class PostEffectBase : ImageEffect
{
    public bool isSupported;

    private string Who => $"{Name} ({GetType().Name})";

    protected override void OnStart()
    {
        CheckResources();
        // If the shader is missing, CheckResources has disabled the effect. isSupported may still be true then, so check Enabled, too.
        if (isSupported && Enabled) FilterRenderTexture(true);
    }

    protected override void OnEnable()
    {
        if (isSupported) FilterRenderTexture(true);
    }

    protected override void OnDisable() => FilterRenderTexture(false);

    /// <summary>
    /// Creates the effect's materials, and returns whether the effect is supported. Every effect must override this method: the base
    /// implementation creates no materials, and logs a warning.
    /// </summary>
    public virtual bool CheckResources()
    {
        EngineLog.Write(LogKind.Warning, $"CheckResources () for {Who} should be overwritten.", this);
        CheckSupport(false);
        return isSupported;
    }

    /// <summary>Does the work of <see cref="CheckResources"/> for effects that use a single shader.</summary>
    protected bool CheckShader(Shader? shader, ref Material? material)
    {
        CheckSupport(false);
        material = CheckMaterial(shader, material);
        if (!isSupported) ReportAutoDisable();
        return isSupported;
    }

    /// <summary>
    /// Effects that need their own render textures override this. They acquire the textures if the argument is true, and release them
    /// otherwise.
    /// </summary>
    public virtual void FilterRenderTexture(bool bo) { }

    protected override void OnImage(RenderTexture image, RenderTexture? target) => image.CopyTo(target);

    public bool CheckSupport(bool needDepth)
    {
        isSupported = Device.Graphics.ImageEffects;
        if (!isSupported) NotSupported();
        else if (needDepth) Owner.Get<Camera>()?.KeepsDepth = true;
        return isSupported;
    }

    /// <summary>
    /// Returns the given material if it uses this shader, otherwise a new one. If the shader is missing or not supported, disables the
    /// effect and returns null.
    /// </summary>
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
