namespace Game;

public class WorldObjectStateVictory : WorldObjectStateCollision
{
    public new VictoryConfig_Fix? body;
    public WorldObjectStateVictory() => type = StateType.Victory;
    public virtual void Init(WorldObjectModel model, VictoryConfig_Fix vc) { }
}
