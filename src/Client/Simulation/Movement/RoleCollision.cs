using System.Collections.Generic;
using QVEngine.LuaType;

namespace Game;

/// <summary>
/// Handles the collisions of a role that walks on the ground: obstacles stop it, but it can enter water, holes and other special terrain.
/// Roles that fly, swim, stand on high land or are in a hole use other classes.
/// </summary>
public sealed class RoleCollision(RoleModel model) : WorldObjectCollision(model)
{
    public new Role owner => (Role)base.owner;
    public new RoleModel model => (RoleModel)base.model;
    public new RoleView? view => (RoleView?)base.view;

    /// <summary>
    /// Whether the role was dashing at the last check. A dash ignores most terrain types, and isn't pushed out of obstacles. Both are therefore
    /// checked again right after it, even if the role stands still.
    /// </summary>
    public bool HasDashed { get; private set; }

    /// <summary>Whether the role hit an obstacle at the last check.</summary>
    public bool IsCollision { get; private set; }

    /// <summary>Whether the role is in a state in which obstacles don't stop it.</summary>
    public bool IsFree => model.HasState(StateType.Curve) || model.HasState(StateType.Fly) || model.HasState(StateType.HighLand) ||
        model.HasState(StateType.Water) || model.HasState(StateType.Hole);

    public override void Init()
    {
        base.Init();
        IsCollision = HasDashed = false;
    }

    private static MatchMeta Match => GameLogic.s_match.matchMeta;
    private static GameConfig Map => GameMain.s_gameConfig;

    private T Ready<T>(T action) where T : CollisionAction
    {
        action.Init(this);
        return action;
    }

    public override void initHighLandCollision() =>
        chlAction = Ready(new CollisionHighLandAction { bNeedCheckHighLand = Map.HasHighLand(), bDirectUpHighLand = Match.climb_frame > 0 });

    public override void initWaterCollision() =>
        cwAction = Ready(new CollisionWaterAction { bNeedCheckWater = Map.HasTerrainType(AreaTerrainType.Water), bDirectInWater = Match.direct_in_water });

    public override void initBridgeCollision() => cbAction = Ready(new CollisionBridgeAction { bNeedCheckBridge = Map.HasTerrainType(AreaTerrainType.Bridge) });
    public override void initHoleCollision() => chAction = Ready(new CollisionHoleAction { bNeedCheckHole = Map.HasHoles() });
    public override void initDiveCollision() => dcAction = Ready(new CollisionDiveAction { bNeedCheckDive = Map.HasDives() });
    public override void initClimbCollision() => ccAction = Ready(new CollisionClimbAction { bNeedCheckClimb = Map.HasClimbs() });
    public override void initVictoryCollision() => cvAction = Ready(new CollisionVictoryAction { bNeedCheckVictory = Map.HasVictories() });
    public override void initGrassCollision() => cgAction = Ready(new CollisionGrassAction { bNeedCheckGrass = Map.HasGrasses() });

    public override void checkCollision()
    {
        // Hides the climbing progress bar if the role has stopped pushing against the obstacle. Must run in every logic frame, so it comes
        // before the returns below.
        chlAction!.cache.CheckValid(GameLogic.s_logicFrame);
        if (!model.Alive) return;
        if (IsFree)
        {
            LeaveHome();
            return;
        }

        if (cgAction!.bNeedCheckGrass) cgAction.CheckEnterGrass();
        WorldObjectStateShift? shift = model.GetShiftState();
        if (!model.IsMove())
        {
            if (model.EnableForceCollision) model.EnableForceCollision = false;
            else if (shift == null && !HasDashed && !CheckStrength && !model.IsScaleChanging()) return;
        }

        bool isDashing = HasDashed = shift != null;
        wantedCoord = model.nextCoord;
        Look(shift);
        if (tempColResult.listDestroyCollides.Count > 0) BreakThrough(tempColResult.listDestroyCollides);

        IsCollision = tempColResult.listNormalCollides.Count > 0;
        if (IsCollision) KeepOut(tempColResult.listNormalCollides, shift);
        Enter(isDashing);
    }

