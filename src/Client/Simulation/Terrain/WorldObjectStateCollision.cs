namespace Game;

/// <summary>Being on a piece of the map.</summary>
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

/// <summary>Being on ground of some kind.</summary>
public abstract class WorldObjectStateCollision(StateType type) : WorldObjectStateArea<CollideConfig_Fix>(type);
