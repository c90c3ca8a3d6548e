using QVEngine.LuaType;

namespace Game;

// The object's states. Each state has a class with its behaviour, and an entry in StateTable with its restrictions and events. The methods
// here start and end states. They do nothing if the object doesn't support the state.
public partial class WorldObjectModel
{
    /// <summary>The object's active states, indexed by <see cref="StateType"/>. Contains null for each state that isn't active.</summary>
    public readonly WorldObjectState?[] states = new WorldObjectState?[(int)StateType.Count];

    private WorldObjectState[] _ownStates = [];

    // True while the dead state is being started. Prevents a second death: starting the state raises events, and their listeners may
    // damage the object again.
    private bool _isDying;

    /// <summary>Sets the states that the object supports.</summary>
    protected void Have(params WorldObjectState[] own)
    {
        _ownStates = own;
        foreach (WorldObjectState state in own) state.model = this;
    }

    private WorldObjectState? Own(StateType type)
    {
        foreach (WorldObjectState state in _ownStates)
        {
            if (state.type == type) return state;
        }
        return null;
    }

    public bool HasState(StateType type) => states[(int)type] != null;
    public WorldObjectState? GetStateByType(StateType type) => states[(int)type];
    public WorldObjectState? GetStateByIndex(int index) => states[index];
    public void SetState(StateType type, WorldObjectState? state) => states[(int)type] = state;
    public void RemoveState(StateType type) => SetState(type, null);

    /// <summary>Starts a state that has already been initialized.</summary>
    private void Begin(WorldObjectState state, object? area = null)
    {
        StateRow row = StateTable.Rows[state.type];
        // An active state can be started again, for example when a role swims from one water area into another. Don't apply its restrictions
        // twice.
        if (!HasState(state.type)) Hold(true, row.Takes);
        SetState(state.type, state);
        if (row.Begins is { } message) SendEvent(message, row.Key, area);
    }

    /// <summary>Ends a state, and raises its end event if it has one. Does nothing if the state isn't active.</summary>
    private void End(StateType type, object? area = null)
    {
        if (!HasState(type)) return;
        Remove(type);
        StateRow row = StateTable.Rows[type];
        if (row.Ends is { } message) SendEvent(message, row.Key, area);
    }

    /// <summary>Ends a state and its restrictions without raising an event.</summary>
    private void Remove(StateType type)
    {
        if (HasState(type))
        {
            RemoveState(type);
            Hold(false, StateTable.Rows[type].Takes);
        }
        Own(type)?.Leave();
    }

    /// <summary>Raises an event. Does nothing by default, because only roles raise events.</summary>
    internal virtual void SendEvent(EventMessageType type, string? key = null, object? area = null) { }

    private void Start(StateType type)
    {
        if (HasState(type) || Own(type) is not { } state) return;
        state.Init();
        Begin(state);
    }

    private void Enter<T>(StateType type, T area) where T : BaseConfig_Fix
    {
        if (Own(type) is not WorldObjectStateArea<T> state || (HasState(type) && state.body == area)) return;
        state.Init(area);
        if (state.body == area) Begin(state, area);
        // Init raises events. If one of their listeners has killed the object, all its states have ended, so this one mustn't begin.
        else state.Leave();
    }

    public void beforeSimulate_State()
    {
        for (int type = 1; type < (int)StateType.Count; type++) states[type]?.BeforeSimulate();
    }

    public virtual void simulate_State()
    {
        for (int type = 1; type < (int)StateType.Count; type++) states[type]?.Simulate();
    }

    /// <summary>Ends all states except for those that outlast the object's death. Doesn't raise events.</summary>
    public void RemoveAllStates()
    {
        for (StateType type = StateType.Dead; type < StateType.Count; type++)
        {
            if (!StateTable.Rows[type].OutlivesDeath) Remove(type);
        }
    }

    public WorldObjectStateDead? GetDeadState() => (WorldObjectStateDead?)GetStateByType(StateType.Dead);
    public WorldObjectStateDead? GetDeadStateRaw() => (WorldObjectStateDead?)Own(StateType.Dead);
    public void EndDead() => End(StateType.Dead);
    public void RemoveDeadState() => Remove(StateType.Dead);

