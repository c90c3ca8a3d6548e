namespace Game;

/// <summary>Standing where one can climb. It ends with the leap.</summary>
public class WorldObjectStateClimb : WorldObjectStateCollision
{
    public new ClimbConfig_Fix? body;
    private WorldObjectModel _model = null!;

    public WorldObjectStateClimb() => type = StateType.Climb;

    public override void Reset() => body = null;

    public void Init(WorldObjectModel model, ClimbConfig_Fix cc)
    {
        _model = model;
        body = cc;
    }

    public override void BeforeSimulate()
    {
        if (_model.IsMoving() || _model.HasState(StateType.HighLand)) _model.ExitClimb(body);
    }
}
