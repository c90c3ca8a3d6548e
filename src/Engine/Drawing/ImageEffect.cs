namespace Zorva.Engine;

/// <summary>A post-processing effect for the camera on the same object. Several effects are applied in the order of the components.</summary>
public abstract class ImageEffect : Behaviour
{
    /// <param name="image">The camera's output, or that of the previous effect.</param>
    /// <param name="target">The texture that receives the result, or null for the window.</param>
    protected internal abstract void OnImage(RenderTexture image, RenderTexture? target);
}
