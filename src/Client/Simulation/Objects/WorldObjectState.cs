namespace Game;

/// <summary>
/// A state of an object, such as swimming or being dead. Each model has one reusable instance per state. The restrictions and events of
/// all states are listed in <see cref="StateTable"/>.
/// </summary>
public abstract class WorldObjectState(StateType type)
{
    public readonly StateType type = type;

    /// <summary>The object that this state belongs to. Remains set while the state is inactive.</summary>
    public WorldObjectModel model { get; internal set; } = null!;

    public virtual void Reset() { }

    /// <summary>Called right before the state becomes active.</summary>
    public virtual void Init() => Reset();
    public virtual void BeforeSimulate() { }
    public virtual void Simulate() { }

    /// <summary>Called after the state has ended. When the object dies, this is also called for inactive states.</summary>
    public virtual void Leave() => Reset();
}
