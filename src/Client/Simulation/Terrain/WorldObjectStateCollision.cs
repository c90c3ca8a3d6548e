namespace Game;

/// <summary>
/// Base class for states that are active while an object is in an area of the map, such as a patch of grass or a team's base.
/// </summary>
public abstract class WorldObjectStateArea<T>(StateType type) : WorldObjectState(type) where T : BaseConfig_Fix
{
    public T? body;

    public override void Reset()
    {
        T? left = body;
        body = null;
        if (left != null) LeaveArea(left);
    }

    public virtual void Init(T area)
    {
        Reset();
        body = area;
    }

    /// <summary>Called when the object has left an area, even if it enters the next one of the same type immediately.</summary>
    protected virtual void LeaveArea(T area) { }
}

/// <summary>Base class for states that are active while an object is in water, on a bridge or on high land.</summary>
public abstract class WorldObjectStateCollision(StateType type) : WorldObjectStateArea<CollideConfig_Fix>(type);
