namespace QVEngine;

/// <summary>Base class for the managers owned by <see cref="EngineSystem"/>.</summary>
public abstract class BaseManager
{
    /// <summary>The engine system that owns this manager. Set by <see cref="Init"/>.</summary>
    public EngineSystem Engine { get; private set; } = null!;

    public virtual void Init(EngineSystem system) => Engine = system;
}
