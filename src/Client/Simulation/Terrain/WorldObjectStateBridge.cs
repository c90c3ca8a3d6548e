namespace Game;

/// <summary>The state of an object that is on a bridge. Ends as soon as the object's centre is beyond the bridge's edges.</summary>
public class WorldObjectStateBridge() : WorldObjectStateCollision(StateType.Bridge)
{
    public override void Init(CollideConfig_Fix area)
    {
        base.Init(area);
        model.nextAimY = area.heightY;
        GameLogic.s_bridges.Add(area.cc.id, model.owner.id);
    }

    protected override void LeaveArea(CollideConfig_Fix area) => GameLogic.s_bridges.Delete(area.cc.id, model.owner.id);

    public override void Simulate()
    {
        if (!IsOn()) model.ExitBridge(body);
    }

    /// <summary>Whether the object's centre is on the bridge, edges included.</summary>
    public bool IsOn()
    {
        if (body is not { } b) return false;
        FixVec3 at = model.coord;
        return b.x - b.w <= at.x && at.x <= b.x + b.w && b.z - b.h <= at.z && at.z <= b.z + b.h;
    }
}
