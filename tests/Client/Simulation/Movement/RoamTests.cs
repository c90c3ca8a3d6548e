using System;
using Game;
using Xunit;

namespace Zorva.Tests;

/// <summary>Whatever a role does on the first map, some things never happen.</summary>
public class RoamTests
{
    private static readonly StateType[] s_beyondObstacles = [StateType.Curve, StateType.Shift, StateType.Fly, StateType.HighLand, StateType.Water, StateType.Hole];

    [Theory]
    [InlineData(1, false)]
    [InlineData(2, true)]
    [InlineData(3, true)]
    public void A_role_is_never_inside_an_obstacle_nor_jumps_to_another_place_nor_loses_a_gate(int seed, bool isThrown)
    {
        using Walk walk = new(rules: match => (match.direct_in_water, match.drown_frame) = (seed % 2 == 0, -1));
        Random random = new(seed);
        RoleModel model = walk.Role.model;
        walk.Role.AddTag(TagType.Climb);
        int degrees = 0;
        for (int frame = 0; frame < 4000; frame++)
        {
            if (frame % 40 == 0) degrees = random.Next(360);
            if (isThrown && frame % 37 == 0 && !model.HasState(StateType.Hole)) Throw(walk.Role, random);
            FixVec3 from = model.Coord;
            bool wasFree = IsFree(model);
            walk.Steer(degrees, 1);
            if (!wasFree || !IsFree(model)) continue;

            Assert.True(FixMath.Abs(model.Coord.x - from.x) < 1 && FixMath.Abs(model.Coord.z - from.z) < 1, "It jumped.");
            Assert.Equal((0, 0, 0, 0), (model.EnableSkillCount, model.EnableFoodCount, model.EnableDeadCount, model.EnableReceiveLeftJoystickOperationCount));
            PosInfo body = new(model.Coord.x, model.Coord.z, model.RealRadius - Fix.Ratio(1, 100));
            foreach (CollideConfig_Fix obstacle in walk.Config.listCollides) Assert.False(walk.Battle.collision.CheckColCfg(body, obstacle), $"Inside {obstacle.cc.nameGO}.");
        }
    }

    private static bool IsFree(RoleModel model) => !Array.Exists(s_beyondObstacles, model.HasState);

    private static void Throw(Role role, Random random)
    {
        if (random.Next(2) == 0)
        {
            CurveMoveParam leap = MoveParamManager.GetCurveMoveParam();
            leap.srcCoord = role.model.Coord;
            leap.endCoord = role.model.Coord + new FixVec3(random.Next(9) - 4, 0, random.Next(9) - 4);
            leap.Duration = 6;
            leap.top = 1;
            leap.isCaculateAimCoord = true;
            role.model.StartCurve(leap);
            return;
        }
        ShiftMoveParam dash = MoveParamManager.GetShiftMoveParam();
        dash.roleTrigger = role;
        dash.Duration = 6;
        dash.speed = dash.initSpeed = Fix.Ratio(6, 10);
        dash.stopCondType = (StopConditionType)random.Next(7);
        role.model.StartShift(dash);
    }
}
