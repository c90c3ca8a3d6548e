/*
 * Checks jumps, dashes and flights, which move a role without input, frame by frame on a small
 * test map. A test adds its obstacles to _map, creates a Stroll on it, starts a move through the
 * RoleModel and advances with Go or Until. Jump and Dash fill in the parameters that the tests
 * have in common. Most tests end with AssertAt for the position and AssertFree, so that a move
 * that leaves a role locked is noticed too. xUnit creates a new instance for each test case, so
 * obstacles never carry over.
 */
using System;
using System.Collections.Generic;
using Game;
using Xunit;

namespace Zorva.Tests;

public class ForcedMoveTests
{
    private readonly TestMap _map = new();

    private static Fix F(double value) => Stroll.F(value);

    /// <summary>
    /// The start is read from the model when Jump is called. A jump that follows another move must
    /// therefore be built inside that move's callback, not in advance.
    /// </summary>
    private static CurveMoveParam Jump(Stroll stroll, double x, double z, int duration, AfterAction? then = null)
    {
        CurveMoveParam param = MoveParamManager.GetCurveMoveParam();
        param.srcCoord = stroll.Model.coord;
        param.endCoord = new(F(x), 0, F(z));
        param.Duration = duration;
        param.top = 1;
        param.callback = then;
        return param;
    }

    /// <summary>
    /// The distance is speed times duration, so the default speed over 4 frames gives 2 units. A
    /// negative speed moves the role backward.
    /// </summary>
    private static ShiftMoveParam Dash(Stroll stroll, int duration, double speed = 0.5, AfterAction? then = null)
    {
        ShiftMoveParam param = MoveParamManager.GetShiftMoveParam();
        param.roleTrigger = stroll.Role;
        param.speed = param.initSpeed = F(speed);
        param.Duration = duration;
        param.stopCondType = StopConditionType.Col_Collider;
        param.callback = then;
        return param;
    }

    [Fact]
    public void A_jump_reaches_its_highest_point_halfway_and_lands_on_its_target()
    {
        using Stroll stroll = new Stroll(_map).At(3, 3);
        Assert.True(stroll.Model.StartCurve(Jump(stroll, 8, 3, 9)));
        List<double> way = [], height = [];
        stroll.Go(-1, 11, () =>
        {
            // Raw has 16 fractional bits, so dividing by 65536 gives the value in units. Rounding
            // hides the small errors of fixed-point arithmetic.
            way.Add(Math.Round(stroll.Model.coord.x.Raw / 65536.0, 3));
            height.Add(Math.Round(stroll.Model.coord.y.Raw / 65536.0, 2));
        });

        // The jump's duration of 9 frames is rounded up to an even number. In the 11th frame, the role has already landed.
        Assert.Equal([3.5, 4, 4.5, 5, 5.5, 6, 6.5, 7, 7.5, 8, 8], way);
        // The height follows a parabola over 10 frames: 1 - ((n - 5) / 5)² gives 0.36 in frame 1
        // and the top of 1 in frame 5.
        Assert.Equal([0.36, 0.64, 0.84, 0.96, 1, 0.96, 0.84, 0.64, 0.36, 0, 0], height);
        stroll.AssertFree();
    }

    [Fact]
    public void A_jump_can_keep_a_role_at_its_highest_point_for_a_while()
    {
        using Stroll stroll = new Stroll(_map).At(3, 3);
        CurveMoveParam param = Jump(stroll, 8, 3, 10);
        param.topDuration = 3;
        stroll.Model.StartCurve(param);
        int high = 0;
        stroll.Go(-1, 14, () => high += stroll.Model.coord.y > F(0.9) ? 1 : 0);
        // Without the pause, a jump of 10 frames is above 0.9 in only three frames, at 0.96, 1 and
        // 0.96.
        Assert.Equal(5, high);
        stroll.AssertAt(8, 3);
        stroll.AssertFree();
    }

