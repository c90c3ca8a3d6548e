namespace Game;

public class WorldObjectStateFly : WorldObjectState
{
    public WorldObjectStateFly() => type = StateType.Fly;
    public virtual void Init(WorldObjectModel model, EffectFlyStateMeta meta) { }
}
