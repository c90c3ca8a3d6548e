/*
 * Takes an object up, keeps it there for a set time and brings it down, with a curve flight for
 * each trip. Init starts the climb, and Simulate counts frames until it starts the descent. The
 * landing state and terrain are chosen at that moment and kept in callbackType and callbackTer
 * until the descent's callback uses them.
 */
namespace Game;

/// <summary>The flying state: the object takes off, passes over everything for a while, and lands at the nearest free position.</summary>
public class WorldObjectStateFly : WorldObjectState
{
    private readonly AfterAction _cbStartTakeOff;
    private readonly AfterAction _cbStartLanding;

    public EffectFlyStateMeta meta = null!;

    // The state to enter after landing, and the terrain at the landing position.
    public StateType callbackType;
    public readonly TerInfo callbackTer = new();

    public int frameTick;

    /// <summary>When <see cref="frameTick"/> reaches this value, the object starts to land.</summary>
    public int frameEndFly;

    /// <summary>Despite its name, this is the duration of the landing, in logic frames.</summary>
    public int frameEndLanding;

    public WorldObjectStateFly() : base(StateType.Fly)
    {
        _cbStartTakeOff = cb_startTakeOff;
        _cbStartLanding = cb_startLanding;
    }

    private RoleView? view => (RoleView?)model.view;

    public override void Reset() => frameTick = frameEndFly = frameEndLanding = 0;

    public void Init(EffectFlyStateMeta meta)
    {
        Reset();
        this.meta = meta;
        frameEndFly = meta.duration;
        // Needs meta, which supplies the height and duration of the climb.
        startTakeOff();
        view.Try(static view => view.StartFly());
    }

    public void ShowLanding() => view.Try(static view => view.Landing());
    public void ShowEnd() => view.Try(static view => view.EndFly());

    public override void Simulate()
    {
        frameTick++;
        // A duration of 0 or less never times out here. A running curve delays the landing: if the
        // time is up at frame 100 but the climb lasts until 120, the descent waits for the climb.
        if (frameEndFly <= 0 || frameTick < frameEndFly || model.HasState(StateType.Curve)) return;
        frameEndLanding = getLandingFrame();
        startLanding();
    }

    public int getTakeOffFrame() => model.HasState(StateType.HighLand) ? meta.takeoffHighland : meta.takeoff;
    public int getLandingFrame() => model.HasState(StateType.HighLand) ? meta.landingHighland : meta.landing;
    /// <summary>
    /// A scalable object looks for its landing spot at its maximum level, not its current one.
    /// </summary>
    public int getLevel() => model.IsScaleEnable() ? model.MaxLv : model.Lv;

    public void startTakeOff()
    {
        FixVec3 from = model.coord;
        CurveMoveParam param = MoveParamManager.GetCurveMoveParam(CurveLineType.None, from, new(from.x, meta.top, from.z), getTakeOffFrame(), _cbStartTakeOff);
        if (model.StartCurve(param)) model.collision?.ClearGrass();
    }

    public void cb_startTakeOff() { }

    public void startLanding()
    {
        FixVec3 from = model.coord;
        CollisionManager map = GameLogic.s_collision;
        map.GetNearLegalPos(from.x, from.z, getLevel(), out Fix x, out Fix z);
        // The terrain is read at the corrected position, because that is where the object comes
        // down.
        callbackTer.CopyFrom(map.GetPosTerrain(x, z, true));
        Fix y = 0;
        callbackType = LandingPlace.On(callbackTer, model.meta.height, ref y);

        CurveMoveParam param = MoveParamManager.GetCurveMoveParam(CurveLineType.Flop, from, new(x, y, z), frameEndLanding, _cbStartLanding);
        param.isFog = true;
        // If the curve doesn't start, frameTick stays past frameEndFly, so Simulate tries again in
        // the next frame.
        if (model.StartCurve(param)) model.Landing();
    }

    public void cb_startLanding()
    {
        // Both values are copied first, because the fields are cleared before Enter needs them.
        StateType into = callbackType;
        CollideConfig_Fix? body = callbackTer.body;
        callbackType = StateType.Empty;
        callbackTer.Clear();
        model.EndFly();
        LandingPlace.Enter(model, into, body);
    }
}
