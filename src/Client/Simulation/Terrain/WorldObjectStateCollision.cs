namespace Game;

/// <summary>The state of being in a certain area of the map.</summary>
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

/// <summary>The state of being on a certain terrain type, such as water or a bridge.</summary>
public abstract class WorldObjectStateCollision(StateType type) : WorldObjectStateArea<CollideConfig_Fix>(type);
