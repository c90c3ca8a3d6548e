namespace Zorva.Engine;

/// <summary>Base class for all engine objects: scene objects, components, assets and bundles.</summary>
public abstract class EngineObject
{
    public virtual string Name { get; set; } = "";

    public bool IsDestroyed { get; private set; }

    /// <summary>Whether destruction has started. While the destruction hooks run, the object still counts as existing.</summary>
    internal bool IsDying { get; private set; }

    /// <summary>
    /// Destroys the object immediately, including its descendants. From then on, <see cref="EngineObjects.Exists"/> returns false for it.
    /// </summary>
    public void Destroy()
    {
        if (IsDying) return;
        IsDying = true;
        OnDestroying();
        IsDestroyed = true;
    }

    /// <summary>Called during destruction, to release resources. The object still counts as existing.</summary>
    private protected virtual void OnDestroying() { }

    internal void MarkDestroyed() => IsDying = IsDestroyed = true;
}
