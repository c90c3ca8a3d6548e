using System;
using System.Collections.Generic;
using com.quorvanel.zorva.protocol.game;
using Game;

/// <summary>
/// Plays the player's role as a beginner would: collects and delivers stars, or runs to the nearest enemy if there are none, and
/// attacks whoever is near.
/// </summary>
internal sealed class SimplePlayer
{
    private const int Reach = 5;
    private const int PathFrames = 15;
    private static readonly Fix s_arrived = Fix.Ratio(1, 10);

    private readonly List<MapNode> _corners = [];
    private FixVec3 _goal = FixVec3.None;
    private Star? _star;

    /// <summary>Sends the actions for the next logic frame.</summary>
    public void Act()
    {
        // In battles between bots, this is the first bot.
        if (GameLogic.s_roles.player is not { model.Alive: true } role || !role.IsPlayer()) return;
        (FixVec3? next, Role? enemy, int skill) = Decide(role);
        LockstepLockStepActionNotify notify = new();
        if (next != null) Add(ActionType.Move, Angle(next.Value));
        if (enemy != null && skill >= 0)
        {
            int length = (int)(MathF.Sqrt((float)Distance(role.model.nextCoord, enemy.model.coord)) * 100);
            Add(ActionType.Skill1Use + skill * SkillOperationAction.Phases, 0, Angle(enemy.model.coord), length, 0);
        }
        GameMain.s_gameServer.PushActions(notify);

        int Angle(FixVec3 place) => MathUtil.FixVector3toAngle(place - role.model.nextCoord);

        void Add(ActionType type, params ReadOnlySpan<int> numbers)
        {
            FightAction action = new() { type = type };
            action.@params.AddRange(numbers);
            notify.actions.Add(action);
        }
    }

    /// <summary>
    /// Returns the position to run to, or null to stand still, then the nearest enemy if it is close enough to attack, and the slot of a
    /// skill that is ready, or -1.
    /// </summary>
    public (FixVec3? Next, Role? Enemy, int Skill) Decide(Role role)
    {
        RoleModel model = role.model;
        // coord is the position in the last logic frame.
        FixVec3 here = model.nextCoord;
        Role? enemy = Nearest(here, GameLogic.s_roles.All(), other => other.model.Alive && other.model.TeamID != model.TeamID);
        FixVec3? next = Goal(model, enemy) is { } goal ? Turn(model, goal) : null;
        if (next != null && Distance(here, next.Value) <= s_arrived) next = null;
        if (enemy != null && Distance(here, enemy.model.coord) > Reach * Reach) enemy = null;
        return (next, enemy, Array.FindIndex(role.skills, 0, 3, skill => skill is { isInit: true, meta: not null } && skill.IsSkillNotInCD()));
    }

    private FixVec3? Goal(RoleModel model, Role? enemy)
    {
        if (model.EnableStarSkill && GameMain.s_gameConfig.listVictories.Find(home => home.vc.teamID == model.TeamID) is { } home) return new(home.x, 0, home.z);
        // If the player always ran to the nearest star, it could run back and forth between two.
        if (_star == null || !GameLogic.s_stars.All().Contains(_star)) _star = Nearest(model.nextCoord, GameLogic.s_stars.All(), _ => true);
        FixVec3? goal = _star?.model.coord ?? (enemy == null ? null : InFrontOf(enemy.model.coord, model));
        bool isPoisoned = GameLogic.s_match.GetPoisionManager() is { } poison && (poison.CheckPoison(model.nextCoord) || goal is { } place && poison.CheckPoison(place));
        return isPoisoned ? new(TerrainParam.s_gridLenXFix / 2, 0, TerrainParam.s_gridLenZFix / 2) : goal;
    }

    /// <summary>
    /// Returns a position one unit before an enemy, so that the two don't stand inside each other. A swimmer doesn't stop there, because it has
    /// to leave the water.
    /// </summary>
    private static FixVec3 InFrontOf(FixVec3 enemy, RoleModel model) =>
        model.HasState(StateType.Water) ? enemy : enemy - (enemy - model.nextCoord).Normalize();

    /// <summary>Returns the next corner of the path to the goal, or the goal itself if the path is straight.</summary>
    private FixVec3 Turn(RoleModel model, FixVec3 goal)
    {
        // With a new path in every frame, the player could hesitate between two ways around an obstacle.
        if (goal != _goal || GameLogic.s_logicFrame % PathFrames == 0) GameLogic.s_path.FindWay(model.nextCoord, _goal = goal, GameLogic.s_collision.GetRadiusLv(model.RealRadius), _corners);
        while (_corners.Count > 0)
        {
            FixVec3 turn = new(CollisionManager.CentreOfMapSquare(_corners[0].x), 0, CollisionManager.CentreOfMapSquare(_corners[0].z));
            if (Distance(model.nextCoord, turn) > s_arrived) return turn;
            _corners.RemoveAt(0);
        }
        return goal;
    }

    private static T? Nearest<T>(FixVec3 here, List<T> things, Predicate<T> counts) where T : WorldObject
    {
        T? nearest = null;
        foreach (T thing in things)
        {
            if (counts(thing) && (nearest == null || Distance(here, thing.model.coord) < Distance(here, nearest.model.coord))) nearest = thing;
        }
        return nearest;
    }

    /// <summary>Returns the squared horizontal distance.</summary>
    private static Fix Distance(FixVec3 from, FixVec3 to) => FixMath.DistanceSQDimXZ(from, to);
}
