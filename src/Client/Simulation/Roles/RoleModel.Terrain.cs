/*
 * Tracks which terrain and map areas a role is in, by extending the base class's enter, exit and
 * remove steps with events, visuals and buttons. An Enter method ignores the area the role is
 * already in, lets the base class do its part, then posts an event; an Exit method does nothing
 * unless the state is active. The Remove methods undo side effects and reset the reused state
 * objects, so cleanup that must happen on removal belongs there and not in Exit. Drowning depends
 * on water: removing the water state also ends it.
 */
namespace Game;

// What ground a role is on, and in which areas of the map.
public partial class RoleModel
{
    public readonly WorldObjectStateDrowning drowningState = new();
    public readonly RoleStateHighLand highLandState = new();
    public readonly WorldObjectStateWater waterState = new();
    public readonly WorldObjectStateDive diveState = new();
    public readonly WorldObjectStateBridge bridgeState = new();
    public readonly RoleStateHole holeState = new();
    public readonly WorldObjectStateGrass grassState = new();
    public readonly WorldObjectStateClimb climbState = new();
    public readonly WorldObjectStateVictory victoryState = new();

    /// <summary>
    /// These getters return the role's own state object whether or not that state is active. To
    /// learn whether the role is in an area, use HasState or the getters without Raw, whose result
    /// is checked for null here.
    /// </summary>
    public override WorldObjectStateDrowning GetDrowningStateRaw() => drowningState;
    public override RoleStateHighLand GetHighLandStateRaw() => highLandState;
    public override WorldObjectStateWater GetWaterStateRaw() => waterState;
    public override WorldObjectStateDive GetDiveStateRaw() => diveState;
    public override WorldObjectStateBridge GetBridgeStateRaw() => bridgeState;
    public override RoleStateHole GetHoleStateRaw() => holeState;
    public override WorldObjectStateGrass GetGrassStateRaw() => grassState;
    public override WorldObjectStateClimb GetClimbStateRaw() => climbState;
    public override WorldObjectStateVictory GetVictoryStateRaw() => victoryState;

    public override void EnterHighLand(CollideConfig_Fix cc)
    {
        // Reporting the same body again changes nothing and posts no second event. A different
        // body passes, even while the state is active.
        if (GetHighLandState()?.body == cc) return;
        base.EnterHighLand(cc);
        Post(s_Enable_EnterHighLand, EventMessageType.RoleEnterHighLand, false);
    }

    public override void ExitHighLand()
    {
        if (!HasState(StateType.HighLand)) return;
        base.ExitHighLand();
        // Unlike the events sent through PostArea, the two highland events don't pass on the
        // area's configuration.
        Post(s_Enable_ExitHighLand, EventMessageType.RoleExitHighLand, false);
    }

    public override void RemoveHighLandState()
    {
        base.RemoveHighLandState();
        // Reset comes after the base call, so the base class still finds the state's data while it
        // removes the state.
        highLandState.Reset();
    }

    public override void EnterWater(CollideConfig_Fix cc)
    {
        if (GetWaterState()?.body == cc) return;
        // Another stretch of water: the gate is closed once, however many there are.
        if (HasState(StateType.Water)) EnableSkill = true;
        base.EnterWater(cc);
        // The view and its parts are optional. Without them, the state change and the event below
        // still happen.
        view?.gfx?.EnterWater();
        view?.animator?.PlayRoleCommonAnim(RoleAnimCommonType.Idle);
        view?.ui?.ShowTip(TalkMeta.instance[EnableSwim ? "swim" : "noSwim"], false);
        PostArea(s_Enable_EnterWater, EventMessageType.RoleEnterWater, EventKey.Water, cc);
    }

    public override void ExitWater(CollideConfig_Fix? cc)
    {
        // Makes repeated exits harmless: without the state, there is no base call and no event.
        // The area may be null and is then passed on as null.
        if (!HasState(StateType.Water)) return;
        base.ExitWater(cc);
        PostArea(s_Enable_ExitWater, EventMessageType.RoleExitWater, EventKey.Water, cc);
    }

    public override void RemoveWaterState()
    {
        base.RemoveWaterState();
        // The body has to be read before Reset, because the event for the end of drowning names
        // this water. EndDrowning itself returns if the role isn't drowning, so no check is needed
        // here.
        if (waterState.body is { } water) EndDrowning(water);
        waterState.Reset();
        // Speed goes back to the configured value, not to the one the role had when it entered the
        // water.
        Speed = meta.speed;
        view?.gfx?.ExitWater();
    }

