namespace Game;

public class WorldObjectStateHighLand : WorldObjectStateCollision
{
    public WorldObjectStateHighLand() => type = StateType.HighLand;
    public virtual void Init(WorldObjectModel model, CollideConfig_Fix cc) { }
}
