namespace Game;

public class WorldObjectStateGrass : WorldObjectStateCollision
{
    public new GrassConfig_Fix? body;
    public WorldObjectStateGrass() => type = StateType.Grass;
    public virtual void Init(WorldObjectModel model, GrassConfig_Fix gc) { }
}
