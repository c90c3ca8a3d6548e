using Zorva.Engine;

namespace Game;

/// <summary>
/// Moves an object through the air, for example when it jumps or is thrown. The horizontal speed is constant, and the height follows the
/// curve for the flight's <see cref="CurveLineType"/>. Each object uses a single instance for all its flights.
/// </summary>
public partial class WorldObjectCurve
{
    public readonly WorldObject owner;
    public readonly WorldObjectModel model;
    public readonly WorldObjectView? view;

    /// <summary>The current flight, or null.</summary>
    public CurveLineInfo? info;

    /// <summary>Logic frames since the start of the flight, not counting the pause at its highest point.</summary>
    public int frame;
    public int lastFrame;

    public Curve? animCurve;
    public FixVec3 incPos;
    public Fix incAbsY;

    /// <summary>
    /// The height of the flight's highest point above its start. Only used for flights with <see cref="CurveLineInfo.isTop"/>.
    /// </summary>
    public Fix realGapUp;
    /// <summary>
    /// The height of the flight's highest point above its end. Only used for flights with <see cref="CurveLineInfo.isTop"/>.
    /// </summary>
    public Fix realGapDown;

    /// <summary>When <see cref="frame"/> reaches this value, a role starts the animation for the top of its flight.</summary>
    public int lineHigh;

    /// <summary>
    /// True from the start of the flight until its pause at the highest point is over. Always false for flights without a pause.
    /// </summary>
    public bool isHoldTop;

    /// <summary>
    /// Whether the object has reached the middle of its flight. Only set for curved flights with <see cref="CurveLineInfo.isTop"/>.
    /// </summary>
    public bool isReachTop;

    /// <summary>How many logic frames the object has already paused at the highest point.</summary>
    public int frameHoldTop;

    public WorldObjectCurve(WorldObjectModel model)
    {
        this.model = model;
        owner = model.owner;
        view = model.view;
    }

    public bool IsComplete() => info != null && frame >= info.duration;

    public virtual void ReachTop() { }

    public virtual void Complete()
    {
        if (info is not { } line) return;
        if (!line.isIgnoreResetRotation) Level();
        Destroy();
    }

    /// <summary>Ends the flight, then calls its callbacks. The order matters, because a callback may start the next flight.</summary>
    public virtual void Destroy()
    {
        CurveLineInfo? line = info;
        info = null;
        line?.ExeCallback();
    }

    /// <summary>Stops the flight early, without calling its callbacks.</summary>
    public virtual void Abandon()
    {
        if (info == null) return;
        Level();
        info = null;
    }

    public void Init(CurveLineInfo info)
    {
        this.info = info;
        initProperty();
    }

    public void initProperty()
    {
        if (info is not { } line) return;
        frame = lastFrame = 0;
        isHoldTop = line.topDuration > 0;
        isReachTop = false;
        frameHoldTop = 0;
        incPos = line.aimPos - line.srcPos;
        incAbsY = FixMath.Abs(incPos.y);
        if (line.isTop)
        {
            realGapUp = line.top;
            realGapDown = line.srcPos.y + line.top - line.aimPos.y;
        }

        BaseLine shapes = GameLogic.s_collision.bl;
        (animCurve, int high) = line.lineType switch
        {
            CurveLineType.Para => (shapes.paraCurveFactor, shapes.paraHighBili),
            CurveLineType.Flop => (shapes.flopCurveFactor, 0),
            CurveLineType.Bloom => (shapes.bloomCurveFactor, shapes.bloomHighBili),
            CurveLineType.Cave => (shapes.caveCurveFactor, shapes.caveHighBili),
            _ => (null, 0),
        };
        lineHigh = high * line.duration / 100;

        if (line.isHitBack) line.isHorizon = true;
        FaceMovement(line);
        if (line.isSimulateImmediately) Simulate();
    }

    public virtual void Simulate()
    {
        if (info is not { } line) return;
        if (isHoldTop && isReachTop)
        {
            frameHoldTop++;
            if (frameHoldTop < line.topDuration)
            {
                model.nextAimY = model.nextCoord.y;
                LogHold(line);
                return;
            }
            isHoldTop = false;
        }

        frame++;
        Fix t = 0;
        if (frame < line.duration)
        {
            t = (Fix)frame / line.duration;
            Step(line, t);
        }
        else
        {
            model.nextCoord = line.aimPos;
        }
        Lean(line);
        lastFrame = frame;
        Log(line, t);
    }

    private void Step(CurveLineInfo line, Fix t)
    {
        if (animCurve == null)
        {
            model.nextCoord = line.srcPos + t * incPos;
            return;
        }

        Fix f = Height(animCurve, t);
        Fix y;
        if (!line.isTop) y = line.srcPos.y + f * incAbsY;
        else if (isReachTop) y = line.aimPos.y + f * realGapDown;
        else y = line.srcPos.y + f * realGapUp;
        model.nextCoord = new(line.srcPos.x + t * incPos.x, y, line.srcPos.z + t * incPos.z);

        if (!line.isTop || isReachTop || frame != line.duration / 2) return;
        isReachTop = true;
        realGapDown = y - line.aimPos.y;
        ReachTop();
    }

    private void LogHold(CurveLineInfo line)
    {
        if (!GameLog.s_logEnable || !IsLogged(GameLogType.Skill_StateCurveHoldHeight, GameLogType.Skill_StateCurveHoldHeight)) return;
        GameUtil.LogInfo(
            $"WorldObjectCurve.Simulate: id:{owner.id}, name: {owner.name}, lineType: {line.lineType}, isHorizon: {line.isHorizon}, top: {line.top}, " +
            $"isTop: {line.isTop}, realGapUp: {realGapUp}, duration: {line.duration}, topDuration: {line.topDuration}, frame: {frame}, frameHoldTop: {frameHoldTop}",
            GameUtil.CHANNEL_SKILL, true);
    }

    private void Log(CurveLineInfo line, Fix t)
    {
        if (!GameLog.s_logEnable || !IsLogged(GameLogType.Skill_StateCurve, GameLogType.Skill_BulletCurve)) return;
        GameUtil.LogInfo(
            $"WorldObjectCurve.Simulate: Type: {owner.Type}, id:{owner.id}, name: {owner.name}, lineType: {line.lineType}, srcPos: {line.srcPos}, " +
            $"aimPos: {line.aimPos}, isHorizon: {line.isHorizon}, top: {line.top}, isTop: {line.isTop}, isReachTop: {isReachTop}, realGapUp: {realGapUp}, " +
            $"frame: {frame}, duration: {line.duration}, biliF1: {t}, biliF2: {t}, NextCoord: {model.nextCoord}", GameUtil.CHANNEL_SKILL, true);
    }

    // Returns whether logging is enabled for this object. Roles have a different log type than other objects.
    private bool IsLogged(GameLogType role, GameLogType other) =>
        owner.Type == WorldObjectType.Role ? GameLog.IsLogSkill(role, owner.id) : GameLog.IsLog(other);
}
