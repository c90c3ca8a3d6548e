using QVEngine.LuaType;

namespace Game;

// What each state takes from the object while it lasts, and gives back at its end. A start does nothing for an object that
// has no such state; it may only begin while it is absent.
public partial class WorldObjectModel
{
    /// <summary>By <see cref="StateType"/>; those that it isn't in are empty.</summary>
    public readonly WorldObjectState?[] states = new WorldObjectState?[(int)StateType.Count];

    public bool HasState(StateType type) => states[(int)type] != null;
    public WorldObjectState? GetStateByType(StateType type) => states[(int)type];
    public WorldObjectState? GetStateByIndex(int index) => states[index];
    public void SetState(StateType type, WorldObjectState? state) => states[(int)type] = state;
    public void RemoveState(StateType type) => SetState(type, null);

    /// <summary>Takes it out of a state. False when it isn't in it.</summary>
    protected bool Leave(StateType type)
    {
        if (!HasState(type)) return false;
        RemoveState(type);
        return true;
    }

    public void beforeSimulate_State()
    {
        for (int type = 1; type < (int)StateType.Count; type++) states[type]?.BeforeSimulate();
    }

    public virtual void simulate_State()
    {
        for (int type = 1; type < (int)StateType.Count; type++) states[type]?.Simulate();
    }

    /// <summary>All but the star over its head and a victory.</summary>
    public virtual void RemoveAllStates()
    {
        RemoveDeadState();
        RemoveReviveState();
        RemoveRecoveryState();
        RemoveScaleState();
        RemoveCatchState();
        RemovePoisonState();
        RemoveFightState();
        RemoveLockTargetState();
        RemoveDrowningState();
        RemoveStarState();
        RemoveFlyState();
        RemoveShiftState();
        RemoveCurveState();
        RemoveHighLandState();
        RemoveWaterState();
        RemoveDiveState();
        RemoveBridgeState();
        RemoveHoleState();
        RemoveGrassState();
        RemoveClimbState();
    }

    public bool IsScaleEnable() => GetScaleState() is { isScaleEnable: true };
    public bool IsScaleChanging() => GetScaleState() is { isScaleChanging: true };

    public WorldObjectStateDead? GetDeadState() => HasState(StateType.Dead) ? GetDeadStateRaw() : null;
    public virtual WorldObjectStateDead? GetDeadStateRaw() => null;
    public virtual void StartDead()
    {
        if (GetDeadStateRaw() is not { } state) return;
        state.Init(this);
        SetState(StateType.Dead, state);
        EnableMove = false;
        EnableRotation = false;
        EnableReceiveLeftJoystickOperation = false;
        EnableSkill = false;
        EnableUnEffect = true;
        EnableFood = false;
        EnableStar = false;
        EnableTool = false;
    }
    public virtual void EndDead() => RemoveDeadState();
    public virtual void RemoveDeadState()
    {
        if (!Leave(StateType.Dead)) return;
        EnableMove = true;
        EnableRotation = true;
        EnableReceiveLeftJoystickOperation = true;
        EnableSkill = true;
        EnableUnEffect = false;
        EnableFood = true;
        EnableStar = true;
        EnableTool = true;
    }

    public WorldObjectStateRevive? GetReviveState() => HasState(StateType.Revive) ? GetReviveStateRaw() : null;
    public virtual WorldObjectStateRevive? GetReviveStateRaw() => null;
    public virtual void StartRevive()
    {
        if (GetReviveStateRaw() is not { } state) return;
        state.Init(this);
        SetState(StateType.Revive, state);
    }
    public virtual void EndRevive() => RemoveReviveState();
    public virtual void RemoveReviveState() => RemoveState(StateType.Revive);

    public WorldObjectStateRecovery? GetRecoveryState() => HasState(StateType.Recovery) ? GetRecoveryStateRaw() : null;
    public virtual WorldObjectStateRecovery? GetRecoveryStateRaw() => null;
    public virtual void StartRecovery()
    {
        if (GetRecoveryStateRaw() is not { } state) return;
        state.Init(this);
        SetState(StateType.Recovery, state);
    }
    public void EndRecovery() => RemoveRecoveryState();
    public void RemoveRecoveryState() => Leave(StateType.Recovery);