    [Fact]
    public void When_a_forced_move_ends_its_callback_can_start_another()
    {
        using Stroll stroll = new Stroll(_map).At(3, 3);
        RoleModel model = stroll.Model;
        List<string> told = [];
        // Each callback starts the next move, covering the changes from jump to jump, jump to
        // dash, dash to dash and dash to jump. A move must have released its state before its
        // callback runs, or the next start would be refused or its state would be cleared
        // afterwards.
        model.StartCurve(Jump(stroll, 5, 3, 4, () =>
        {
            told.Add("jump");
            Assert.True(model.StartCurve(Jump(stroll, 7, 3, 4, () =>
            {
                told.Add("second jump");
                Assert.True(model.StartShift(Dash(stroll, 4, 0.5, () =>
                {
                    told.Add("dash");
                    Assert.True(model.StartShift(Dash(stroll, 2, 0.5, () =>
                    {
                        told.Add("second dash");
                        Assert.True(model.StartCurve(Jump(stroll, 7, 8, 4, () => told.Add("last jump"))));
                        // The last jump has just started, and the dash that ran this callback must
                        // already be gone.
                        Assert.False(model.HasState(StateType.Shift));
                    })));
                })));
            })));
        }));
        stroll.Until(StateType.Shift, atMost: 12);
        Assert.False(model.HasState(StateType.Curve));
        stroll.Until(StateType.Shift, isIn: false, atMost: 12);
        stroll.Until(StateType.Curve, isIn: false, atMost: 12);
        Assert.Equal(["jump", "second jump", "dash", "second dash", "last jump"], told);
        // The last jump has a fixed target, so the end position does not depend on the direction
        // of the dashes.
        stroll.AssertAt(7, 8);
        stroll.AssertFree();
    }

    [Fact]
    public void A_movement_that_is_interrupted_does_not_run_its_callback()
    {
        using Stroll stroll = new Stroll(_map).At(3, 3);
        stroll.Model.StartCurve(Jump(stroll, 5, 3, 4, () => Assert.Fail("The jump was interrupted.")));
        // A dash cannot replace a running jump. StartShift refuses it and the jump goes on.
        Assert.False(stroll.Model.StartShift(Dash(stroll, 3)));
        stroll.Go(-1, 2);
        stroll.Model.StopMove();
        // Five more frames are longer than the rest of the jump, so a callback that is merely late
        // would be caught as well.
        stroll.Go(-1, 5);
        stroll.AssertFree();
    }

    [Fact]
    public void A_role_that_is_stopped_above_an_obstacle_lands_next_to_it()
    {
        // The box covers x from 5 to 7. After 4 frames of 0.5 units the role is at x = 5, above
        // its edge, and must be pushed back by its radius of 0.5 to 4.5.
        _map.Add(TestMap.Box(600, 300, 100, 100));
        using Stroll stroll = new Stroll(_map).At(3, 3);
        stroll.Model.StartCurve(Jump(stroll, 8, 3, 10));
        stroll.Go(-1, 4);
        stroll.Model.StopMove();
        stroll.Go(-1, 2);
        stroll.AssertAt(4.5, 3);
    }

    /// <summary>
    /// Facing 0 points along +x, and 4 frames of 0.5 units move the role by 2. A forward offset of
    /// 1 is added to x, while a sideways offset of 1 lowers z.
    /// </summary>
    [Theory]
    [InlineData(0.5, 0, 0, 5, 5)]
    [InlineData(-0.5, 0, 0, 1, 5)]
    [InlineData(0.5, 1, 0, 6, 5)]
    [InlineData(0.5, 0, 1, 5, 4)]
    public void A_dash_moves_a_role_forward_or_backward_until_its_time_is_up(double speed, double forward, double aside, double x, double z)
    {
        using Stroll stroll = new Stroll(_map).At(3, 5);
        stroll.Model.ChangeFacing(0);
        ShiftMoveParam param = Dash(stroll, 4, speed);
        param.offFrontBack = F(forward);
        param.offLeftRight = F(aside);
        Assert.True(stroll.Model.StartShift(param));

        // StartShift has moved coord by the dash's offset, but the next logic frame starts by resetting coord to nextCoord. In battles,
        // dashes start after this reset.
        stroll.Model.nextCoord = stroll.Model.coord;
        stroll.Go(-1, 6);
        stroll.AssertAt(x, z);
        stroll.AssertFree();
    }

    [Fact]
    public void A_dash_speeds_up_phase_by_phase()
    {
        using Stroll stroll = new Stroll(_map).At(3, 3);
        stroll.Model.ChangeFacing(0);
        ShiftMoveParam param = Dash(stroll, 4, 0.25);
        param.moveInfos.Add(new(0, F(5), 0));
        // This phase lasts 2 frames, starts at 0.5 and adds 0.25 before each step. The steps are
        // 0.75 and 1, and the dash keeps the speed of 1 for its other 2 frames, which leads from 3
        // to 6.75.
        param.moveInfos.Add(new(F(0.25), F(0.5), 2));
        stroll.Model.StartShift(param);
        List<Fix> way = [];
        stroll.Go(-1, 5, () => way.Add(stroll.Model.nextCoord.x));

        // The phase of 0 frames is skipped. The next one then starts at its own initial speed, not at the current speed.
        Assert.Equal([F(3.75), F(4.75), F(5.75), F(6.75), F(6.75)], way);
    }

