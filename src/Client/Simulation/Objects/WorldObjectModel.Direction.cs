namespace Game;

// The direction of movement, and the facing direction.
public partial class WorldObjectModel
{
    /// <summary>The direction of movement in whole degrees, or -1 to stand still. Setting it also turns the object.</summary>
    public int Angle
    {
        get => _angle;
        set
        {
            int used = ChangeMoveDir(value);
            if (used >= 0) FaceMoveDir();
            _angle = used;
        }
    }

    /// <summary>
    /// The facing direction, as a horizontal unit vector. Setting it has no effect during a jump or while rotation is disabled.
    /// </summary>
    public FixVec3 Facing
    {
        get => _facing;
        set
        {
            if (!EnableRotation || HasState(StateType.Curve)) return;
            _facing = value;
            view.Try(value, static (view, facing) => view.Face(facing));
        }
    }

    private void FaceMoveDir() => Facing = towardType == TowardType.Negative ? -moveDir : moveDir;

    /// <summary>
    /// Changes the direction of movement, or stops the object if <paramref name="angle"/> is negative. Returns the new angle, which may
    /// differ from the given one if the object can only turn gradually.
    /// </summary>
    public int ChangeMoveDir(int angle)
    {
        if (angle < 0)
        {
            moveDir = FixVec3.Zero;
            return angle;
        }
        if (EnableRotationSensitivity && angleSensitivity is >= 1 and <= 179)
        {
            int from = Facing2Angle();
            int turn = from - angle;
            if (turn > angleSensitivity || -turn > angleSensitivity) angle = SkillUtil.CaculateAngleChange(from, angle, angleSensitivity);
        }
        moveDir = Toward(angle);
        return angle;
    }

    public void ChangeFacing(int angle) => Facing = angle < 0 ? FixVec3.UnitX : Toward(angle);

    private FixVec3 Toward(int angle)
    {
        FixVec3 dir = new(FixMath.Cos(angle), 0, FixMath.Sin(angle));
        return EnableOppsiteMove ? new(-dir.x, 0, -dir.z) : dir;
    }

    public int Facing2Angle() => MathUtil.FixVector3toAngle(_facing);

    /// <summary>Clears the direction of movement every few logic frames, so that the object stops unless new input sets it again.</summary>
    public void ResetAngle()
    {
        resetAngleCounter++;
        if (!EnableResetAngle || resetAngleCounter < attrAngleResetCounterThreshold) return;
        Angle = -1;
        resetAngleCounter = 0;
    }
}
