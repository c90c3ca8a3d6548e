namespace Game;

/// <summary>Standing where one can dive. It ends with the leap.</summary>
public class WorldObjectStateDive : WorldObjectStateCollision
{
    public new DiveConfig_Fix? body;
    private WorldObjectModel _model = null!;

    public WorldObjectStateDive() => type = StateType.Dive;

    public override void Reset() => body = null;

    public void Init(WorldObjectModel model, DiveConfig_Fix dc)
    {
        _model = model;
        body = dc;
    }

    public override void BeforeSimulate()
    {
        if (_model.IsMoving() || _model.HasState(StateType.Water)) _model.ExitDive(body);
    }
}