    private void Look(WorldObjectStateShift? shift)
    {
        CollisionResult result = tempColResult;
        result.Clear();
        result.shiftState = shift;
        result.SetIsToCheck(CollisionResult.CollideType.Water, cwAction!.bNeedCheckWater);
        result.SetIsToCheck(CollisionResult.CollideType.Bridge, cbAction!.bNeedCheckBridge);
        if (shift == null)
        {
            result.SetIsToCheck(CollisionResult.CollideType.HighLand,
                chlAction!.bNeedCheckHighLand && chlAction.bDirectUpHighLand && owner.HasTag(TagType.Climb));
            result.SetIsToCheck(CollisionResult.CollideType.Dive, dcAction!.bNeedCheckDive && model.EnableSwim);
            result.SetIsToCheck(CollisionResult.CollideType.Climb, ccAction!.bNeedCheckClimb && model.EnableClimb);
        }
        result.SetIsToCheck(CollisionResult.CollideType.Victory, cvAction!.bNeedCheckVictory);
        tempPI.Set(model.nextCoord.x, model.nextCoord.z, model.RealRadius);
        CheckCollides(tempPI, model.EnableDestroyCollider, result, true);
    }

    private void BreakThrough(List<CollideConfig_Fix> cols)
    {
        int count = cols.Count;
        foreach (CollideConfig_Fix col in cols) manager.RuinColImmediatly(col);
        ObjectDictionary context = owner.GetMsgContext(RoleMsgContextType.RoleCommon, true);
        context.SetInt(EventKey.RoleID, owner.id);
        context.SetInt(EventKey.SkillDestroyCount, count);
        GameMain.s_eventManager.Send((int)EventMessageType.RoleDestroyCollider, context);
    }

    private void KeepOut(List<CollideConfig_Fix> cols, WorldObjectStateShift? shift)
    {
        if (shift != null) TurnDash(shift);

        bool isPair = cols.Count == 2 && cols[0].cc.gridAreaType == AreaShapeType.Rect && cols[1].cc.gridAreaType == AreaShapeType.Rect;
        if (!isPair || !DealTwoRect(cols[0], cols[1], shift))
        {
            foreach (CollideConfig_Fix col in cols)
            {
                if (!DealOneCollision(col, shift)) break;
            }
        }

        CollisionUtil.KeepOnMap(model);
        if (!HasCurCollides()) return;
        if (model.IsScaleChanging()) TransToWaypoint();
        else model.nextCoord = model.coord;
    }

    private void TurnDash(WorldObjectStateShift shift)
    {
        // The names suggest the opposite, but ChangedTan bounces off obstacles, and ChangedMirror slides along them.
        switch (shift.stopCondType)
        {
            case StopConditionType.Col_ColliderOrEnemy or StopConditionType.Col_Collider:
                shift.Complete();
                break;
            case StopConditionType.Col_ColliderChangedTan:
                Bounce(shift);
                break;
            case StopConditionType.Col_ColliderChangedMirror or StopConditionType.Col_ColliderChangedMirrorOrEnemy:
                Trace(shift);
                break;
        }
    }

    // Lets the role enter the terrain that it has reached. Once it has entered one type of terrain, the remaining types aren't checked.
    private void Enter(bool isDashing)
    {
        CollisionResult found = tempColResult;
        if (found.GetCollide_Victory() == null) LeaveHome();
        if (found.IsToCheck(CollisionResult.CollideType.Bridge) && cbAction!.CheckEnterBridge(found.GetCollide_Bridge())) return;
        if (found.IsToCheck(CollisionResult.CollideType.Water) && cwAction!.CheckEnterWater(found.GetCollide_Water())) return;
        if (isDashing) return;
        if (found.IsToCheck(CollisionResult.CollideType.HighLand) && chlAction!.CheckEnterHighLand(found.GetCollide_HighLand())) return;
        if (found.IsToCheck(CollisionResult.CollideType.Dive) && dcAction!.CheckEnterDive(found.GetCollide_Dive())) return;
        if (found.IsToCheck(CollisionResult.CollideType.Climb) && ccAction!.CheckEnterClimb(found.GetCollide_Climb())) return;
        if (found.IsToCheck(CollisionResult.CollideType.Victory) && cvAction!.CheckEnterVictory(found.GetCollide_Victory())) return;
        if (chAction!.bNeedCheckHole) chAction.CheckEnterHole();
    }

    /// <summary>
    /// Ends the state in which the role can deliver stars. Call this whenever the role leaves its team's base. Otherwise, it could deliver
    /// stars anywhere.
    /// </summary>
    private void LeaveHome() => model.ExitVictory(model.GetVictoryState()?.body);

    public override void ClearGrass() => model.GetGrassState()?.GoOut();
}
