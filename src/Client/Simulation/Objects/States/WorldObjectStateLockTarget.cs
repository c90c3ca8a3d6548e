namespace Game;

public class WorldObjectStateLockTarget : WorldObjectState
{
    public WorldObjectStateLockTarget() => type = StateType.LockTarget;
    public virtual void Init(WorldObjectModel self, WorldObjectModel target) { }
}
