using System;
using System.Collections.Generic;

namespace Game;

/// <summary>An order to move an object by force.</summary>
public abstract class MoveParam(MoveEffectType type)
{
    public readonly MoveEffectType type = type;
    public AnimationEffectType animEffectType;

    /// <summary>In logic frames.</summary>
    protected int duration;

    /// <summary>Where it ends; <see cref="FixVec3.None"/> when nobody says.</summary>
    public FixVec3 endCoord = FixVec3.None;

    /// <summary>For each frame; below 0 it goes backwards.</summary>
    public Fix speed;

    /// <summary>Called when the movement comes to its own end, not when something else ends it.</summary>
    public Action? callback;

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
    public Role? roleTrigger;
    public FixVec3 direction;
    public bool isCheckRoleCollision;
    public Fix collisionRadius;
    public Fix top;
    public Fix offLeftRight;
    public Fix offFrontBack;
    public Fix initSpeed;
    public readonly List<SpeedInfo> moveInfos = [];
    public StopConditionType stopCondType;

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
public sealed class CurveMoveParam() : MoveParam(MoveEffectType.Curve)
{
    public CurveLineType lineType;
    public FixVec3 srcCoord;
    public Fix top;
    public int topDuration;
    public bool isTop, isHorizon, isSimulateImmediately, isIgnoreResetRotation, isHitBack, isFacedown, isDown, isHoleDown, isBounce, isFog, isCaculateAimCoord;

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