    public void StartDead()
    {
        if (_isDying) return;
        _isDying = true;
        try
        {
            Start(StateType.Dead);
        }
        finally
        {
            _isDying = false;
        }
    }

    public WorldObjectStateRevive? GetReviveState() => (WorldObjectStateRevive?)GetStateByType(StateType.Revive);
    public WorldObjectStateRevive? GetReviveStateRaw() => (WorldObjectStateRevive?)Own(StateType.Revive);
    public void StartRevive() => Start(StateType.Revive);
    public void EndRevive() => End(StateType.Revive);
    public void RemoveReviveState() => Remove(StateType.Revive);

    public WorldObjectStateRecovery? GetRecoveryState() => (WorldObjectStateRecovery?)GetStateByType(StateType.Recovery);
    public WorldObjectStateRecovery? GetRecoveryStateRaw() => (WorldObjectStateRecovery?)Own(StateType.Recovery);
    public void StartRecovery() => Start(StateType.Recovery);
    public void EndRecovery() => End(StateType.Recovery);
    public void RemoveRecoveryState() => Remove(StateType.Recovery);

    public WorldObjectStateScale? GetScaleState() => (WorldObjectStateScale?)GetStateByType(StateType.Scale);
    public WorldObjectStateScale? GetScaleStateRaw() => (WorldObjectStateScale?)Own(StateType.Scale);
    public bool IsScaleEnable() => GetScaleState() is { isScaleEnable: true };
    public bool IsScaleChanging() => GetScaleState() is { isScaleChanging: true };
    public void EndScale() => End(StateType.Scale);
    public void RemoveScaleState() => Remove(StateType.Scale);

    public void StartScale(Fix scale, int frameScaleTo, int frameScaleKeep, int frameScaleBack)
    {
        if (HasState(StateType.Scale) || GetScaleStateRaw() is not { } state) return;
        state.Init(scale, frameScaleTo, frameScaleKeep, frameScaleBack);
        Begin(state);
    }

    public WorldObjectStateCatch? GetCatchState() => (WorldObjectStateCatch?)GetStateByType(StateType.Catch);
    public WorldObjectStateCatch? GetCatchStateRaw() => (WorldObjectStateCatch?)Own(StateType.Catch);
    public void StartCatch() => Start(StateType.Catch);
    public void EndCatch() => End(StateType.Catch);
    public void RemoveCatchState() => Remove(StateType.Catch);

    public WorldObjectStatePoison? GetPoisonState() => (WorldObjectStatePoison?)GetStateByType(StateType.Poison);
    public WorldObjectStatePoison? GetPoisonStateRaw() => (WorldObjectStatePoison?)Own(StateType.Poison);
    public void StartPoison() => Start(StateType.Poison);
    public void EndPoison() => End(StateType.Poison);
    public void RemovePoisonState() => Remove(StateType.Poison);

    /// <summary>Applies poison damage, if the object is in the poison zone.</summary>
    public void Poisoning(int reduceHp, ObjectDictionary? param) => GetPoisonState()?.Hurt(reduceHp, param);

    public WorldObjectStateFight? GetFightState() => (WorldObjectStateFight?)GetStateByType(StateType.Fight);
    public WorldObjectStateFight? GetFightStateRaw() => (WorldObjectStateFight?)Own(StateType.Fight);
    public void RemoveFightState() => Remove(StateType.Fight);

    /// <summary>Starts the fight state. If the object is already in a fight, prolongs it.</summary>
    public void EnterFight()
    {
        if (GetFightState() is { } fight) fight.Reset();
        else Start(StateType.Fight);
    }

    public void ExitFight()
    {
        // If an object's death is postponed, it already has the state Dead, but Alive is still true. Keep the fight state until it really
        // dies, because the list of attackers is needed to credit the killer.
        if (!Alive || !HasState(StateType.Dead)) End(StateType.Fight);
    }

    public WorldObjectStateLockTarget? GetLockTargetState() => (WorldObjectStateLockTarget?)GetStateByType(StateType.LockTarget);
    public WorldObjectStateLockTarget? GetLockTargetStateRaw() => (WorldObjectStateLockTarget?)Own(StateType.LockTarget);
    public void EndLockTarget() => End(StateType.LockTarget);
    public void RemoveLockTargetState() => Remove(StateType.LockTarget);

