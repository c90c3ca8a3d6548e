/*
 * Exercises how terrain affects a moving role: rocks, walls, water, bridges, holes, team bases,
 * crates and lock-on range. Tests put shapes on the shared _map, place a Stroll on it and steer
 * with Go for a number of frames or Until for a state change. A direction of 0 leads to higher x,
 * 90 to higher z, and -1 means no steering. Shapes are given in hundredths of a unit and positions
 * in units. A role is stopped half a unit from a solid side, so a box from x 7 to 9 holds it at
 * 6.5.
 */
using System.Collections.Generic;
using System.Linq;
using Game;
using Xunit;

namespace Zorva.Tests;

public class TerrainTests
{
    private readonly TestMap _map = new();

    private static Fix F(double value) => Stroll.F(value);

    /// <summary>
    /// The rock reaches 100 to each side of its centre, so it is two units wide, and its default
    /// top is at 1.5 units.
    /// </summary>
    private CollideConfig_Fix AddRock(int x, int z, int height = 150)
    {
        CollideConfig rock = TestMap.Box(x, z, 100, 100);
        rock.canClimb = true;
        rock.heightClimb = height;
        return _map.Add(rock);
    }

    /// <summary>
    /// Starts a four-frame jump from the current position to a point on the ground. It returns
    /// before the jump has run, so callers must step until Curve ends; the optional callback runs
    /// at the end of the jump.
    /// </summary>
    private static void JumpTo(Stroll stroll, double x, double z, AfterAction? then = null)
    {
        CurveMoveParam param = MoveParamManager.GetCurveMoveParam();
        param.srcCoord = stroll.Model.coord;
        param.endCoord = new(F(x), 0, F(z));
        param.Duration = 4;
        param.top = 1;
        param.callback = then;
        Assert.True(stroll.Model.StartCurve(param));
    }

    /// <summary>
    /// Both shapes reach from x 7 to 9 along the role's path, so the same positions hold for the
    /// box and the circle.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_role_that_keeps_pushing_against_a_rock_climbs_over_it(bool isRound)
    {
        CollideConfig rock = isRound ? TestMap.Round(800, 500, 100) : TestMap.Box(800, 500, 100, 100);
        rock.canClimb = true;
        rock.heightClimb = 150;
        CollideConfig_Fix added = _map.Add(rock);
        using Stroll stroll = new Stroll(_map).At(6.5, 5);
        stroll.Role.AddTag(TagType.Climb);

        // Five frames of pushing leave the role in place, and the sixth starts the climb as a
        // Curve.
        stroll.Go(0, 5, () => stroll.AssertAt(6.5, 5));
        Assert.False(stroll.Model.IsMoving());
        stroll.Go(0);
        Assert.True(stroll.Model.HasState(StateType.Curve));
        stroll.Until(StateType.HighLand);
        Assert.Equal(added.f_heightClimb, stroll.Model.coord.y);

        stroll.Until(StateType.HighLand, isIn: false, degrees: 0);
        // The role has to come down clear of the far side: the rock ends at 9, plus half a unit
        // for the role's body.
        Assert.True(stroll.Model.coord.x >= F(9.5));
        Assert.Equal(0, stroll.Model.coord.y);
        stroll.AssertFree();
    }

    [Fact]
    public void A_rock_stops_roles_that_cannot_climb_or_do_not_push_continuously()
    {
        // The role has no Climb tag during the first 20 frames, so even a long push achieves
        // nothing.
        AddRock(800, 500);
        using Stroll stroll = new Stroll(_map).At(6.5, 5).Go(0, 20);
        stroll.AssertAt(6.5, 5);
        stroll.Role.AddTag(TagType.Climb);
        // This makes 16 frames of pushing, well over the six that start a climb, but each pause of
        // two frames discards the progress.
        for (int i = 0; i < 4; i++) stroll.Go(0, 4).Go(-1, 2);
        stroll.AssertAt(6.5, 5);
        Assert.False(stroll.Model.HasState(StateType.Curve));
    }

