using System.Collections.Generic;

namespace Game;

public delegate void AfterAction();

/// <summary>
/// The parameters of a forced movement. They are copied when the movement starts, so this instance can be reused right away.
/// </summary>
public abstract class MoveParam(MoveEffectType type)
{
    protected int duration;

    public readonly MoveEffectType type = type;
    public AnimationEffectType animEffectType;

    /// <summary>The target position, or <see cref="FixVec3.None"/> if there is none.</summary>
    public FixVec3 endCoord = FixVec3.None;

    /// <summary>The speed in units per logic frame. Negative values move the object backwards.</summary>
    public Fix speed;

    /// <summary>Called when the movement completes, but not if it is interrupted.</summary>
    public AfterAction? callback;

    /// <summary>The movement's duration in logic frames.</summary>
    public virtual int Duration { get => duration; set => duration = value; }

    public virtual void Clear()
    {
        animEffectType = AnimationEffectType.None;
        duration = 0;
        endCoord = FixVec3.None;
        speed = 0;
        callback = null;
    }
}

/// <summary>The parameters of a dash or knockback along the ground.</summary>
public sealed class ShiftMoveParam() : MoveParam(MoveEffectType.Shift)
{
    /// <summary>
    /// The role that causes the dash. <see cref="offLeftRight"/> and <see cref="offFrontBack"/> are relative to its facing direction.
    /// </summary>
    public Role? roleTrigger;

    /// <summary>Computed when the dash starts. Callers don't set it.</summary>
    public FixVec3 direction;

    /// <summary>Whether the dash stops at the first enemy within <see cref="collisionRadius"/>.</summary>
    public bool isCheckRoleCollision;
    public Fix collisionRadius;

    // Offsets by which the object is moved before the dash: upward, sideways and forward.
    public Fix top;
    public Fix offLeftRight;
    public Fix offFrontBack;

    public Fix initSpeed;
    public readonly List<SpeedInfo> moveInfos = [];

    /// <summary>Must be set for every dash: <see cref="Clear"/> doesn't reset it.</summary>
    public StopConditionType stopCondType;

    /// <summary>
    /// Divides the dash into phases: accelerating to <see cref="MoveParam.speed"/> for t0 logic frames, keeping that speed for
    /// t1, and slowing down for t2.
    /// </summary>
    /// <returns>False if no phase has any frames.</returns>
    public bool SetPhases(int t0, int t1, int t2)
    {
        if (t0 > 0)
        {
            ConfigMetaUtil.Shift_SpeedInfo_T0(speed, t0, out SpeedInfo gather);
            moveInfos.Add(gather);
        }
        if (t1 > 0)
        {
            ConfigMetaUtil.Shift_SpeedInfo_T1(speed, t1, out SpeedInfo keep);
            moveInfos.Add(keep);
        }
        if (t2 > 0)
        {
            ConfigMetaUtil.Shift_SpeedInfo_T2(speed, t2, out SpeedInfo brake);
            moveInfos.Add(brake);
        }
        if (moveInfos.Count == 0) return false;
        initSpeed = moveInfos[0].v;
        Duration = 0;
        foreach (SpeedInfo phase in moveInfos) Duration += phase.frame;
        return true;
    }

    public override void Clear()
    {
        base.Clear();
        roleTrigger = null;
        direction = FixVec3.Zero;
        isCheckRoleCollision = false;
        collisionRadius = top = offLeftRight = offFrontBack = initSpeed = 0;
        moveInfos.Clear();
    }
}

/// <summary>The parameters of a flight through the air, such as a jump or a throw.</summary>
public sealed class CurveMoveParam : MoveParam
{
    public CurveLineType lineType;
    public FixVec3 srcCoord;

    /// <summary>The height of the flight's highest point, measured from its start. Only used if <see cref="isTop"/> is set.</summary>
    public Fix top;
    /// <summary>Number of logic frames for which the object pauses at the highest point.</summary>
    public int topDuration;
    public bool isTop;

    public bool isHorizon;
    public bool isSimulateImmediately;
    public bool isIgnoreResetRotation;
    public bool isHitBack;
    public bool isFacedown;
    public bool isDown;
    public bool isHoleDown;
    public bool isBounce;
    public bool isFog;

    /// <summary>
    /// If true, the object lands at the free position nearest to its target, and enters the state that fits the terrain there, such as
    /// water. If false, it lands exactly at its target.
    /// </summary>
    public bool isCaculateAimCoord;

    public CurveMoveParam() : base(MoveEffectType.Curve) => Clear();

    /// <summary>The flight's duration in logic frames, rounded up to an even number.</summary>
    public override int Duration { get => duration; set => duration = value + (value & 1); }

    public override void Clear()
    {
        base.Clear();
        lineType = CurveLineType.Para;
        srcCoord = FixVec3.Zero;
        top = 0;
        topDuration = 0;
        isTop = isHorizon = isSimulateImmediately = true;
        isIgnoreResetRotation = isHitBack = isFacedown = isDown = isHoleDown = isBounce = isFog = isCaculateAimCoord = false;
    }
}
