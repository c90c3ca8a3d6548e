namespace Game;

/// <summary>
/// The state of travelling underground from one hole to another, in straight legs of random length that alternate between x
/// and z.
/// </summary>
public class WorldObjectStateHole : WorldObjectState
{
    private const int MinLeg = 6;

    /// <summary>If the holes are less than this distance apart along an axis, the object doesn't travel along that axis.</summary>
    private static readonly Fix s_fixPerf = (Fix)1 / 5;

    private readonly AfterAction _cbExitHole;

    /// <summary>The hole that the object entered.</summary>
    public Hole hole = null!;
    /// <summary>The hole where the object will come out.</summary>
    public Hole aimHole = null!;

    public FixVec3 incCoord;

    // The movement per logic frame along each axis.
    public Fix rawIncX;
    public Fix rawIncZ;

    /// <summary>The end of the current leg. The object travels between the holes in several legs, alternately along x and z.</summary>
    public FixVec3 nextCoord;
    public FixVec3 nowCoord;

    /// <summary>The axis along which the object is travelling: 0 for x, 1 for z.</summary>
    public int dir;

    /// <summary>Whether the object has arrived below the exit hole. It comes out in the next logic frame.</summary>
    public bool overCache;

    /// <summary>
    /// True if the object is already at the exit hole's x coordinate, or will be there at the end of its current movement.
    /// </summary>
    public bool overCacheX;
    /// <summary>
    /// True if the object is already at the exit hole's z coordinate, or will be there at the end of its current movement.
    /// </summary>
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

        // If both holes are at almost the same position, the object has already arrived.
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

    // Returns the x or z coordinate at which the next leg ends. Its length is random. If the rest of the path would be too short for
    // another leg, this leg ends at the exit hole's coordinate.
    private Fix NextLeg(Fix whole, Fix aim, Fix now, RandomType purpose, ref bool isLast)
    {
        int most = (FixMath.Abs(whole) / 2 + 1).toInt();
        int drawn = MathUtil.Random(MinLeg, most, purpose, model.owner.Type, model.owner.id);
        int length = drawn < MinLeg ? MinLeg : drawn;
        isLast = length + MinLeg >= FixMath.Abs(aim - now);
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

    /// <summary>
    /// Makes the object come out of the exit hole. If the object hasn't arrived there yet, it comes out of the hole that it entered.
    /// </summary>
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
