namespace Game;

/// <summary>Having another object in sight.</summary>
public class WorldObjectStateLockTarget : WorldObjectState
{
    public WorldObjectModel? self;
    public WorldObjectModel? lockTarget;

    public WorldObjectStateLockTarget() => type = StateType.LockTarget;

    public override void Reset() => self = lockTarget = null;

    public virtual void Init(WorldObjectModel self, WorldObjectModel target)
    {
        Reset();
        this.self = self;
        lockTarget = target;
    }
}
