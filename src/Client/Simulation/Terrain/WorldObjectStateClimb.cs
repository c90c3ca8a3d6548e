namespace Game;

/// <summary>Standing where one can climb. It ends with the leap.</summary>
public class WorldObjectStateClimb : WorldObjectStateCollision
{
    public new ClimbConfig_Fix? body;
    private WorldObjectModel model = null!;

    public WorldObjectStateClimb() => type = StateType.Climb;

    public override void Reset() => body = null;

    public void Init(WorldObjectModel model, ClimbConfig_Fix cc)
    {
        this.model = model;
        body = cc;
    }

    public override void BeforeSimulate()
    {
        if (model.IsMoving() || model.HasState(StateType.HighLand)) model.ExitClimb(body);
    }
}
