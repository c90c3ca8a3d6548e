namespace Game;

public class WorldObjectStateDead : WorldObjectState
{
    public WorldObjectStateDead() => type = StateType.Dead;

    public virtual void Init(WorldObjectModel model) { }
}
