using System;
using Game;

namespace Zorva.Tests;

/// <summary>
/// Six roles in two teams that run around on the first map. Some can climb, break obstacles or flatten grass. From time to time, a role is
/// thrown or killed. The random seed is fixed, so two crowds behave identically.
/// </summary>
internal sealed class Crowd : Walk
{
    private readonly Random _random = new(1);

    public Crowd(bool views = false, bool swims = false) : base(views: views, rules: match => match.direct_in_water = swims)
    {
        for (int i = 1; i < 6; i++) AddRole(team: i % 2);
        foreach (Role role in Battle.roles.All())
        {
            if (role.id % 2 == 0) role.AddTag(TagType.Climb);
            if (role.id % 3 == 0) role.model.EnableDestroyCollider = 1;
            if (role.id == 5) role.model.StartSquash(30);
            Scatter(role);
        }
    }

    /// <summary>Runs a logic frame. From time to time, each role changes its direction, is pushed, or is put in a random place.</summary>
    public void Wander()
    {
        Battle.Enter();
        foreach (Role role in Battle.roles.All())
        {
            int turn = Battle.logicFrame + role.id * 50;
            if (turn % 40 == 0) Directions[role] = _random.Next(360);
            if (turn % 300 == 0 && IsFree(role)) Scatter(role);
            if (turn % 55 == 0 && !role.model.HasState(StateType.Hole)) Push(role);
        }
        Step();
    }

    private void Scatter(Role role)
    {
        PosInfo place = new(0, 0, Fix.Ratio(1, 2));
        do (place.x, place.z) = (_random.Next(1, 39), _random.Next(1, 39));
        while (!Battle.collision.IsPosLegal(place, aboveCol: false));
        Place(role, place.x, place.z);
        Directions[role] = _random.Next(360);
    }

    private void Push(Role role)
    {
        switch (_random.Next(10))
        {
            case 0:
                role.AddHP(-5000, null);
                break;
            case < 5:
                ShiftMoveParam dash = MoveParamManager.GetShiftMoveParam();
                (dash.roleTrigger, dash.Duration, dash.stopCondType) = (role, _random.Next(3, 12), (StopConditionType)_random.Next(7));
                dash.speed = dash.initSpeed = Fix.Ratio(_random.Next(-60, 60), 100);
                role.model.StartShift(dash);
                break;
            default:
                CurveMoveParam leap = MoveParamManager.GetCurveMoveParam();
                (leap.srcCoord, leap.Duration, leap.top, leap.isCaculateAimCoord) = (role.model.Coord, _random.Next(4, 14), 1, true);
                leap.endCoord = role.model.Coord + new FixVec3(_random.Next(-5, 6), 0, _random.Next(-5, 6));
                role.model.StartCurve(leap);
                break;
        }
    }
}
