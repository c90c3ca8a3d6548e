namespace Game;

/// <summary>The object is locked on to a target.</summary>
public class WorldObjectStateLockTarget() : WorldObjectState(StateType.LockTarget)
{
    public WorldObjectModel? lockTarget;

    public WorldObjectModel? self => lockTarget == null ? null : model;

    public override void Reset() => lockTarget = null;

    public void Init(WorldObjectModel target) => lockTarget = target;
}
