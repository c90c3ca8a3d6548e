namespace Game;

public class WorldObjectStateStar : WorldObjectState
{
    public WorldObjectStateStar() => type = StateType.Star;
    public virtual void Init(WorldObjectView? view) { }
}