    [Fact]
    public void The_progress_bar_for_climbing_disappears_when_the_role_stops_pushing()
    {
        using Field field = new();
        CollideConfig rock = TestMap.Box(800, 500, 100, 100);
        rock.canClimb = true;
        field.Map.Add(rock);
        Role role = field.Add(1, isShown: true);
        role.AddTag(TagType.Climb);

        // Field keeps applying this direction while the entry exists, so removing it is what ends
        // the push.
        field.Directions[role] = 0;
        field.Run(9);
        Assert.Equal((RoleUI.BarType.Tree, true), (role.view!.ui!.barType, role.view.ui.aimAmount > 0));
        field.Directions.Remove(role);
        field.Run(3);
        Assert.Equal(RoleUI.BarType.None, role.view.ui.barType);
    }

    /// <summary>
    /// The rocks share the side at x 9 and differ in height, 1.5 against 2 units, so crossing takes
    /// a Curve up to the higher top.
    /// </summary>
    [Fact]
    public void A_role_on_a_rock_can_walk_onto_an_adjacent_rock()
    {
        AddRock(800, 500);
        CollideConfig_Fix next = AddRock(1000, 500, 200);
        using Stroll stroll = new Stroll(_map).At(8, 5, 1.5);
        // Grid cell 0 covers 0 to 4 on both axes and doesn't contain this rock, so its list is
        // null and the lookup by position supplies the body.
        stroll.Model.EnterHighLand(_map.Config.listGridCell[0].listCollideConfigs?[0] ?? _map.Collision.GetPosTerrain(F(8), F(5), true).body!);
        stroll.Go(0, 14);
        Assert.Equal(next, stroll.Model.GetHighLandState()?.body);

        stroll.Until(StateType.Curve, isIn: false);
        Assert.Equal(next.f_heightClimb, stroll.Model.coord.y);
        // The target at x 14 lies beyond the second rock, which ends at 11, so the landing must
        // clear HighLand.
        JumpTo(stroll, 14, 5);
        stroll.Until(StateType.Curve, isIn: false);
        Assert.False(stroll.Model.HasState(StateType.HighLand));

        // Now that the role is back on the ground, walls stop it again.
        _map.Add(TestMap.Box(1600, 500, 100, 100));
        // The new wall starts at x 15, which stops the role at 14.5.
        stroll.Go(0, 10);
        stroll.AssertAt(14.5, 5);
    }

    /// <summary>
    /// The rock ends at x 9, exactly where the water begins, so there is no dry ground to land on.
    /// </summary>
    [Fact]
    public void A_role_walking_off_a_rock_at_the_shore_lands_in_water_unless_flying()
    {
        CollideConfig_Fix rock = AddRock(800, 500);
        _map.AddGround(AreaTerrainType.Water, TestMap.Box(1100, 500, 200, 200));
        using Stroll stroll = new Stroll(_map).At(8, 5, 1.5);
        stroll.Model.EnterHighLand(rock);
        stroll.Until(StateType.Water, degrees: 0);
        Assert.False(stroll.Model.HasState(StateType.HighLand));

        // The role must leave the water before it is put back on the rock, or the final check
        // would see the state from the first half.
        stroll.Model.ExitWater(null);
        stroll.At(8, 5, 1.5).Model.EnterHighLand(rock);
        stroll.Model.StartFly(new EffectFlyStateMeta { duration = 30, takeoffHighland = 4, landing = 4, top = 2 });
        stroll.Until(StateType.Curve, isIn: false);
        // A flying role stays at its top height of 2 while it is steered out over the water.
        stroll.Go(0, 12, () => Assert.Equal((2, false), (stroll.Model.Coord.y, stroll.Model.IsMoving())));
        Assert.False(stroll.Model.HasState(StateType.HighLand) || stroll.Model.HasState(StateType.Water));
    }

    /// <summary>
    /// The water begins at x 8. Unlike a rock, it stops the role's centre at the edge instead of
    /// half a unit before it.
    /// </summary>
    [Fact]
    public void Water_stops_roles_unless_the_match_rules_allow_jumping_in()
    {
        _map.AddGround(AreaTerrainType.Water, TestMap.Box(1000, 500, 200, 200));
        using Stroll stroll = new Stroll(_map, match => match.direct_in_water = false).At(7, 5).Go(0, 10);
        stroll.AssertAt(8, 5);
        Assert.False(stroll.Model.HasState(StateType.Water));

        stroll.Match.direct_in_water = true;
        // The rule changes after the Stroll was built, so the collision setup runs again before
        // the role moves.
        stroll.Model.initCollision();
        stroll.At(7, 5).Until(StateType.Water, degrees: 0);
        Assert.True(stroll.Model.coord.x > F(8));
        // The role has no Swim tag, so it starts to drown as soon as it is in the water.
        Assert.True(stroll.Model.HasState(StateType.Drowning));

        // The role keeps swimming inward instead of jumping out again.
        stroll.Go(0, 20, () => Assert.True(stroll.Model.HasState(StateType.Water)));
    }

