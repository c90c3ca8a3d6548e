namespace Game;

public class WorldObjectStateBridge : WorldObjectStateCollision
{
    public WorldObjectStateBridge() => type = StateType.Bridge;
    public virtual void Init(WorldObjectModel model, CollideConfig_Fix cc) { }
}