    public WorldObjectStateScale? GetScaleState() => HasState(StateType.Scale) ? GetScaleStateRaw() : null;
    public virtual WorldObjectStateScale? GetScaleStateRaw() => null;
    public virtual void StartScale(Fix scale, int frameScaleTo, int frameScaleKeep, int frameScaleBack)
    {
        if (GetScaleStateRaw() is not { } state) return;
        state.Init(this, scale, frameScaleTo, frameScaleKeep, frameScaleBack);
        SetState(StateType.Scale, state);
        EnableSkill = false;
    }
    public virtual void EndScale() => RemoveScaleState();
    public virtual void RemoveScaleState()
    {
        if (!Leave(StateType.Scale)) return;
        EnableSkill = true;

        // A death may end it before it has shrunk back.
        Scale = 1;
        view?.ResetScale();
    }

    public WorldObjectStateCatch? GetCatchState() => HasState(StateType.Catch) ? GetCatchStateRaw() : null;
    public virtual WorldObjectStateCatch? GetCatchStateRaw() => null;
    public virtual void StartCatch()
    {
        if (GetCatchStateRaw() is not { } state) return;
        state.Init();
        SetState(StateType.Catch, state);
    }
    public virtual void EndCatch() => RemoveCatchState();
    public virtual void RemoveCatchState() => Leave(StateType.Catch);

    public WorldObjectStatePoison? GetPoisonState() => HasState(StateType.Poison) ? GetPoisonStateRaw() : null;
    public virtual WorldObjectStatePoison? GetPoisonStateRaw() => null;
    public virtual void StartPoison()
    {
        if (GetPoisonStateRaw() is not { } state) return;
        state.Init();
        SetState(StateType.Poison, state);
    }
    public virtual void EndPoison() => RemovePoisonState();
    public virtual void RemovePoisonState() => Leave(StateType.Poison);
    /// <summary>A hit of the poison.</summary>
    public virtual void Poisoning(int reduceHp, ObjectDictionary? param) { }

    public WorldObjectStateFight? GetFightState() => HasState(StateType.Fight) ? GetFightStateRaw() : null;
    public virtual WorldObjectStateFight? GetFightStateRaw() => null;
    public virtual void EnterFight()
    {
        if (GetFightStateRaw() is not { } state) return;
        state.Init(this);
        SetState(StateType.Fight, state);
    }
    public virtual void ExitFight() => RemoveFightState();
    public virtual void RemoveFightState() => Leave(StateType.Fight);

    public WorldObjectStateLockTarget? GetLockTargetState() => HasState(StateType.LockTarget) ? GetLockTargetStateRaw() : null;
    public virtual WorldObjectStateLockTarget? GetLockTargetStateRaw() => null;
    public virtual void StartLockTarget(WorldObjectModel target)
    {
        if (GetLockTargetStateRaw() is not { } state) return;
        state.Init(this, target);
        SetState(StateType.LockTarget, state);
    }
    public virtual void EndLockTarget() => RemoveLockTargetState();
    public virtual void RemoveLockTargetState() => Leave(StateType.LockTarget);

    public WorldObjectStateDrowning? GetDrowningState() => HasState(StateType.Drowning) ? GetDrowningStateRaw() : null;
    public virtual WorldObjectStateDrowning? GetDrowningStateRaw() => null;
    public virtual void StartDrowning(CollideConfig_Fix cc)
    {
        if (GetDrowningStateRaw() is not { } state) return;
        state.Init(this, cc);
        SetState(StateType.Drowning, state);
    }
    public virtual void EndDrowning(CollideConfig_Fix? cc) => RemoveDrowningState();
    public virtual void RemoveDrowningState() => Leave(StateType.Drowning);

    public WorldObjectStateStar? GetStarState() => HasState(StateType.Star) ? GetStarStateRaw() : null;
    public virtual WorldObjectStateStar? GetStarStateRaw() => null;
    public virtual void StartStar()
    {
        if (GetStarStateRaw() is not { } state) return;
        state.Init(view);
        SetState(StateType.Star, state);
    }
    public void EndStar() => RemoveState(StateType.Star);
    public void RemoveStarState() { }

