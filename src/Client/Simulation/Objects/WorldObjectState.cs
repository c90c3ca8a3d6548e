namespace Game;

/// <summary>
/// Something that an object can be in. It belongs to the object's model and serves each time anew. What it takes meanwhile
/// and what is told of it stands in <see cref="StateTable"/>.
/// </summary>
public abstract class WorldObjectState(StateType type)
{
    public readonly StateType type = type;

    /// <summary>Whose it is, from the start.</summary>
    public WorldObjectModel model { get; internal set; } = null!;

    public virtual void Reset() { }

    /// <summary>Begins. The object is in the state right afterwards.</summary>
    public virtual void Init() => Reset();
    public virtual void BeforeSimulate() { }
    public virtual void Simulate() { }

    /// <summary>It has ended, whatever ended it. A death clears up so even after what the object wasn't in.</summary>
    public virtual void Leave() => Reset();
}
