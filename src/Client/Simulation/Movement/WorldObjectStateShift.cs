using System.Collections.Generic;

namespace Game;

/// <summary>The state of moving along a straight line: a skill's dash, a knockback, or a bullet's flight.</summary>
public class WorldObjectStateShift() : WorldObjectStateMove(StateType.Shift)
{
    private static readonly FixTrans3 s_Trans90 = FixTrans3.MakeRotationY(90);

    public AfterAction? callback;
    public Role? roleTrigger;

    /// <summary>The movement's duration in logic frames.</summary>
    public int duration;
    public FixVec3 direction;
    public Fix firstSpeed;

    /// <summary>The direction of movement, as a unit vector.</summary>
    public FixVec3 atomSpeed;
    public Fix speed;

    /// <summary>The current velocity, in world units per logic frame.</summary>
    public FixVec3 curSpeed;

    public readonly List<SpeedInfo> speedInfos = [];
    public int speedCount;

    public bool isCheckRoleCollision;
    public Fix collisionRadius;
    public StopConditionType stopCondType;

    /// <summary>The number of logic frames since the movement started.</summary>
    public int frame;

    /// <summary>The value of <see cref="frame"/> at which the next phase of <see cref="speedInfos"/> starts.</summary>
    public int nextSpeedInfoFrame;
    /// <summary>The index of the current phase in <see cref="speedInfos"/>, or -1 before the first one.</summary>
    public int curSpeedInfoIndex;
    public SpeedInfo curSpeedInfo;

    public WorldObject owner => model.owner;
    public WorldObjectView? view => model.view;

    public override void Reset()
    {
        base.Reset();
        callback = null;
        roleTrigger = null;
        duration = 0;
        direction = atomSpeed = curSpeed = FixVec3.Zero;
        firstSpeed = speed = 0;
        speedInfos.Clear();
        speedCount = 0;
        isCheckRoleCollision = false;
        collisionRadius = 0;
        stopCondType = StopConditionType.Col_Collider;
        frame = 0;
        nextSpeedInfoFrame = 0;
        curSpeedInfoIndex = -1;
    }

    public virtual void Init(ShiftMoveParam param)
    {
        Reset();
        callback = param.callback;
        roleTrigger = param.roleTrigger;
        duration = param.Duration;
        direction = param.direction;
        firstSpeed = FixMath.Abs(param.initSpeed);
        speedInfos.AddRange(param.moveInfos);
        speedCount = speedInfos.Count;
        atomSpeed = direction.Normalize();
        speed = firstSpeed;
        curSpeed = speed * atomSpeed;
        isCheckRoleCollision = param.isCheckRoleCollision;
        collisionRadius = param.collisionRadius;
        stopCondType = param.stopCondType;
        changeInitPos(param);
    }

    /// <summary>
    /// Moves the object by the configured offset before its forced movement starts. The offset is relative to the caster's facing
    /// direction.
    /// </summary>
    public void changeInitPos(ShiftMoveParam param)
    {
        if (param.roleTrigger is not { } trigger) return;
        FixVec3 forward = trigger.model.Facing;
        FixVec3 offset = forward * param.offFrontBack + s_Trans90 * forward * param.offLeftRight;
        FixVec3 from = model.coord;
        model.coord = new(from.x + offset.x, from.y + offset.y + param.top, from.z + offset.z);
    }

    public override void BeforeSimulate()
    {
        if (frame >= duration) Complete();
    }

    public override void Simulate()
    {
        if (isCheckRoleCollision && CollisionUtil.CheckCollisionRole(owner, collisionRadius, roleTrigger!, null))
        {
            if (IsLogged(GameLogType.Skill_StateShiftCollision)) Log("Stop move because collision role! ", "");
            Complete();
            return;
        }
        refreshSpeed();
        model.nextCoord = model.coord + curSpeed;
        if (IsLogged()) Log("", $", Speed: {curSpeed}");
        frame++;
    }

    /// <summary>Changes the direction of the movement, but keeps its speed. A zero vector stops the object.</summary>
    public void Redirect(FixVec3 way)
    {
        atomSpeed = way.Normalize();
        curSpeed = atomSpeed * speed;
    }

    private void refreshSpeed()
    {
        if (speedCount <= 0 || curSpeedInfoIndex >= speedCount) return;
        if (frame == nextSpeedInfoFrame && !NextSpeedInfo()) return;
        speed += curSpeedInfo.a;
        curSpeed = speed * atomSpeed;
    }

    // Starts the next phase. Returns false if there is none.
    private bool NextSpeedInfo()
    {
        curSpeedInfoIndex++;
        // Skip phases of 0 frames. Normally, a phase continues at the speed that the object has reached. After a skipped phase, it starts
        // at its own initial speed.
        while (curSpeedInfoIndex < speedCount && speedInfos[curSpeedInfoIndex].frame == 0)
        {
            if (++curSpeedInfoIndex < speedCount) speed = speedInfos[curSpeedInfoIndex].v;
        }
        if (curSpeedInfoIndex >= speedCount) return false;
        curSpeedInfo = speedInfos[curSpeedInfoIndex];
        nextSpeedInfoFrame += curSpeedInfo.frame;
        return true;
    }

    protected override void DoEndActions()
    {
        AfterAction? after = callback;
        Arrive();
        after?.Invoke();
    }

    /// <summary>Called at the end of the movement, before <see cref="callback"/>.</summary>
    protected virtual void Arrive() { }

    protected override void End() => model.EndShift();

    /// <summary>Returns whether to log messages about this object's movement.</summary>
    /// <param name="orElse">A second log type. Messages are logged if either type is enabled.</param>
    private bool IsLogged(GameLogType? orElse = null)
    {
        if (!GameLog.s_logEnable) return false;
        if (owner.Type == WorldObjectType.Role)
            return GameLog.IsLogSkill(GameLogType.Skill_StateShift, owner.id) || (orElse is { } roles && GameLog.IsLogSkill(roles, owner.id));
        return owner.Type == WorldObjectType.Bullet && (GameLog.IsLog(GameLogType.Skill_BulletShift) || (orElse is { } all && GameLog.IsLog(all)));
    }

    private void Log(string what, string more) =>
        GameUtil.LogInfo(
            $"WorldObjectStateShift.Simulate: {what}Type: {owner.Type}, ID: {owner.id}, Name: {owner.name}, Coord: {model.coord}, " +
            $"Next Coord: {model.nextCoord}{more}, Frame: {frame}, Logic frame: {GameLogic.s_logicFrame}", GameUtil.CHANNEL_SKILL, true);
}
