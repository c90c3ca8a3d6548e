namespace Zorva.Engine;

/// <summary>Base of everything that the engine layer hands out: scene objects, components, assets and bundles.</summary>
public abstract class EngineObject
{
    public virtual string Name { get; set; } = "";

    public bool IsDestroyed { get; private set; }

    /// <summary>Set from the start of its destruction, while it still exists for its own hooks.</summary>
    internal bool IsDying { get; private set; }

    /// <summary>Destroys the object at once, with everything below it. References to it stay and read as absent.</summary>
    public void Destroy()
    {
        if (IsDying) return;
        IsDying = true;
        OnDestroying();
        IsDestroyed = true;
    }

    /// <summary>Lets go of what the object holds. It still exists during the call.</summary>
    private protected virtual void OnDestroying() { }

    internal void MarkDestroyed() => IsDying = IsDestroyed = true;
}
