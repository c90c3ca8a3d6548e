namespace Game;

/// <summary>Being on a bridge. It ends as soon as the centre is beyond its edges.</summary>
public class WorldObjectStateBridge : WorldObjectStateCollision
{
    private WorldObjectModel _model = null!;

    public WorldObjectStateBridge() => type = StateType.Bridge;

    public void Init(WorldObjectModel model, CollideConfig_Fix cc)
    {
        Reset();
        _model = model;
        body = cc;
        _model.nextAimY = cc.heightY;
    }

    public override void Simulate()
    {
        if (!IsOn()) _model.ExitBridge(body);
    }

    /// <summary>Its edges belong to it.</summary>
    public bool IsOn()
    {
        if (body is not { } b) return false;
        FixVec3 at = _model.coord;
        return b.x - b.w <= at.x && at.x <= b.x + b.w && b.z - b.h <= at.z && at.z <= b.z + b.h;
    }
}
