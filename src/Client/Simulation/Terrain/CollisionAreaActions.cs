namespace Game;

// Ground that an object is in from edge to edge. Each action answers true when the object has come into it: then nothing
// else is looked for in this frame. Whoever walks from one area right into the next stays in the first.

public sealed class CollisionBridgeAction : CollisionAction
{
    /// <summary>The map has any.</summary>
    public bool bNeedCheckBridge;

    public bool CheckEnterBridge(CollideConfig_Fix? cc)
    {
        if (model.GetBridgeState() is { } state)
        {
            if (cc == null) model.ExitBridge(state.body);
            return false;
        }
        if (cc == null) return false;
        collision.ClearGrass();
        model.EnterBridge(cc);
        return true;
    }
}

public sealed class CollisionClimbAction : CollisionAction
{
    /// <summary>The map has any.</summary>
    public bool bNeedCheckClimb;

    public bool CheckEnterClimb(ClimbConfig_Fix? cc)
    {
        if (model.GetClimbState() is { } state)
        {
            if (cc == null) model.ExitClimb(state.body);
            return false;
        }
        if (cc == null) return false;
        collision.ClearGrass();
        model.EnterClimb(cc);
        return true;
    }
}

public sealed class CollisionDiveAction : CollisionAction
{
    /// <summary>The map has any.</summary>
    public bool bNeedCheckDive;

    public bool CheckEnterDive(DiveConfig_Fix? dc)
    {
        if (model.GetDiveState() is { } state)
        {
            if (dc == null) model.ExitDive(state.body);
            return false;
        }
        if (dc == null) return false;
        collision.ClearGrass();
        model.EnterDive(dc);
        return true;
    }
}

public sealed class CollisionVictoryAction : CollisionAction
{
    /// <summary>The map has any.</summary>
    public bool bNeedCheckVictory;

    public bool CheckEnterVictory(VictoryConfig_Fix? vc)
    {
        if (model.GetVictoryState() is { } state)
        {
            if (vc == null) model.ExitVictory(state.body);
            return false;
        }
        if (vc == null) return false;
        collision.ClearGrass();
        model.EnterVictory(vc);
        return true;
    }
}