    public override void StartDrowning(CollideConfig_Fix cc)
    {
        // A second start while the role is drowning would reset the bar and post the event again.
        if (HasState(StateType.Drowning)) return;
        base.StartDrowning(cc);
        view?.ui?.ResetBar(RoleUI.BarType.Drown);
        PostArea(s_Enable_StartDrowning, EventMessageType.RoleStartDrowning, EventKey.Water, cc);
    }

    public override void EndDrowning(CollideConfig_Fix? cc)
    {
        if (!HasState(StateType.Drowning)) return;
        base.EndDrowning(cc);
        PostArea(s_Enable_EndDrowning, EventMessageType.RoleEndDrowning, EventKey.Water, cc);
    }

    public override void RemoveDrowningState()
    {
        base.RemoveDrowningState();
        drowningState.Reset();
        // Clears the bar only if it still shows drowning, so that a bar of another type stays
        // visible.
        if (view?.ui is { barType: RoleUI.BarType.Drown } ui) ui.ResetBar(RoleUI.BarType.None);
    }

    /// <summary>A role that comes back to life in the water leaps to the nearest shore.</summary>
    public void OutWater()
    {
        if (!HasState(StateType.Water)) return;
        // The water state comes from an area's body, but this test uses the terrain grid at the
        // role's position, so the two can disagree. In that case the role stays where it is and an
        // error is logged.
        if (!IsWater(coord, out int column, out int row))
        {
            GameUtil.LogError("RoleModel.OutWater: Terrain is not water !", GameUtil.CHANNEL_COMMON, true);
            return;
        }
        GameLogic.s_collision.GetNearSidePos(column, row, out Fix x, out Fix z);

        // Only x and z come from the shore search. The leap's target height is 0.
        CurveMoveParam leap = MoveParamManager.GetCurveMoveParam(CurveLineType.None, coord, new(x, 0, z), GameConst.logicFramesPerSecond, null);
        leap.animEffectType = AnimationEffectType.Jump;
        leap.top = 1;
        leap.isTop = true;
        leap.isHorizon = true;
        StartCurve(leap);
    }

    /// <summary>
    /// Converts a position to a grid cell by dividing x and z by the cell size, ignoring height.
    /// The column and row are set even if the result is false.
    /// </summary>
    private static bool IsWater(FixVec3 at, out int column, out int row)
    {
        column = (at.x / TerrainParam.s_terrainGridFix).toInt();
        row = (at.z / TerrainParam.s_terrainGridFix).toInt();
        return GameMain.s_gameConfig.GetTerrainGrid(column, row) == TerrainParam.s_terrainGridTypeNum;
    }

    public override void EnterDive(DiveConfig_Fix dc)
    {
        if (GetDiveState()?.body == dc) return;
        base.EnterDive(dc);
        // Only the player's own role changes the buttons, since other roles run through this code
        // too.
        if (owner.IsPlayer()) UIManager.s_UIFuncBtnManager.AddBtn(UIFuncBtnTypes.Dive);
        PostArea(s_Enable_EnterDive, EventMessageType.RoleEnterDive, EventKey.Dive, dc);
    }

    public override void ExitDive(DiveConfig_Fix? dc)
    {
        if (!HasState(StateType.Dive)) return;
        base.ExitDive(dc);
        PostArea(s_Enable_ExitDive, EventMessageType.RoleExitDive, EventKey.Dive, dc);
    }

    public override void RemoveDiveState()
    {
        // The check must precede the base call, which ends the state. It also keeps a removal
        // without an active dive from deleting the button.
        if (HasState(StateType.Dive) && owner.IsPlayer()) UIManager.s_UIFuncBtnManager.DeleBtn(UIFuncBtnTypes.Dive);
        base.RemoveDiveState();
        diveState.Reset();
    }

    public override void EnterBridge(CollideConfig_Fix cc)
    {
        if (GetBridgeState()?.body == cc) return;
        base.EnterBridge(cc);
        PostArea(s_Enable_EnterBridge, EventMessageType.RoleEnterBridge, EventKey.Bridge, cc);
    }

