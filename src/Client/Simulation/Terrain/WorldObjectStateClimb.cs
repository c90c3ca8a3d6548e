namespace Game;

public class WorldObjectStateClimb : WorldObjectStateCollision
{
    public new ClimbConfig_Fix? body;
    public WorldObjectStateClimb() => type = StateType.Climb;
    public virtual void Init(WorldObjectModel model, ClimbConfig_Fix cc) { }
}
