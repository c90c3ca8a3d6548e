namespace Game;

/// <summary>
/// Base class for actions that start a state when an object enters a terrain area, and end it when the object leaves. Adjacent areas of the
/// same type count as one. The state refers to the area that was entered first.
/// </summary>
public abstract class CollisionAreaAction<TArea> : CollisionAction where TArea : BaseConfig_Fix
{
    /// <returns>
    /// True if the object has just entered the area. The caller then skips the checks for other terrain in this logic frame.
    /// </returns>
    protected bool CheckEnter(StateType type, TArea? area)
    {
        if (model.HasState(type))
        {
            if (area == null) Exit();
            return false;
        }
        if (area == null) return false;
        collision.ClearGrass();
        Enter(area);
        return true;
    }

    protected abstract void Enter(TArea area);
    protected abstract void Exit();
}

public sealed class CollisionBridgeAction : CollisionAreaAction<CollideConfig_Fix>
{
    /// <summary>Whether the map has any bridges.</summary>
    public bool bNeedCheckBridge;

    public bool CheckEnterBridge(CollideConfig_Fix? cc) => CheckEnter(StateType.Bridge, cc);
    protected override void Enter(CollideConfig_Fix area) => model.EnterBridge(area);
    protected override void Exit() => model.ExitBridge(model.GetBridgeState()?.body);
}

public sealed class CollisionClimbAction : CollisionAreaAction<ClimbConfig_Fix>
{
    /// <summary>Whether the map has any climbing areas.</summary>
    public bool bNeedCheckClimb;

    public bool CheckEnterClimb(ClimbConfig_Fix? cc) => CheckEnter(StateType.Climb, cc);
    protected override void Enter(ClimbConfig_Fix area) => model.EnterClimb(area);
    protected override void Exit() => model.ExitClimb(model.GetClimbState()?.body);
}

public sealed class CollisionDiveAction : CollisionAreaAction<DiveConfig_Fix>
{
    /// <summary>Whether the map has any diving areas.</summary>
    public bool bNeedCheckDive;

    public bool CheckEnterDive(DiveConfig_Fix? dc) => CheckEnter(StateType.Dive, dc);
    protected override void Enter(DiveConfig_Fix area) => model.EnterDive(area);
    protected override void Exit() => model.ExitDive(model.GetDiveState()?.body);
}

public sealed class CollisionVictoryAction : CollisionAreaAction<VictoryConfig_Fix>
{
    /// <summary>Whether the map has any team bases.</summary>
    public bool bNeedCheckVictory;

    /// <summary>Checks whether the object has entered or left the base of its own team. The bases of other teams are ignored.</summary>
    public bool CheckEnterVictory(VictoryConfig_Fix? vc) => CheckEnter(StateType.Victory, vc?.vc.teamID == model.TeamID ? vc : null);
    protected override void Enter(VictoryConfig_Fix area) => model.EnterVictory(area);
    protected override void Exit() => model.ExitVictory(model.GetVictoryState()?.body);
}
