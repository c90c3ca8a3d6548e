namespace QVEngine;

/// <summary>One of the managers that the engine system owns.</summary>
public abstract class BaseManager
{
    /// <summary>The owner, from <see cref="Init"/> on.</summary>
    public EngineSystem Engine { get; private set; } = null!;

    public virtual void Init(EngineSystem system) => Engine = system;
}