    /// <summary>Locks on to a target, replacing the previous one.</summary>
    public void StartLockTarget(WorldObjectModel target)
    {
        if (GetLockTargetStateRaw() is not { } state || state.lockTarget == target) return;
        state.Init(target);
        Begin(state);
    }

    public WorldObjectStateDrowning? GetDrowningState() => (WorldObjectStateDrowning?)GetStateByType(StateType.Drowning);
    public WorldObjectStateDrowning? GetDrowningStateRaw() => (WorldObjectStateDrowning?)Own(StateType.Drowning);
    public void EndDrowning(CollideConfig_Fix? cc) => End(StateType.Drowning, cc);
    public void RemoveDrowningState() => Remove(StateType.Drowning);

    public void StartDrowning(CollideConfig_Fix cc)
    {
        if (!HasState(StateType.Drowning)) Enter(StateType.Drowning, cc);
    }

    public WorldObjectStateStar? GetStarState() => (WorldObjectStateStar?)GetStateByType(StateType.Star);
    public WorldObjectStateStar? GetStarStateRaw() => (WorldObjectStateStar?)Own(StateType.Star);
    public void StartStar() => Start(StateType.Star);
    public void EndStar() => RemoveState(StateType.Star);
    public void RemoveStarState() { }

    public WorldObjectStateFly? GetFlyState() => (WorldObjectStateFly?)GetStateByType(StateType.Fly);
    public WorldObjectStateFly? GetFlyStateRaw() => (WorldObjectStateFly?)Own(StateType.Fly);
    public void RemoveFlyState() => Remove(StateType.Fly);

    public void StartFly(EffectFlyStateMeta meta) => StartFly(meta, 0);

    /// <param name="duration">The duration in logic frames. Only used if <paramref name="meta"/> has no constant duration.</param>
    internal void StartFly(EffectFlyStateMeta meta, int duration)
    {
        if (HasState(StateType.Fly) || GetFlyStateRaw() is not { } state) return;
        state.Init(meta);
        if (state.frameEndFly <= 0) state.frameEndFly = duration;
        Begin(state);
    }

    /// <summary>Plays the landing animation at the end of a flight.</summary>
    public void Landing() => GetFlyState()?.ShowLanding();

    public void EndFly()
    {
        GetFlyState()?.ShowEnd();
        End(StateType.Fly);
    }

    public WorldObjectStateShift? GetShiftState() => (WorldObjectStateShift?)GetStateByType(StateType.Shift);
    public WorldObjectStateShift? GetShiftStateRaw() => (WorldObjectStateShift?)Own(StateType.Shift);
    public void EndShift() => End(StateType.Shift);
    public void RemoveShiftState() => Remove(StateType.Shift);

    /// <summary>
    /// Starts a dash or knockback. If another one is running, ends it first. Returns false if the object is dead or jumping. Does nothing
    /// and returns true if the object doesn't support dashes.
    /// </summary>
    public bool StartShift(ShiftMoveParam param)
    {
        if (GetShiftStateRaw() is not { } state) return true;
        if (!moveBegin(param, out FixVec3 direction)) return false;
        param.direction = direction;
        state.Init(param);
        Begin(state);
        return true;
    }

    public WorldObjectStateCurve? GetCurveState() => (WorldObjectStateCurve?)GetStateByType(StateType.Curve);
    public WorldObjectStateCurve? GetCurveStateRaw() => (WorldObjectStateCurve?)Own(StateType.Curve);
    public void EndCurve() => End(StateType.Curve);
    public void RemoveCurveState() => Remove(StateType.Curve);

    /// <summary>
    /// Starts a jump or throw. A dash in progress continues. Returns false if the object is dead or already in the air. For objects that
    /// don't support jumps, does nothing and returns true.
    /// </summary>
    public bool StartCurve(CurveMoveParam param)
    {
        if (GetCurveStateRaw() is not { } state) return true;
        if (!moveBegin(param, out _)) return false;
        state.Init(param);
        Begin(state);
        return true;
    }