    public WorldObjectStateFly? GetFlyState() => HasState(StateType.Fly) ? GetFlyStateRaw() : null;
    public virtual WorldObjectStateFly? GetFlyStateRaw() => null;
    public virtual void StartFly(EffectFlyStateMeta meta)
    {
        if (GetFlyStateRaw() is not { } state) return;
        state.Init(this, meta);
        SetState(StateType.Fly, state);
    }
    public virtual void EndFly() => RemoveFlyState();
    public virtual void RemoveFlyState() => Leave(StateType.Fly);
    /// <summary>A flight comes down.</summary>
    public virtual void Landing() { }

    public bool IsMoving() => HasState(StateType.Shift) || HasState(StateType.Curve);

    public void StopMove()
    {
        EndShift();
        EndCurve();
    }

    /// <summary>
    /// Whether it can be moved by force now. A dash makes way for the next one, and so does any movement that has come to
    /// its end and only has to say so.
    /// </summary>
    public bool moveCheck(MoveParam param)
    {
        if (!Alive || GetCurveState() is { IsOver: false }) return false;
        EndCurve();
        if (param.type == MoveEffectType.Shift || GetShiftState() is { IsOver: true }) EndShift();
        return true;
    }

    /// <param name="vDir">Where it will go.</param>
    public bool moveBegin(MoveParam param, out FixVec3 vDir)
    {
        vDir = FixVec3.Zero;
        if (!moveCheck(param)) return false;
        owner.RemoveEffectState(EffectStateType.EffectMoveLockState);
        vDir = param.speed >= 0 ? Facing : -Facing;
        Angle = MathUtil.FixVector3toAngle(vDir);
        return true;
    }

    public bool moveEnd() => true;

    public WorldObjectStateShift? GetShiftState() => HasState(StateType.Shift) ? GetShiftStateRaw() : null;
    public virtual WorldObjectStateShift? GetShiftStateRaw() => null;
    public virtual bool StartShift(ShiftMoveParam param)
    {
        if (GetShiftStateRaw() is not { } state) return true;
        state.Init(this, param);
        SetState(StateType.Shift, state);
        EnableReceiveLeftJoystickOperation = false;
        EnableSkill = false;
        return true;
    }
    public virtual void EndShift() => RemoveShiftState();
    public virtual void RemoveShiftState()
    {
        if (!Leave(StateType.Shift)) return;
        EnableReceiveLeftJoystickOperation = true;
        EnableSkill = true;
    }

    public WorldObjectStateCurve? GetCurveState() => HasState(StateType.Curve) ? GetCurveStateRaw() : null;
    public virtual WorldObjectStateCurve? GetCurveStateRaw() => null;
    public virtual bool StartCurve(CurveMoveParam param)
    {
        if (GetCurveStateRaw() is not { } state) return true;
        state.Init(this, param);
        SetState(StateType.Curve, state);
        EnableReceiveLeftJoystickOperation = false;
        EnableFood = false;
        EnableStar = false;
        EnableDead = false;
        EnableSkill = false;
        return true;
    }
    public virtual void EndCurve() => RemoveCurveState();
    public virtual void RemoveCurveState()
    {
        if (!Leave(StateType.Curve)) return;
        EnableReceiveLeftJoystickOperation = true;
        EnableFood = true;
        EnableStar = true;
        EnableDead = true;
        EnableSkill = true;
    }

    public WorldObjectStateHighLand? GetHighLandState() => HasState(StateType.HighLand) ? GetHighLandStateRaw() : null;
    public virtual WorldObjectStateHighLand? GetHighLandStateRaw() => null;
    public virtual void EnterHighLand(CollideConfig_Fix cc)
    {
        if (GetHighLandStateRaw() is not { } state) return;
        state.Init(this, cc);
        SetState(StateType.HighLand, state);
    }
    public virtual void ExitHighLand() => RemoveHighLandState();
    public virtual void RemoveHighLandState() => Leave(StateType.HighLand);

    public WorldObjectStateWater? GetWaterState() => HasState(StateType.Water) ? GetWaterStateRaw() : null;
    public virtual WorldObjectStateWater? GetWaterStateRaw() => null;
    public virtual void EnterWater(CollideConfig_Fix cc)
    {
        if (GetWaterStateRaw() is not { } state) return;
        state.Init(this, cc);
        SetState(StateType.Water, state);
        EnableSkill = false;
    }
    public virtual void ExitWater(CollideConfig_Fix? cc) => RemoveWaterState();
    public virtual void RemoveWaterState()
    {
        if (!Leave(StateType.Water)) return;
        EnableSkill = true;
    }

