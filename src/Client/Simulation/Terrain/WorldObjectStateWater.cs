namespace Game;

/// <summary>
/// The state of a role that is in water. A role that can't swim starts to drown immediately; others start to drown when their swimming time
/// is up. At the water's edge, the role jumps out onto the shore or a bridge.
/// </summary>
public class WorldObjectStateWater : WorldObjectStateCollision
{
    private static readonly Fix s_farthest = 1000;
    private readonly AfterAction _cbExitWater;

    // How far the role's next position is outside the water area, measured from each edge: lowest x, highest x, lowest z, highest z.
    // Negative for edges that the role hasn't crossed.
    private readonly Fix[] _aDis = new Fix[4];

    // The state and terrain that the role enters after jumping out of the water.
    public StateType callbackType;
    public readonly TerInfo callbackTer = new();

    public int frameTick;

    /// <summary>
    /// Whether to keep checking if the role starts to drown. False if it is already drowning, or if roles can't drown in this match.
    /// </summary>
    public bool isCheckDrowning = true;

    /// <summary>Whether the role could swim when it entered the water.</summary>
    public bool isSwim;

    public WorldObjectStateWater() : base(StateType.Water) => _cbExitWater = cb_exitWater;

    public new RoleModel model => (RoleModel)base.model;

    public override void Reset()
    {
        base.Reset();
        frameTick = 0;
    }

    public override void Init(CollideConfig_Fix area)
    {
        base.Init(area);
        isCheckDrowning = GameLogic.s_match.matchMeta.drown_frame >= 0;
        isSwim = model.owner.HasTag(TagType.Swim);
        if (!isSwim && isCheckDrowning) startDrowning();

        model.view.Try(static view =>
        {
            view.gfx?.EnterWater();
            view.animator?.PlayRoleCommonAnim(RoleAnimCommonType.Idle);
            view.ui?.ShowTip(TalkMeta.instance[view.model.EnableSwim ? "swim" : "noSwim"], false);
        });
    }

    public override void Leave()
    {
        if (body is { } water) model.EndDrowning(water);
        base.Leave();
        model.Speed = model.meta.speed;
        model.view.Try(static view =>
        {
            view.gfx?.ExitWater();
            view.ui?.EndTip();
        });
    }

    public void startDrowning()
    {
        model.StartDrowning(body!);
        isCheckDrowning = false;
    }

    public override void Simulate()
    {
        if (body is not { } area) return;
        FixVec3 next = model.nextCoord;
        _aDis[0] = area.x - area.w - next.x;
        _aDis[1] = next.x - area.x - area.w;
        _aDis[2] = area.z - area.h - next.z;
        _aDis[3] = next.z - area.z - area.h;

        // There is no shore beyond the map border, so reaching the border doesn't count as leaving the water.
        if (next.x <= TerrainParam.s_borderMin_X || next.x >= TerrainParam.s_borderMax_X) _aDis[0] = _aDis[1] = 0;
        if (next.z <= TerrainParam.s_borderMin_Z || next.z >= TerrainParam.s_borderMax_Z) _aDis[2] = _aDis[3] = 0;

        int side = Crossed(out bool isInside);
        if (isInside) Swim();
        else Leave(area, next, side);
    }

    // Returns the index in _aDis of the edge across which the role leaves the water. If it crosses two edges at a corner, the nearer edge
    // counts. Returns -1 if the role stays inside.
    private int Crossed(out bool isInside)
    {
        int side = -1;
        Fix least = s_farthest;
        isInside = true;
        for (int i = 0; i < _aDis.Length; i++)
        {
            if (_aDis[i] <= 0) continue;
            isInside = false;
            if (_aDis[i] >= least) continue;
            least = _aDis[i];
            side = i;
        }
        return side;
    }

    private void Swim()
    {
        frameTick++;
        if (!isCheckDrowning || !isSwim) return;
        // The role may lose its ability to swim before its swimming time is up.
        if (!model.owner.HasTag(TagType.Swim) || (model.swimFrames > 0 && --model.swimFrames == 0)) startDrowning();
    }

    private void Leave(CollideConfig_Fix area, FixVec3 next, int side)
    {
        Fix radius = model.RealRadius, apart = LogicConst.g_jumpRaw;
        FixVec3 aim = new(next.x, 0, next.z);
        switch (side)
        {
            case 0: aim.x = area.x - area.w - apart - radius; break;
            case 1: aim.x = area.x + area.w + apart + radius; break;
            case 2: aim.z = area.z - area.h - apart - radius; break;
            case 3: aim.z = area.z + area.h + apart + radius; break;
        }

        callbackType = StateType.Empty;
        callbackTer.Clear();
        TerInfo ground = GameLogic.s_collision.GetPosTerrain(aim.x, aim.z, false);
        if (ground is { type: AreaTerrainType.Water, body: { } water })
        {
            body = water;
            return;
        }
        if (ground is { type: AreaTerrainType.Bridge, body: { } bridge })
        {
            aim.y = bridge.heightY;
            callbackType = StateType.Bridge;
            callbackTer.CopyFrom(ground);
        }
        else if (ground.grid != null)
        {
            aim.y = ground.grid.height_fix;
        }
        exitWater(model.coord, aim, area);
    }

    public void exitWater(FixVec3 srcPos, FixVec3 aimPos, CollideConfig_Fix col)
    {
        CurveMoveParam param = MoveParamManager.GetCurveMoveParam(CurveLineType.Bloom, srcPos, aimPos, 10, _cbExitWater);
        param.animEffectType = AnimationEffectType.Jump;
        param.top = LogicConst.g_jumpTop;
        if (model.StartCurve(param)) model.ExitWater(col);
    }

    public void cb_exitWater()
    {
        if (callbackType == StateType.Bridge && callbackTer.body is { } bridge) model.EnterBridge(bridge);
        callbackType = StateType.Empty;
        callbackTer.Clear();
        model.swimFrames = 0;
    }
}