    public WorldObjectStateHighLand? GetHighLandState() => (WorldObjectStateHighLand?)GetStateByType(StateType.HighLand);
    public WorldObjectStateHighLand? GetHighLandStateRaw() => (WorldObjectStateHighLand?)Own(StateType.HighLand);
    public void EnterHighLand(CollideConfig_Fix cc) => Enter(StateType.HighLand, cc);
    public void ExitHighLand() => End(StateType.HighLand);
    public void RemoveHighLandState() => Remove(StateType.HighLand);

    public WorldObjectStateWater? GetWaterState() => (WorldObjectStateWater?)GetStateByType(StateType.Water);
    public WorldObjectStateWater? GetWaterStateRaw() => (WorldObjectStateWater?)Own(StateType.Water);
    public void EnterWater(CollideConfig_Fix cc) => Enter(StateType.Water, cc);
    public void ExitWater(CollideConfig_Fix? cc) => End(StateType.Water, cc);
    public void RemoveWaterState() => Remove(StateType.Water);

    public WorldObjectStateDive? GetDiveState() => (WorldObjectStateDive?)GetStateByType(StateType.Dive);
    public WorldObjectStateDive? GetDiveStateRaw() => (WorldObjectStateDive?)Own(StateType.Dive);
    public void EnterDive(DiveConfig_Fix dc) => Enter(StateType.Dive, dc);
    public void ExitDive(DiveConfig_Fix? dc) => End(StateType.Dive, dc);
    public void RemoveDiveState() => Remove(StateType.Dive);

    public WorldObjectStateBridge? GetBridgeState() => (WorldObjectStateBridge?)GetStateByType(StateType.Bridge);
    public WorldObjectStateBridge? GetBridgeStateRaw() => (WorldObjectStateBridge?)Own(StateType.Bridge);
    public void EnterBridge(CollideConfig_Fix cc) => Enter(StateType.Bridge, cc);
    public void ExitBridge(CollideConfig_Fix? cc) => End(StateType.Bridge, cc);
    public void RemoveBridgeState() => Remove(StateType.Bridge);

    public WorldObjectStateHole? GetHoleState() => (WorldObjectStateHole?)GetStateByType(StateType.Hole);
    public WorldObjectStateHole? GetHoleStateRaw() => (WorldObjectStateHole?)Own(StateType.Hole);
    public void ExitHole(Hole? hole) => End(StateType.Hole, hole);
    public void RemoveHoleState() => Remove(StateType.Hole);

    public void EnterHole(Hole hole, Hole aimHole)
    {
        if (GetHoleStateRaw() is not { } state || (HasState(StateType.Hole) && state.hole == hole && state.aimHole == aimHole)) return;
        state.Init(hole, aimHole);
        Begin(state, hole);
    }

    public WorldObjectStateGrass? GetGrassState() => (WorldObjectStateGrass?)GetStateByType(StateType.Grass);
    public WorldObjectStateGrass? GetGrassStateRaw() => (WorldObjectStateGrass?)Own(StateType.Grass);
    public void EnterGrass(GrassConfig_Fix gc) => Enter(StateType.Grass, gc);
    public void ExitGrass(GrassConfig_Fix? gc) => End(StateType.Grass, gc);
    public void RemoveGrassState() => Remove(StateType.Grass);

    public WorldObjectStateClimb? GetClimbState() => (WorldObjectStateClimb?)GetStateByType(StateType.Climb);
    public WorldObjectStateClimb? GetClimbStateRaw() => (WorldObjectStateClimb?)Own(StateType.Climb);
    public void EnterClimb(ClimbConfig_Fix cc) => Enter(StateType.Climb, cc);
    public void ExitClimb(ClimbConfig_Fix? cc) => End(StateType.Climb, cc);
    public void RemoveClimbState() => Remove(StateType.Climb);

    public WorldObjectStateVictory? GetVictoryState() => (WorldObjectStateVictory?)GetStateByType(StateType.Victory);
    public WorldObjectStateVictory? GetVictoryStateRaw() => (WorldObjectStateVictory?)Own(StateType.Victory);
    public void ExitVictory(VictoryConfig_Fix? vc) => End(StateType.Victory, vc);
    public void RemoveVictoryState() => Remove(StateType.Victory);

    /// <summary>Called when the object enters a base. Does nothing if the base belongs to another team.</summary>
    public void EnterVictory(VictoryConfig_Fix vc)
    {
        if (TeamID == vc.vc.teamID) Enter(StateType.Victory, vc);
    }
}
