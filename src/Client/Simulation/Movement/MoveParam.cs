using System.Collections.Generic;

namespace Game;

public delegate void AfterAction();

/// <summary>An order to move an object by force. What starts the movement copies all that it needs.</summary>
public abstract class MoveParam(MoveEffectType type)
{
    protected int duration;

    public readonly MoveEffectType type = type;
    public AnimationEffectType animEffectType;

    /// <summary>Where it ends; <see cref="FixVec3.None"/> when nobody says.</summary>
    public FixVec3 endCoord = FixVec3.None;

    /// <summary>In a logic frame; below 0 it goes backwards.</summary>
    public Fix speed;

    /// <summary>Called when the movement comes to its own end, not when something else ends it.</summary>
    public AfterAction? callback;

    /// <summary>In logic frames.</summary>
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

/// <summary>A dash along the ground.</summary>
public sealed class ShiftMoveParam() : MoveParam(MoveEffectType.Shift)
{
    /// <summary>Who causes it. The start is moved along this role's facing.</summary>
    public Role? roleTrigger;

    /// <summary>Set when the dash starts.</summary>
    public FixVec3 direction;

    /// <summary>The first enemy within the radius stops it.</summary>
    public bool isCheckRoleCollision;
    public Fix collisionRadius;

    // How far the start is moved: up, to the side, and forward.
    public Fix top;
    public Fix offLeftRight;
    public Fix offFrontBack;

    public Fix initSpeed;
    public readonly List<SpeedInfo> moveInfos = [];

    /// <summary>Whoever starts a dash says this anew.</summary>
    public StopConditionType stopCondType;

    /// <summary>Gathers <see cref="MoveParam.speed"/>, keeps it and loses it, for so many frames each.</summary>
    /// <returns>False when there is nothing to do.</returns>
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

/// <summary>A jump or a throw through the air.</summary>
public sealed class CurveMoveParam : MoveParam
{
    public CurveLineType lineType;
    public FixVec3 srcCoord;

    /// <summary>How high it rises above its start, if <see cref="isTop"/>, and how long it stays there.</summary>
    public Fix top;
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

    /// <summary>Ends on the nearest place where the object can stand, and goes over into what is there.</summary>
    public bool isCaculateAimCoord;

    public CurveMoveParam() : base(MoveEffectType.Curve) => Clear();

    /// <summary>Always even.</summary>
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
