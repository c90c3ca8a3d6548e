namespace Game;

/// <summary>Standing where one can dive. It ends with the leap.</summary>
public class WorldObjectStateDive : WorldObjectStateCollision
{
    public new DiveConfig_Fix? body;
    private WorldObjectModel model = null!;

    public WorldObjectStateDive() => type = StateType.Dive;

    public override void Reset() => body = null;

    public void Init(WorldObjectModel model, DiveConfig_Fix dc)
    {
        this.model = model;
        body = dc;
    }

    public override void BeforeSimulate()
    {
        if (model.IsMoving() || model.HasState(StateType.Water)) model.ExitDive(body);
    }
}
