namespace Game;

public class WorldObjectStateDrowning : WorldObjectStateCollision
{
    public WorldObjectStateDrowning() => type = StateType.Drowning;
    public virtual void Init(WorldObjectModel model, CollideConfig_Fix cc) { }
}
