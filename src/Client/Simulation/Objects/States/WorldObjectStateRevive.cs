namespace Game;

public class WorldObjectStateRevive : WorldObjectState
{
    public WorldObjectStateRevive() => type = StateType.Revive;
    public virtual void Init(WorldObjectModel model) { }
}