    /// <summary>
    /// The water ends at x 15, and the jump carries the swimmer 0.8 units past that edge, to 15.8.
    /// </summary>
    [Fact]
    public void A_swimmer_jumps_ashore_at_the_edge_of_the_water()
    {
        CollideConfig_Fix water = _map.AddGround(AreaTerrainType.Water, TestMap.Box(1000, 1000, 500, 500));
        using Stroll stroll = new Stroll(_map).At(14.9, 10);
        stroll.Role.AddTag(TagType.Swim);
        stroll.Model.EnterWater(water);
        stroll.Until(StateType.Water, isIn: false, degrees: 0);
        stroll.Until(StateType.Curve, isIn: false);
        stroll.AssertAt(15.8, 10);
        stroll.AssertFree();
    }

    /// <summary>
    /// This water reaches the map border at x 20, so there is no shore in that direction. The
    /// nearest one for the second walk is at z 12.
    /// </summary>
    [Fact]
    public void A_swimmer_who_was_stopped_by_the_map_border_can_still_go_ashore()
    {
        CollideConfig_Fix water = _map.AddGround(AreaTerrainType.Water, TestMap.Box(1800, 1000, 200, 200));
        using Stroll stroll = new Stroll(_map).At(19.97, 10);
        stroll.Role.AddTag(TagType.Swim);
        stroll.Model.EnterWater(water);
        stroll.Go(0, 5);
        Assert.True(stroll.Model.HasState(StateType.Water));
        // At 89 degrees the role still presses slightly against the border while it swims to the
        // shore. It lands 0.8 units past it, at z 12.8.
        stroll.Until(StateType.Water, degrees: 89, atMost: 20, isIn: false);
        stroll.Until(StateType.Curve, isIn: false);
        stroll.AssertAt(20, 12.8, 0.05);
    }

    /// <summary>
    /// The bridge covers z 4 to 6 and the water z 6 to 8. Walking at 20 degrees from z 5.5 would
    /// cross the line between them, but the match rule forbids entering the water, so z is held at
    /// exactly 6.
    /// </summary>
    [Fact]
    public void A_role_that_walks_along_the_edge_of_a_bridge_stays_on_it()
    {
        CollideConfig bridge = TestMap.Box(1000, 500, 200, 100);
        bridge.heightY = 30;
        _map.AddGround(AreaTerrainType.Bridge, bridge);
        _map.AddGround(AreaTerrainType.Water, TestMap.Box(1000, 700, 200, 100));
        using Stroll stroll = new Stroll(_map, match => match.direct_in_water = false).At(7, 5.5).Go(20, 14);
        Assert.Equal(F(6), stroll.Model.coord.z);
        // The bridge's heightY of 30 is 0.3 units, and the role must keep that height even on the
        // very edge.
        stroll.Go(0, 4, () => Assert.Equal(Fix.Ratio(30, 100), stroll.Model.coord.y));
    }

    /// <summary>
    /// The bridges overlap in the square from x 9 to 11 and z 4 to 6, where a role could be counted
    /// on both.
    /// </summary>
    [Fact]
    public void A_role_that_jumps_from_one_of_two_crossing_bridges_to_the_other_only_counts_as_standing_on_that_one()
    {
        foreach (CollideConfig bridge in (CollideConfig[])[TestMap.Box(1000, 500, 200, 100), TestMap.Box(1000, 500, 100, 200)])
            _map.AddGround(AreaTerrainType.Bridge, bridge);
        using Stroll stroll = new Stroll(_map).At(12.8, 5);
        List<int[]> seen = [];
        // Copies the number of roles on each bridge into a new array, so later movement can't
        // alter what was recorded.
        void See() => seen.Add([.. stroll.Battle.bridges.listBridges.Select(bridge => bridge.roles.Count)]);
        stroll.Until(StateType.Bridge, degrees: 180);
        stroll.Go(180, 5);
        See();
        // Entering the second bridge must also take the role off the first, which turns [1, 0]
        // into [0, 1].
        stroll.Model.EnterBridge(_map.Config.listTerrains[1]);
        See();
        // The second bridge ends at z 7, so walking along +z leaves both of them empty.
        stroll.Go(90, 20);
        See();
        Assert.Equal([[1, 0], [0, 1], [0, 0]], seen);
    }

