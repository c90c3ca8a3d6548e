namespace Game;

public class WorldObjectStateDive : WorldObjectStateCollision
{
    public new DiveConfig_Fix? body;
    public WorldObjectStateDive() => type = StateType.Dive;
    public virtual void Init(WorldObjectModel model, DiveConfig_Fix dc) { }
}
