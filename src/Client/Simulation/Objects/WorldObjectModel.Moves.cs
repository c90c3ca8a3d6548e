namespace Game;

// Forced movements: dashes, knockbacks, jumps and throws.
public partial class WorldObjectModel
{
    public bool IsMoving() => HasState(StateType.Shift) || HasState(StateType.Curve);

    public void StopMove()
    {
        // A push may have turned the object backwards. Normally, the push's callback undoes this.
        TowardType = TowardType.Positive;
        EndShift();
        EndCurve();
    }

    /// <summary>
    /// Prepares the object for a new dash, knockback, jump or throw. Returns false if the object is dead or still in the air. If the new
    /// movement is a straight one (Shift), ends the current straight movement.
    /// </summary>
    public bool moveCheck(MoveParam param)
    {
        if (!Alive || GetCurveState() is { IsOver: false }) return false;
        // EndCurve and EndShift raise events, whose listeners may start another movement. After orders.Begin(), such a movement gets its
        // own parameter object, and doesn't overwrite param.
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
        // An object that was killed in the air or in a hole dies in the logic frame in which it is back on the ground. Don't let it start
        // another jump before that, because it might never die.
        bool isDying = HasState(StateType.Dead) && EnableDead;
        return Alive && !isDying && !HasState(StateType.Curve);
    }

    /// <param name="vDir">Receives the direction of the movement.</param>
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
