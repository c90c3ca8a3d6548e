namespace Game;

/// <summary>Being on a bridge, which knows who is. It ends as soon as the centre is beyond its edges.</summary>
public class WorldObjectStateBridge() : WorldObjectStateCollision(StateType.Bridge)
{
    public override void Init(CollideConfig_Fix area)
    {
        base.Init(area);
        model.nextAimY = area.heightY;
        GameLogic.s_bridges.Add(area.cc.id, model.owner.id);
    }

    public override void Leave()
    {
        if (body is { } bridge) GameLogic.s_bridges.Delete(bridge.cc.id, model.owner.id);
        base.Leave();
    }

    public override void Simulate()
    {
        if (!IsOn()) model.ExitBridge(body);
    }

    /// <summary>Its edges belong to it.</summary>
    public bool IsOn()
    {
        if (body is not { } b) return false;
        FixVec3 at = model.coord;
        return b.x - b.w <= at.x && at.x <= b.x + b.w && b.z - b.h <= at.z && at.z <= b.z + b.h;
    }
}