    /// <summary>
    /// The landing point is 0.3 units from the side at x 9, less than the half unit the body needs.
    /// The way out is back to x 8.5, not through to 11.5.
    /// </summary>
    [Fact]
    public void A_role_that_lands_partly_inside_a_rock_is_pushed_to_the_nearest_side()
    {
        _map.Add(TestMap.Box(1000, 500, 100, 100));
        using Stroll stroll = new Stroll(_map).At(5, 5);
        JumpTo(stroll, 8.7, 4.5);
        stroll.Until(StateType.Curve, isIn: false);

        // The role steers away from the rock. This mustn't push it through to the far side, as if it had come from there.
        stroll.Go(200, 2);
        // The tolerance allows for the two steered frames, yet it is far too small to accept the
        // opposite side.
        stroll.AssertAt(8.3, 4.4, 0.3);
    }

    /// <summary>
    /// The dash starts in the jump's own callback, before an ordinary frame could push the role
    /// out. The correction must therefore still happen once the dash is over.
    /// </summary>
    [Fact]
    public void A_role_that_dashes_as_soon_as_it_has_landed_partly_inside_a_rock_is_pushed_out_after_the_dash()
    {
        _map.Add(TestMap.Box(1000, 500, 100, 100));
        using Stroll stroll = new Stroll(_map).At(5, 5);
        stroll.Model.ChangeFacing(0);
        JumpTo(stroll, 8.7, 4.5, () =>
        {
            ShiftMoveParam dash = MoveParamManager.GetShiftMoveParam();
            (dash.roleTrigger, dash.Duration, dash.stopCondType) = (stroll.Role, 2, StopConditionType.Col_TimeOut);
            Assert.True(stroll.Model.StartShift(dash));
        });
        stroll.Go(-1, 10);
        // Only x is corrected, to 9 minus half a unit. z stays where the jump ended.
        stroll.AssertAt(8.5, 4.5);
    }

    /// <summary>
    /// The water ends at x 8 and the jump lands at 12. The walk afterwards shows that no leftover
    /// water state hinders the role.
    /// </summary>
    [Fact]
    public void A_role_that_jumps_out_of_the_water_no_longer_drowns()
    {
        CollideConfig_Fix water = _map.AddGround(AreaTerrainType.Water, TestMap.Box(600, 600, 200, 200));
        using Stroll stroll = new Stroll(_map).At(6, 6);
        stroll.Model.EnterWater(water);
        JumpTo(stroll, 12, 6);
        stroll.Until(StateType.Curve, isIn: false);
        Assert.False(stroll.Model.HasState(StateType.Water) || stroll.Model.HasState(StateType.Drowning));
        stroll.Go(0, 5);
        stroll.AssertAt(13, 6);
        stroll.AssertFree();
    }

    /// <summary>
    /// The Swim tag delays drowning by swimFrames, and Until returns the number of frames it took,
    /// here 3.
    /// </summary>
    [Fact]
    public void A_swimmer_starts_to_drown_when_its_swimming_time_is_up()
    {
        CollideConfig_Fix water = _map.AddGround(AreaTerrainType.Water, TestMap.Box(600, 600, 200, 200));
        using Stroll stroll = new Stroll(_map).At(6, 6);
        stroll.Role.AddTag(TagType.Swim);
        stroll.Model.swimFrames = 3;
        stroll.Model.EnterWater(water);
        Assert.Equal(3, stroll.Until(StateType.Drowning));
    }

    /// <summary>
    /// Registers a hole in the static GameLogic.s_holes. Ids start at 1 and follow the count, so
    /// the first hole has index 0 but id 1. A life of 0 makes a hole that doesn't expire.
    /// </summary>
    private static Hole AddHole(double x, double z, int life = 0)
    {
        Hole hole = new() { model = new HoleModel() };
        hole.model.owner = hole;
        hole.id = GameLogic.s_holes.Count() + 1;
        hole.info.coord = new(F(x), 0, F(z));
        hole.info.r = F(0.5);
        // This is the radius squared, 0.5 * 0.5, and must change together with r.
        hole.info.rr = F(0.25);
        hole.info.hasLife = life > 0;
        hole.info.life = life;
        hole.ChangePos(hole.info.coord);
        GameLogic.s_holes.Add(hole);
        return hole;
    }

