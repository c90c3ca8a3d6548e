namespace Game;

public class WorldObjectStateFight : WorldObjectState
{
    public WorldObjectStateFight() => type = StateType.Fight;
    public virtual void Init(WorldObjectModel model) { }
}
