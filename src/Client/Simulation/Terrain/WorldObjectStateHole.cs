namespace Game;

/// <summary>
/// Travelling below the ground from one hole to another: straight legs along x and z in turn, each as long as it is drawn,
/// until the other hole is reached.
/// </summary>
public class WorldObjectStateHole : WorldObjectState
{
    private const int ShortestLeg = 6;

    /// <summary>Holes that lie closer together along an axis need no leg along it.</summary>
    private static readonly Fix s_fixPerf = (Fix)1 / 5;

    private readonly AfterAction _cbExitHole;

    /// <summary>Where it went in, and where it wants to come out.</summary>
    public Hole hole = null!;
    public Hole aimHole = null!;

    public FixVec3 incCoord;

    // The way of a frame.
    public Fix rawIncX;
    public Fix rawIncZ;

    /// <summary>The end of the leg.</summary>
    public FixVec3 nextCoord;
    public FixVec3 nowCoord;

    /// <summary>The axis of the leg: 0 for x, 1 for z.</summary>
    public int dir;

    /// <summary>It has arrived, and comes out in the next frame.</summary>
    public bool overCache;

    // Along this axis no further leg is needed.
    public bool overCacheX;
    public bool overCacheZ;

    public int frameTick;

    public WorldObjectStateHole() : base(StateType.Hole) => _cbExitHole = cb_exitHole;

    public override void Reset()
    {
        overCache = overCacheX = overCacheZ = false;
        frameTick = 0;
    }

    public virtual void Init(Hole hole, Hole aimHole)
    {
        this.hole = hole;
        this.aimHole = aimHole;
        Reset();
        hole.view.Try(static view => view.PlayFog());
        initHoleTrip();
    }

    private void initHoleTrip()
    {
        nowCoord = model.coord;
        dir = 0;
        incCoord = aimHole.model.coord - hole.model.coord;
        int speed = GameLogic.s_match.matchMeta.hole_speed;
        rawIncX = (Fix)(incCoord.x < 0 ? -speed : speed) / 100;
        rawIncZ = (Fix)(incCoord.z < 0 ? -speed : speed) / 100;
        if (FixMath.Abs(incCoord.x) < s_fixPerf)
        {
            overCacheX = true;
            dir = 1;
        }
        if (FixMath.Abs(incCoord.z) < s_fixPerf) overCacheZ = true;

        // The other one may lie in the same place.
        overCache = overCacheX && overCacheZ;
        if (!overCache) nextHoleTrip();
    }

    private void nextHoleTrip()
    {
        FixVec3 aim = aimHole.model.coord;
        Fix depth = -model.meta.height * LogicConst.g_holeBiliY;
        if (dir == 0)
        {
            if (overCacheX) return;
            if (overCacheZ) (nextCoord, overCacheX) = (new(aim.x, depth, aim.z), true);
            else nextCoord = new(NextLeg(incCoord.x, aim.x, nowCoord.x, RandomType.Collision_HoleAction_NextHoleTrip1, ref overCacheX), depth, nowCoord.z);
        }
        else
        {
            if (overCacheZ) return;
            if (overCacheX) (nextCoord, overCacheZ) = (new(aim.x, depth, aim.z), true);
            else nextCoord = new(nowCoord.x, depth, NextLeg(incCoord.z, aim.z, nowCoord.z, RandomType.Collision_HoleAction_NextHoleTrip2, ref overCacheZ));
        }
    }

    // No leg ends so close to the aim that the rest would be too short for another one.
    private Fix NextLeg(Fix whole, Fix aim, Fix now, RandomType purpose, ref bool isLast)
    {
        int most = (FixMath.Abs(whole) / 2 + 1).toInt();
        int drawn = MathUtil.Random(ShortestLeg, most, purpose, model.owner.Type, model.owner.id);
        int length = drawn < ShortestLeg ? ShortestLeg : drawn;
        isLast = length + ShortestLeg >= FixMath.Abs(aim - now);
        return isLast ? aim : now + (whole < 0 ? -length : length);
    }

    public override void Simulate()
    {
        frameTick++;
        if (overCache)
        {
            ExitHole();
            return;
        }

        Fix way = dir == 0 ? rawIncX : rawIncZ;
        Fix rest = dir == 0 ? nextCoord.x - nowCoord.x : nextCoord.z - nowCoord.z;
        bool isEnd = FixMath.Abs(way) >= FixMath.Abs(rest);
        if (isEnd) nowCoord = nextCoord;
        else if (dir == 0) nowCoord.x += way;
        else nowCoord.z += way;

        model.nextCoord = nowCoord;
        if (!isEnd) return;
        overCache = overCacheX && overCacheZ;
        if (overCache) return;
        dir = 1 - dir;
        nextHoleTrip();
    }

    /// <summary>Comes out: of the other hole once it has arrived there, else, when its hole closes, of that one.</summary>
    public void ExitHole()
    {
        Hole exit = overCache ? aimHole : hole;
        exit.view.Try(static view => view.PlayFog());
        FixVec3 facing = model.Facing, mouth = exit.info.coord;
        Fix length = FixMath.Sqrt(facing.x * facing.x + facing.z * facing.z);
        Fix away = exit.info.r + LogicConst.g_holeRaw;
        FixVec3 from = new(mouth.x, 0 - model.meta.height, mouth.z);
        model.owner.ChangePos(from);

        FixVec3 rim = new(mouth.x + facing.x * away / length, 0, mouth.z + facing.z * away / length);
        CurveMoveParam param = MoveParamManager.GetCurveMoveParam(CurveLineType.Bloom, from, rim, 10, _cbExitHole);
        if (model.StartCurve(param)) model.ExitHole(exit);
    }

    public virtual void cb_exitHole() { }
}