    /// <summary>
    /// Creates the Stroll before the holes, switches on the hole check for its role and starts it
    /// at (3, 3), two units before a hole at (5, 3).
    /// </summary>
    private Stroll StrollNearHoles(params (double X, double Z)[] holes)
    {
        Stroll stroll = new(_map);
        foreach ((double x, double z) in holes) AddHole(x, z);
        stroll.Model.collision!.chAction!.bNeedCheckHole = true;
        return stroll.At(3, 3);
    }

    /// <summary>
    /// The trip is a Curve into the first hole, a stay in the Hole state below ground, and a second
    /// Curve out of the other hole.
    /// </summary>
    [Fact]
    public void A_hole_leads_underground_to_another_hole()
    {
        using Stroll stroll = StrollNearHoles((5, 3), (15, 15));
        stroll.Go(0, 7);
        Assert.True(stroll.Model.HasState(StateType.Curve));
        stroll.Until(StateType.Hole, atMost: 14);
        Assert.True(stroll.Model.coord.y < -1);
        Hole entered = GameLogic.s_holes.GetByIndex(0)!;
        Assert.Equal([stroll.Role], entered.roles);
        stroll.Until(StateType.Hole, isIn: false);
        // The entered hole keeps the role in its list after the Hole state has ended, and releases
        // it when the jump out is complete.
        Assert.Equal([stroll.Role], entered.roles);
        stroll.Until(StateType.Curve, isIn: false);
        Assert.Empty(entered.roles);
        stroll.AssertAt(15, 15, 0.61);
        stroll.AssertFree();
    }

    /// <summary>
    /// The water starts at z 3.4 and the hole's circle reaches z 3.5, so they overlap just beside
    /// the role's path along z 3. The hole must win whether or not the role may step into water.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_role_can_use_a_hole_at_the_shore(bool isDirect)
    {
        _map.AddGround(AreaTerrainType.Water, TestMap.Box(500, 440, 400, 100));
        using Stroll stroll = StrollNearHoles((5, 3), (15, 15));
        stroll.Model.collision!.cwAction!.bDirectInWater = isDirect;
        stroll.Until(StateType.Hole, degrees: 0);
    }

    /// <summary>
    /// With no distance to travel, the stay lasts one frame, and the role lands 0.6 units from the
    /// centre along +z.
    /// </summary>
    [Fact]
    public void A_role_that_enters_and_exits_through_the_same_hole_comes_out_immediately()
    {
        using Stroll stroll = StrollNearHoles((5, 3), (15, 15));
        Hole hole = GameLogic.s_holes.GetByIndex(1)!;
        stroll.At(15, 15).Model.EnterHole(hole, hole);
        Assert.Equal(1, stroll.Until(StateType.Hole, isIn: false));
        stroll.Until(StateType.Curve, isIn: false);
        stroll.AssertAt(15, 15.6, 0.01);
    }

    /// <summary>
    /// With a single hole there is no exit to choose, so the role walks on. It spends several
    /// frames over the hole, but the message may be logged just once.
    /// </summary>
    [Fact]
    public void Roles_walk_over_a_hole_that_leads_nowhere()
    {
        using Stroll stroll = StrollNearHoles((5, 3));
        using LogLines log = new();
        stroll.Go(0, 16);
        stroll.AssertAt(7, 3, 0.3);
        Assert.Single(log, static line => line.Contains("Hole count"));
    }

    [Fact]
    public void A_role_can_only_enter_the_base_of_its_own_team()
    {
        using Stroll stroll = new(_map);
        CollisionVictoryAction homes = stroll.Model.collision!.cvAction!;
        // The role belongs to team 0, so a base of team 1 refuses it. A missing base counts as a
        // refusal too, and none of these checks puts the role into the Victory state.
        Assert.False(homes.CheckEnterVictory(new(new VictoryConfig { teamID = 1 })));
        Assert.True(homes.CheckEnterVictory(new(new VictoryConfig { teamID = 0 })));
        Assert.False(homes.CheckEnterVictory(null));
        Assert.False(stroll.Model.HasState(StateType.Victory));
    }