    public override void ExitBridge(CollideConfig_Fix? cc)
    {
        if (!HasState(StateType.Bridge)) return;
        base.ExitBridge(cc);
        PostArea(s_Enable_ExitBridge, EventMessageType.RoleExitBridge, EventKey.Bridge, cc);
    }

    public override void RemoveBridgeState()
    {
        // Takes the role off the bridge's register, using the ids of the bridge and the role's
        // owner. This needs the body, so it runs before the state is removed and reset.
        if (GetBridgeState()?.body is { } bridge) GameLogic.s_bridges.Delete(bridge.cc.id, owner.id);
        base.RemoveBridgeState();
        bridgeState.Reset();
    }

    public override void EnterHole(Hole hole, Hole aimHole)
    {
        // Both ends must match for the trip to count as the same one. After a trip from hole A to
        // B, entering A with C as the target is a new trip.
        if (GetHoleState() is { } inside && inside.hole == hole && inside.aimHole == aimHole) return;
        // Another trip: what the first one took is given back before the second one takes it.
        RemoveHoleState();
        base.EnterHole(hole, aimHole);
        PostArea(s_Enable_EnterHole, EventMessageType.RoleEnterHole, EventKey.Hole, hole);
    }

    public override void ExitHole(Hole? hole)
    {
        if (!HasState(StateType.Hole)) return;
        base.ExitHole(hole);
        PostArea(s_Enable_ExitHole, EventMessageType.RoleExitHole, EventKey.Hole, hole);
    }

    public override void EnterGrass(GrassConfig_Fix gc)
    {
        if (GetGrassState()?.body == gc) return;
        base.EnterGrass(gc);
        PostArea(s_Enable_EnterGrass, EventMessageType.RoleEnterGrass, EventKey.Grass, gc);
    }

    public override void ExitGrass(GrassConfig_Fix? gc)
    {
        if (!HasState(StateType.Grass)) return;
        base.ExitGrass(gc);
        PostArea(s_Enable_ExitGrass, EventMessageType.RoleExitGrass, EventKey.Grass, gc);
    }

    public override void RemoveGrassState()
    {
        base.RemoveGrassState();
        grassState.Reset();
    }

    public override void EnterClimb(ClimbConfig_Fix cc)
    {
        // Stops a repeated report of the same climbing area from adding the button again.
        if (GetClimbState()?.body == cc) return;
        base.EnterClimb(cc);
        if (owner.IsPlayer()) UIManager.s_UIFuncBtnManager.AddBtn(UIFuncBtnTypes.Climb);
        PostArea(s_Enable_EnterClimb, EventMessageType.RoleEnterClimb, EventKey.Climb, cc);
    }

    public override void ExitClimb(ClimbConfig_Fix? cc)
    {
        if (!HasState(StateType.Climb)) return;
        base.ExitClimb(cc);
        PostArea(s_Enable_ExitClimb, EventMessageType.RoleExitClimb, EventKey.Climb, cc);
    }

    public override void RemoveClimbState()
    {
        // As with diving, the state is checked while it still exists, so the button goes only if
        // the player's role was climbing.
        if (HasState(StateType.Climb) && owner.IsPlayer()) UIManager.s_UIFuncBtnManager.DeleBtn(UIFuncBtnTypes.Climb);
        base.RemoveClimbState();
        climbState.Reset();
    }

    /// <summary>Only the home of its own team counts.</summary>
    public override void EnterVictory(VictoryConfig_Fix vc)
    {
        // A role of team 1 that reaches an area with teamID 2 gets neither the state nor an event.
        if (TeamID != vc.vc.teamID || GetVictoryState()?.body == vc) return;
        base.EnterVictory(vc);
        PostArea(s_Enable_EnterVictory, EventMessageType.RoleEnterVictory, EventKey.Victory, vc);
    }

    public override void ExitVictory(VictoryConfig_Fix? vc)
    {
        if (!HasState(StateType.Victory)) return;
        base.ExitVictory(vc);
        PostArea(s_Enable_ExitVictory, EventMessageType.RoleExitVictory, EventKey.Victory, vc);
    }

    public override void RemoveVictoryState()
    {
        base.RemoveVictoryState();
        // Clears the reused object, so the next entry doesn't start with data from this area.
        victoryState.Reset();
    }
}
