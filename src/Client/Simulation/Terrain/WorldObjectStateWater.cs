namespace Game;

public class WorldObjectStateWater : WorldObjectStateCollision
{
    public WorldObjectStateWater() => type = StateType.Water;
    public virtual void Init(WorldObjectModel model, CollideConfig_Fix cc) { }
}
