namespace Game;

// How an object is moved by force.
public partial class WorldObjectModel
{
    public bool IsMoving() => HasState(StateType.Shift) || HasState(StateType.Curve);

    public void StopMove()
    {
        EndShift();
        EndCurve();
    }

    /// <summary>
    /// Whether it can be moved by force now. A dash makes way for the next one, and so does any movement that has come to
    /// its end and only has to say so.
    /// </summary>
    public bool moveCheck(MoveParam param)
    {
        if (!Alive || GetCurveState() is { IsOver: false }) return false;
        // Whoever hears of their end may give an order, too. It mustn't become this one.
        Nesting<MoveParams> orders = Battle.Current.moveParams;
        orders.Begin();
        try
        {
            EndCurve();
            if (param.type == MoveEffectType.Shift || GetShiftState() is { IsOver: true }) EndShift();
        }
        finally
        {
            orders.End();
        }
        return Alive && !HasState(StateType.Curve);
    }

    /// <param name="vDir">Where it will go.</param>
    public bool moveBegin(MoveParam param, out FixVec3 vDir)
    {
        vDir = FixVec3.Zero;
        if (!moveCheck(param)) return false;
        owner.RemoveEffectState(EffectStateType.EffectMoveLockState);
        vDir = param.speed >= 0 ? Facing : -Facing;
        Angle = MathUtil.FixVector3toAngle(vDir);
        return true;
    }

    public bool moveEnd() => true;
}
