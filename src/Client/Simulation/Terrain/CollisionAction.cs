namespace Game;

/// <summary>Base class for the actions that run when an object reaches a certain type of terrain.</summary>
public abstract class CollisionAction
{
    public WorldObject owner = null!;
    public WorldObjectModel model = null!;
    public WorldObjectView? view;
    public WorldObjectCollision collision = null!;
    public CollisionManager manager = null!;
    public Fix[] fixTable = null!;
    public CollisionEnableAction ceAction = null!;

    public virtual void Init(WorldObjectCollision _collision)
    {
        owner = _collision.owner;
        model = _collision.model;
        view = _collision.view;
        manager = _collision.manager;
        fixTable = _collision.fixTable;
        ceAction = _collision.ceAction;
        collision = _collision;
    }
}

/// <summary>Has no effect: collision actions contain an instance of this class, but never use it.</summary>
public sealed class CollisionEnableAction
{
    public WorldObjectModel model = null!;

    public void Init(WorldObjectModel _model) => model = _model;
}
