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

/// <summary>Holds an object's model. Not used: collision actions only keep a reference to it.</summary>
public sealed class CollisionEnableAction
{
    public WorldObjectModel model = null!;

    public void Init(WorldObjectModel _model) => model = _model;
}