    // The names are swapped: ChangedTan makes a dash bounce, and ChangedMirror makes it slide. The tables rely on that.
    [Theory]
    [InlineData(StopConditionType.Col_Collider, 0, 6.5, 5)]
    [InlineData(StopConditionType.Col_ColliderChangedTan, 0, 4.5, 5)]
    [InlineData(StopConditionType.Col_ColliderChangedMirror, 10, 6.5, 5.35)]
    [InlineData(StopConditionType.Col_ColliderChangedMirror, 45, 6.5, 8.12)]
    public void A_dash_into_a_box_stops_or_bounces_off_or_slides_along_it(StopConditionType condition, int degrees, double x, double z)
    {
        // The side of the box is at x = 7, so a role with radius 0.5 touches it at 6.5, after 2 of
        // the 4 units. A bounce uses the other 2 units to return to 4.5. At 10 degrees the role
        // hits almost head-on and stays at z = 5 + 2 * tan 10° = 5.35, while at 45 degrees it
        // slides on.
        _map.Add(TestMap.Box(800, 800, 100, 700));
        using Stroll stroll = new Stroll(_map).At(4.5, 5);
        stroll.Model.ChangeFacing(degrees);
        ShiftMoveParam param = Dash(stroll, 8);
        param.stopCondType = condition;
        stroll.Model.StartShift(param);
        stroll.Go(-1, 10);
        stroll.AssertAt(x, z, 0.05);
        stroll.AssertFree();
    }

    [Fact]
    public void A_dash_cannot_leave_the_map()
    {
        using Stroll stroll = new Stroll(_map).At(18, 10);
        stroll.Model.ChangeFacing(0);
        // Unhindered, the dash would cover 4 units and end at x = 22.
        stroll.Model.StartShift(Dash(stroll, 8));
        stroll.Go(-1, 10, () => Assert.True(stroll.Model.coord.x <= TerrainParam.s_gridLenXFix));
    }

    [Fact]
    public void A_flying_role_that_is_knocked_away_lands_only_after_the_knockback()
    {
        using Stroll stroll = new Stroll(_map).At(5, 5);
        EffectFlyStateMeta meta = new() { duration = 12, takeoff = 4, landing = 4, top = 2 };
        stroll.Model.StartFly(meta);
        // Take-off is over by frame 105, and from then on the role has to stay exactly at the top
        // height of 2.
        stroll.Go(-1, 8, () => Assert.True(GameLogic.s_logicFrame < 105 || stroll.Model.coord.y == 2));

        // Just before the role starts to land, a hit knocks it away.
        stroll.Go(0, 2);
        stroll.Model.StartCurve(Jump(stroll, 8, 5, 6));
        // The flight outlasts the jump that interrupts it, so the test waits for the flight's end
        // before it checks the landing point and the height.
        stroll.Until(StateType.Fly, atMost: 30, isIn: false);
        stroll.AssertAt(8, 5, 0.2);
        Assert.Equal(0, stroll.Model.coord.y);
        stroll.AssertFree();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_new_dash_is_unaffected_by_a_dash_that_an_event_listener_starts(bool isOwn)
    {
        using Stroll stroll = new Stroll(_map).At(3, 3);
        Role pushed = isOwn ? stroll.Role : stroll.AddRole();
        RoleModel.s_Enable_EndShift = true;
        GameMain.s_eventManager.AddEventListener(EventMessageType.RoleEndShift, _ => pushed.model.StartShift(Dash(stroll, 20, 0.1)), true);

        stroll.Model.ChangeFacing(0);
        Assert.True(stroll.Model.StartShift(Dash(stroll, 8)));
        // Replacing the first dash raises RoleEndShift, and the listener starts a slow dash in the
        // middle of this call. The new dash must still win: 4 frames at speed 1 lead from 3 to 7.
        // A surviving dash of 20 frames would make AssertFree fail.
        Assert.True(stroll.Model.StartShift(Dash(stroll, 4, 1)));
        stroll.Go(-1, 6);
        stroll.AssertAt(7, 3);
        stroll.AssertFree();
    }
}