    /// <summary>
    /// The crate starts at x 7.5. With a strength of 2 against a firmness of 3 the role stops at 7;
    /// an equal strength is enough to damage it.
    /// </summary>
    [Fact]
    public void Only_roles_that_are_strong_enough_can_break_a_crate()
    {
        CollideConfig crate = TestMap.Box(800, 500, 50, 200);
        crate.firmness = 3;
        crate.ruinTimes = 2;
        CollideConfig_Fix added = _map.Add(crate);
        using Stroll stroll = new Stroll(_map).At(6.5, 5);
        stroll.Model.EnableDestroyCollider = 2;
        stroll.Go(0, 6);
        stroll.AssertAt(7, 5);

        stroll.Model.EnableDestroyCollider = 3;
        List<int> told = [];
        GameMain.s_eventManager.AddEventListener(EventMessageType.RoleDestroyCollider, context => told.Add(context!.GetInt(EventKey.SkillDestroyCount)), false);
        stroll.Go(0, 4);
        // Two ruinTimes take two blows, and each one raises its own event with a count of 1.
        Assert.Equal([1, 1], told);
        Assert.False(added.isWork);
        // Taking the strength away again proves that the role gets through because the crate is
        // gone.
        stroll.Model.EnableDestroyCollider = -1;
        stroll.Go(0, 9);
        stroll.AssertAt(10, 5);
    }

    /// <summary>
    /// The effect runs out while the role overlaps the crate, which begins at x 7. With 9 ruinTimes
    /// the crate outlasts the walk, so it is solid again and pushes the role back to 6.5.
    /// </summary>
    [Fact]
    public void A_role_that_loses_its_strength_inside_a_damaged_crate_is_pushed_out()
    {
        CollideConfig crate = TestMap.Box(800, 500, 100, 100);
        (crate.firmness, crate.ruinTimes) = (1, 9);
        _map.Add(crate);
        using Stroll stroll = new Stroll(_map).At(6, 5);
        new TestEffects(stroll.Role, "{ type = 5, states = { { type = 16, value = 1, duration = 6 } } }").Hit(stroll.Role);
        stroll.Go(0, 5).Go(-1, 5);
        stroll.AssertAt(6.5, 5);
    }

    /// <summary>
    /// The rock and the water cover the same square and are both out of work, yet the query still
    /// returns the rock for climbing and drops the water.
    /// </summary>
    [Fact]
    public void A_destroyed_rock_no_longer_blocks_roles_but_can_still_be_climbed()
    {
        CollideConfig_Fix rock = AddRock(500, 500), water = _map.AddGround(AreaTerrainType.Water, TestMap.Box(500, 500, 100, 100));
        rock.isWork = water.isWork = false;
        CollisionResult result = new();
        // The kinds to look for have to be enabled before the checks run.
        result.SetIsToCheck(CollisionResult.CollideType.HighLand, true);
        result.SetIsToCheck(CollisionResult.CollideType.Water, true);
        PosInfo at = new(5, 5, F(0.5));
        GridCellConfig cell = _map.Collision.GetGridCell(at)!;
        result.CheckCollides(at, cell, -1);
        result.CheckCollidesEx(at, cell);
        Assert.Empty(result.listNormalCollides);
        Assert.Equal((rock, null, null), (result.GetCollide_HighLand(), result.GetCollide_Water(), result.GetCollide_Dive()));
    }

    /// <summary>
    /// The lock still holds at a distance of exactly 5 units and ends after a tiny step beyond
    /// that, so the limit itself is within range.
    /// </summary>
    [Fact]
    public void A_lock_on_ends_when_the_target_is_too_far_away()
    {
        using Stroll stroll = new Stroll(_map).At(5, 5);
        Role target = stroll.AddRole(team: 1);
        target.ChangePos(new(10, 0, 5));
        stroll.Model.StartLockTarget(target.model);
        stroll.Model.simulate_State();
        Assert.True(stroll.Model.HasState(StateType.LockTarget));
        target.model.coord.x += Fix.Epsilon * 512;
        stroll.Model.simulate_State();
        Assert.False(stroll.Model.HasState(StateType.LockTarget));
    }
}
