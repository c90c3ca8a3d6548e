namespace Game;

/// <summary>The state of flying through the air: jumping, being thrown, or moving into and out of water, holes and high land.</summary>
public class WorldObjectStateCurve : WorldObjectStateMove
{
    private readonly AfterAction _callBackCurve;

    public readonly CurveLineInfo lineInfo = new();

    /// <summary>The state that the object enters when it lands: Water, Bridge or HighLand, or Empty for all other terrain.</summary>
    public StateType endStateType;
    public readonly TerInfo endTerInfo = new();

    /// <summary>Whether the last step of the flight has been simulated. The state then ends at the start of the next logic frame.</summary>
    public bool isComplete;

    public WorldObjectStateCurve() : base(StateType.Curve) => _callBackCurve = callBackCurve;

    public WorldObject owner => model.owner;
    public WorldObjectView? view => model.view;

    public override void Reset()
    {
        base.Reset();
        lineInfo.ClearCallback();
        endStateType = StateType.Empty;
        endTerInfo.Clear();
        isComplete = false;
    }

    public void Init(CurveMoveParam param)
    {
        Reset();
        lineInfo.lineType = param.lineType;
        lineInfo.srcPos = param.srcCoord;
        lineInfo.aimPos = caculateAimCoord(param);
        lineInfo.aimTerrainType = endTerInfo.type;
        lineInfo.duration = param.Duration;
        lineInfo.speed = 0;
        lineInfo.top = param.top;
        lineInfo.isTop = param.isTop;
        lineInfo.topDuration = param.topDuration;
        lineInfo.isSimulateImmediately = param.isSimulateImmediately;
        lineInfo.isIgnoreResetRotation = param.isIgnoreResetRotation;
        lineInfo.isHorizon = param.isHorizon;
        lineInfo.isJump = param.animEffectType == AnimationEffectType.Jump;
        lineInfo.isHitJump = param.animEffectType == AnimationEffectType.HitJump;
        lineInfo.isHitBack = param.isHitBack;
        lineInfo.isFacedown = param.isFacedown;
        lineInfo.isDown = param.isDown;
        lineInfo.isHoleDown = param.isHoleDown;
        lineInfo.isBounce = param.isBounce;
        lineInfo.isFog = param.isFog;
        lineInfo.AddCallback(_callBackCurve);
        lineInfo.AddCallback(param.callback);
        model.collision?.ClearGrass();
        Init();
    }

    /// <summary>Starts the flight that <see cref="lineInfo"/> describes.</summary>
    public override void Init() => model.curve?.Init(lineInfo);

    public FixVec3 caculateAimCoord(CurveMoveParam param)
    {
        FixVec3 aim = param.endCoord == FixVec3.None ? model.coord : param.endCoord;
        if (!param.isCaculateAimCoord) return aim;

        bool scaled = model.IsScaleEnable();
        Fix r = scaled ? model.MaxRadius : model.RealRadius;
        int level = scaled ? model.MaxLv : model.Lv;
        CollisionManager map = GameLogic.s_collision;
        FixVec3 end;
        if (aim.x < r || aim.x > TerrainParam.s_gridLenXFix - r || aim.z < r || aim.z > TerrainParam.s_gridLenZFix - r)
        {
            end = map.DetermineTrans(param.srcCoord, aim, MoveEffectType.Curve, level);
        }
        else
        {
            map.GetNearLegalPos(aim.x, aim.z, level, out Fix x, out Fix z);
            end = new(x, 0, z);
        }

        Fix dx = end.x - param.srcCoord.x, dz = end.z - param.srcCoord.z;
        if (dx * dx + dz * dz > 0)
        {
            endTerInfo.CopyFrom(map.GetPosTerrain(end.x, end.z, true));
            Fix y = end.y;
            endStateType = LandingPlace.On(endTerInfo, model.meta.height, ref y);
            end.y = y;
        }
        return end;
    }

    /// <summary>
    /// Called at the end of the flight, before <see cref="MoveParam.callback"/>. Roles override it to enter the state that fits the terrain
    /// they landed on, such as water.
    /// </summary>
    public virtual void callBackCurve() { }

    public override void BeforeSimulate()
    {
        if (isComplete) Complete();
    }

    public override void Simulate()
    {
        if (model.curve is not { } curve) return;
        curve.Simulate();
        isComplete = curve.IsComplete();
    }

    public override void Leave()
    {
        base.Leave();
        model.curve?.Abandon();
    }

    protected override void DoEndActions() => model.curve?.Complete();

    protected override void End() => model.EndCurve();
}
