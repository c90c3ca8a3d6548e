/*
 * Starts and ends a role's flights, dashes and curved moves, each kept in one state object that
 * the role reuses. The start and end methods call the base class first and raise their event last;
 * flights also update the animator in between, if there is a view. The Remove methods reset the
 * state object and raise no event themselves.
 */
namespace Game;

// Flights, and what throws a role about.
public partial class RoleModel
{
    public readonly WorldObjectStateFly flyState = new();
    public readonly RoleStateShift shiftState = new();
    public readonly RoleStateCurve curveState = new();

    /// <summary>
    /// The Raw getters return the object even if the role isn't in that state, so check HasState
    /// before relying on its contents.
    /// </summary>
    public override WorldObjectStateFly GetFlyStateRaw() => flyState;
    public override RoleStateShift GetShiftStateRaw() => shiftState;
    public override RoleStateCurve GetCurveStateRaw() => curveState;

    public override void StartFly(EffectFlyStateMeta meta)
    {
        // A second call during a flight is ignored: its meta is dropped and no second start event
        // is raised.
        if (HasState(StateType.Fly)) return;
        base.StartFly(meta);
        view?.animator?.StartFly();
        Post(s_Enable_StartFly, EventMessageType.RoleStartFly);
    }

    public override void Landing()
    {
        // Landing raises no event; RoleEndFly comes from EndFly.
        if (!HasState(StateType.Fly)) return;
        base.Landing();
        view?.animator?.Landing();
    }

    public override void EndFly()
    {
        if (!HasState(StateType.Fly)) return;
        base.EndFly();
        view?.animator?.EndFly();
        Post(s_Enable_EndFly, EventMessageType.RoleEndFly);
    }

    public override void RemoveFlyState()
    {
        base.RemoveFlyState();
        // The next flight uses the same object, so nothing of this one may remain in it.
        flyState.Reset();
    }

    /// <summary>False for a role that is dead or flies in a curve. A dash ends the one before.</summary>
    public override bool StartShift(ShiftMoveParam param)
    {
        if (!moveBegin(param, out FixVec3 direction)) return false;
        // The base method receives only param, so the direction found by moveBegin must be stored
        // there first.
        param.direction = direction;
        base.StartShift(param);
        Post(s_Enable_StartShift, EventMessageType.RoleStartShift);
        return true;
    }

    public override void EndShift()
    {
        if (!HasState(StateType.Shift)) return;
        base.EndShift();
        Post(s_Enable_EndShift, EventMessageType.RoleEndShift);
    }

    public override void RemoveShiftState()
    {
        base.RemoveShiftState();
        shiftState.Reset();
    }

    /// <summary>False for a role that is dead or flies in another curve. A dash goes on below it.</summary>
    public override bool StartCurve(CurveMoveParam param)
    {
        if (!moveBegin(param, out _)) return false;
        base.StartCurve(param);
        Post(s_Enable_StartCurve, EventMessageType.RoleStartCurve);
        return true;
    }

    public override void EndCurve()
    {
        // Without this check, a repeated call would raise the end event again.
        if (!HasState(StateType.Curve)) return;
        base.EndCurve();
        Post(s_Enable_EndCurve, EventMessageType.RoleEndCurve);
    }

    public override void RemoveCurveState()
    {
        base.RemoveCurveState();
        curveState.Reset();
    }
}
