namespace Game;

public class WorldObjectStateRecovery : WorldObjectState
{
    public WorldObjectStateRecovery() => type = StateType.Recovery;
    public virtual void Init(WorldObjectModel model) { }
}
