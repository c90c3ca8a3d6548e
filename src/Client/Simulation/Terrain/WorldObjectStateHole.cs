namespace Game;

public class WorldObjectStateHole : WorldObjectState
{
    public Hole? hole;
    public Hole? aimHole;
    public WorldObjectStateHole() => type = StateType.Hole;
    public virtual void Init(WorldObjectModel model, Hole hole, Hole aimHole) { }
    public virtual void ExitHole() { }
}
