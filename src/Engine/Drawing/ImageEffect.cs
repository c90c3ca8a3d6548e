namespace Zorva.Engine;

/// <summary>Changes what the camera of its object has drawn, before that is seen. Several work in the order of the components.</summary>
public abstract class ImageEffect : Behaviour
{
    /// <param name="image">What the camera drew, or the effect before made of it.</param>
    /// <param name="target">Where the result is copied to; none: the window.</param>
    protected internal abstract void OnImage(RenderTexture image, RenderTexture? target);
}