    public WorldObjectStateDive? GetDiveState() => HasState(StateType.Dive) ? GetDiveStateRaw() : null;
    public virtual WorldObjectStateDive? GetDiveStateRaw() => null;
    public virtual void EnterDive(DiveConfig_Fix dc)
    {
        if (GetDiveStateRaw() is not { } state) return;
        state.Init(this, dc);
        SetState(StateType.Dive, state);
    }
    public virtual void ExitDive(DiveConfig_Fix? dc) => RemoveDiveState();
    public virtual void RemoveDiveState() => Leave(StateType.Dive);

    public WorldObjectStateBridge? GetBridgeState() => HasState(StateType.Bridge) ? GetBridgeStateRaw() : null;
    public virtual WorldObjectStateBridge? GetBridgeStateRaw() => null;
    public virtual void EnterBridge(CollideConfig_Fix cc)
    {
        if (GetBridgeStateRaw() is not { } state) return;
        state.Init(this, cc);
        SetState(StateType.Bridge, state);
        GameLogic.s_bridges.Add(cc.cc.id, owner.id);
    }
    public virtual void ExitBridge(CollideConfig_Fix? cc) => RemoveBridgeState();
    public virtual void RemoveBridgeState() => Leave(StateType.Bridge);

    public WorldObjectStateHole? GetHoleState() => HasState(StateType.Hole) ? GetHoleStateRaw() : null;
    public virtual WorldObjectStateHole? GetHoleStateRaw() => null;
    public virtual void EnterHole(Hole hole, Hole aimHole)
    {
        if (GetHoleStateRaw() is not { } state) return;
        state.Init(this, hole, aimHole);
        SetState(StateType.Hole, state);
        EnableReceiveLeftJoystickOperation = false;
        EnableFood = false;
        EnableStar = false;
        EnableDead = false;
        EnableSkill = false;
    }
    public virtual void ExitHole(Hole? hole) => RemoveHoleState();
    public void RemoveHoleState()
    {
        if (!Leave(StateType.Hole)) return;
        EnableReceiveLeftJoystickOperation = true;
        EnableFood = true;
        EnableStar = true;
        EnableDead = true;
        EnableSkill = true;
    }

    public WorldObjectStateGrass? GetGrassState() => HasState(StateType.Grass) ? GetGrassStateRaw() : null;
    public virtual WorldObjectStateGrass? GetGrassStateRaw() => null;
    public virtual void EnterGrass(GrassConfig_Fix gc)
    {
        if (GetGrassStateRaw() is not { } state) return;
        state.Init(this, gc);
        SetState(StateType.Grass, state);
    }
    public virtual void ExitGrass(GrassConfig_Fix? gc) => RemoveGrassState();
    public virtual void RemoveGrassState() => Leave(StateType.Grass);

    public WorldObjectStateClimb? GetClimbState() => HasState(StateType.Climb) ? GetClimbStateRaw() : null;
    public virtual WorldObjectStateClimb? GetClimbStateRaw() => null;
    public virtual void EnterClimb(ClimbConfig_Fix cc)
    {
        if (GetClimbStateRaw() is not { } state) return;
        state.Init(this, cc);
        SetState(StateType.Climb, state);
    }
    public virtual void ExitClimb(ClimbConfig_Fix? cc) => RemoveClimbState();
    public virtual void RemoveClimbState() => Leave(StateType.Climb);

    public WorldObjectStateVictory? GetVictoryState() => HasState(StateType.Victory) ? GetVictoryStateRaw() : null;
    public virtual WorldObjectStateVictory? GetVictoryStateRaw() => null;
    public virtual void EnterVictory(VictoryConfig_Fix vc)
    {
        if (GetVictoryStateRaw() is not { } state) return;
        state.Init(this, vc);
        SetState(StateType.Victory, state);
    }
    public virtual void ExitVictory(VictoryConfig_Fix? vc) => RemoveVictoryState();
    public virtual void RemoveVictoryState() => Leave(StateType.Victory);
}
