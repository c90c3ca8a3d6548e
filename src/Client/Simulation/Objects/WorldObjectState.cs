namespace Game;

/// <summary>Something that an object is in. It belongs to the object's model and serves each time anew.</summary>
public class WorldObjectState
{
    public StateType type;

    public virtual void Reset() { }
    public virtual void Init() { }
    public virtual void BeforeSimulate() { }
    public virtual void Simulate() { }
}
