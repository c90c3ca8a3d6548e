namespace Game;

/// <summary>
/// Base class for states that are active while an object is in an area of the map, such as a patch of grass or a team's base.
/// </summary>
public abstract class WorldObjectStateArea<T>(StateType type) : WorldObjectState(type) where T : BaseConfig_Fix
{
    public T? body;

    public override void Reset() => body = null;

    public virtual void Init(T area)
    {
        Reset();
        body = area;
    }
}

/// <summary>Base class for states that are active while an object is in water, on a bridge or on high land.</summary>
public abstract class WorldObjectStateCollision(StateType type) : WorldObjectStateArea<CollideConfig_Fix>(type);
