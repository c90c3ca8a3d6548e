/*
 * Tests what CollisionManager answers about a map: obstacles near a position, the ground under it,
 * legal places for roles, holes and items, the ends of forced moves, and hits on boxes and
 * circles. Each test gets a fresh TestMap, adds obstacles or marks squares on it, and then queries
 * its Collision. Obstacles are given in hundredths of a unit and queries in units, so an obstacle
 * at 500 is at 5. Walkability squares are 0.2 units wide, those of the ground map 1 unit. Holes
 * are the exception to the fresh state, as they live in the static list GameLogic.s_holes.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Game;
using Xunit;

namespace Zorva.Tests;

public class CollisionManagerTests
{
    private readonly TestMap _map = new();

    private CollisionManager Collision => _map.Collision;

    /// <summary>
    /// Rounds to the nearest step instead of cutting off, so that decimal inputs equal the Fix
    /// values that the tests expect.
    /// </summary>
    private static Fix F(double value) => new((int)Math.Round(value * 65536));
    private static PosInfo At(double x, double z, double r = 0) => new(F(x), F(z), F(r));
    // A square of the walkability map is 0.2 units wide. As a Fix, this is rounded down to 13107 / 65536.
    private static Fix Centre(int square) => new(square * 13107 + 6554);
    /// <summary>
    /// The height 7 is arbitrary but not 0, which shows that forced moves return a height of 0.
    /// </summary>
    private static FixVec3 Place(double x, double z) => new(F(x), 7, F(z));

    private AreaTerrainType GroundAt(double x, double z, bool aboveCol = true) => Collision.GetPosTerrain(F(x), F(z), aboveCol).type;

    /// <summary>
    /// The radius is subtracted first: 3.9 - 0.5 = 3.4 is in cell 1, as cells are 2 units wide.
    /// Indices are rounded down, not towards zero, so -0.1 gives -1.
    /// </summary>
    [Theory]
    [InlineData(3.9, 0.5, 0.5, 1, 0)]
    [InlineData(-0.1, 3.9, 0, -1, 1)]
    [InlineData(4, 2, 0, 2, 1)]
    public void A_circle_belongs_to_the_grid_cell_of_its_lowest_x_and_z(double x, double z, double r, int indexX, int indexZ)
    {
        Collision.TransferToGridIndexXZ(At(x, z, r), TerrainParam.s_gridCellFix, out int cellX, out int cellZ);
        Assert.Equal((indexX, indexZ), (cellX, cellZ));
    }

    [Fact]
    public void Each_nearby_obstacle_is_found_only_once_even_at_the_edge_of_the_map()
    {
        CollideConfig_Fix rock = _map.Add(TestMap.Round(200, 200, 50));
        // This wall is 20 units long and crosses many grid cells, so a search that visits several
        // of them meets it repeatedly.
        CollideConfig_Fix wall = _map.Add(TestMap.Box(0, 1000, 20, 1000));
        List<CollideConfig_Fix> found = [], ground = [];
        Collision.GetAllColsOverRadius(At(2, 2, 0.1), found, null, null);
        Assert.Equal([rock, wall], found);

        found.Clear();
        Collision.GetAllColsOverRadius(At(-3, 25, 0.1), found, ground, null);
        Assert.Equal([wall], found);
        Assert.Empty(ground);
    }

    [Fact]
    public void Water_and_high_land_take_priority_over_overlapping_bridges()
    {
        // The water covers x from 4 to 6, the bridge 2 to 8 and the high land 6 to 8. Edges don't
        // belong to a shape, so at x = 6 only the bridge is left.
        CollideConfig_Fix water = _map.AddGround(AreaTerrainType.Water, TestMap.Round(500, 500, 100));
        _map.AddGround(AreaTerrainType.Bridge, TestMap.Box(500, 500, 300, 50));
        CollideConfig high = TestMap.Box(700, 500, 100, 100);
        high.canClimb = true;
        _map.Add(high);
        _map.Ground[9, 4] = 1;

        Assert.Equal(AreaTerrainType.Water, GroundAt(5, 5));
        Assert.Equal(AreaTerrainType.Water, GroundAt(5.99, 5));
        Assert.Equal(AreaTerrainType.Bridge, GroundAt(6, 5));
        Assert.Equal(AreaTerrainType.HighLand, GroundAt(7, 5));
        // Without aboveCol, the climbable obstacle is ignored and the bridge below it counts.
        Assert.Equal(AreaTerrainType.Bridge, GroundAt(7, 5, aboveCol: false));
        Assert.Equal(AreaTerrainType.Soil, GroundAt(9.5, 4.5));
        // Positions off the map have a ground type too.
        Assert.Equal(AreaTerrainType.Brick, GroundAt(-0.5, 30));

        water.isWork = false;
        Assert.Equal(AreaTerrainType.Bridge, GroundAt(5, 5));
    }

    /// <summary>
    /// The obstacle's edge is at x = 6 and the role's radius is 0.5, so 6.5 only touches it, which
    /// is legal, and 6.4 overlaps.
    /// </summary>
    [Theory]
    [InlineData(6.4, 5, false, false)]
    [InlineData(6.5, 5, true, true)]
    [InlineData(5, 5, false, true)]      // on top of the obstacle
    [InlineData(6, 5, false, false)]     // on its edge
    public void Roles_can_stand_beside_or_on_climbable_obstacles_but_not_on_their_edges(double x, double z, bool beside, bool above)
    {
        foreach (CollideConfig obstacle in new[] { TestMap.Box(500, 500, 100, 100), TestMap.Round(500, 500, 100) })
        {
            // A map for each shape, so that the box can't affect the results for the circle.
            var map = new TestMap();
            obstacle.canClimb = true;
            CollideConfig_Fix added = map.Add(obstacle);
            Assert.Equal(beside, map.Collision.IsPosLegal(At(x, z, 0.5), aboveCol: false));
            Assert.Equal(above, map.Collision.IsPosLegal(At(x, z, 0.5), aboveCol: true));
            added.isWork = false;
            Assert.True(map.Collision.IsPosLegal(At(x, z, 0.5), aboveCol: false));
        }
    }

    [Fact]
    public void Only_the_exact_overlap_test_is_accurate_at_the_corners_of_boxes()
    {
        CollideConfig_Fix box = _map.Add(TestMap.Box(500, 500, 100, 100));
        // The quick test compares each axis separately: 6.4 - 0.5 = 5.9 is below the edge 6 on
        // both. The real distance to the corner (6, 6) is 0.57, more than the radius. From 6.3 it
        // is 0.42, a true overlap.
        Assert.True(Collision.CheckColCfg(At(6.4, 6.4, 0.5), box));
        Assert.False(Collision.IsCoverCol(At(6.4, 6.4, 0.5), box));
        Assert.True(Collision.IsCoverCol(At(6.3, 6.3, 0.5), box));
    }

    [Fact]
    public void A_hole_spawns_only_at_a_distance_from_obstacles_and_other_holes()
    {
        _map.Config.holeMetas.Add(new HoleMeta { id = 1, radius = F(0.5) });
        _map.Add(TestMap.Box(300, 300, 100, 100));
        var other = new Hole { info = { coord = new FixVec3(10, 0, 10), r = F(0.5) } };
        GameLogic.s_holes.Add(other);
        // The box ends at x = 4. A hole's centre at 5.5 leaves a gap of 1 beyond its radius 0.5,
        // which is too little, while 1.2 is enough.
        Assert.False(Collision.IsHoleLegal(F(5.5), 3, 1));
        Assert.True(Collision.IsHoleLegal(F(5.7), 3, 1));
        // Between two holes, centres 1.1 apart are too close and 1.2 is enough. A hole that is no
        // longer at work doesn't count.
        Assert.False(Collision.IsHoleLegal(F(11.1), 10, 1));
        Assert.True(Collision.IsHoleLegal(F(11.2), 10, 1));
        other.info.isWork = false;
        Assert.True(Collision.IsHoleLegal(10, 10, 1));
        // The list is static and would otherwise carry this hole into later tests.
        GameLogic.s_holes.Clear();
    }

    /// <summary>
    /// Radii are raw Fix values. Up to 0.5 (32768) the level is 1, and each further 0.1 adds one,
    /// up to 6. 39322 is 0.6 rounded up, the last value of level 2.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(32768, 1)]
    [InlineData(39322, 2)]
    [InlineData(39323, 3)]
    [InlineData(65536, 6)]
    [InlineData(200000, 6)]
    public void The_radius_of_a_role_determines_which_walkability_map_it_uses(int radius, int level) => Assert.Equal(level, Collision.GetRadiusLv(new Fix(radius)));

    [Fact]
    public void An_item_dropped_on_a_blocked_square_lands_on_the_nearest_free_one()
    {
        void Lands(double x, double z, int atX, int atZ)
        {
            Collision.GetNearLegalPos(At(x, z), out Fix X, out Fix Z);
            Assert.Equal((Centre(atX), Centre(atZ)), (X, Z));
        }

        // 1.03 / 0.2 and 2.51 / 0.2 round down to square (5, 12). Positions off the map are first
        // moved to its nearest square.
        Lands(1.03, 2.51, 5, 12);
        Lands(-5, 100, 0, 99);
        _map.SetSquares(5, 12, 5, 12, GridMap.Blocked);
        // Of the four neighbours, (4, 12) wins because its centre 0.9 is nearest to 1.03.
        Lands(1.03, 2.51, 4, 12);
        _map.SetSquares(3, 10, 7, 14, GridMap.Blocked);
        // Passable squares count as free for items, though forced moves can't end on them.
        _map.SetSquares(5, 15, 5, 15, GridMap.Passable);
        Lands(1.03, 2.51, 2, 12);
        _map.SetSquares(2, 12, 2, 12, GridMap.Blocked);
        // (5, 15) is exactly three squares away. The centre of (2, 13) is slightly nearer in
        // units, but farther when counted in squares.
        Lands(1.03, 2.51, 5, 15);
    }

    [Fact]
    public void The_search_for_a_free_square_ends_even_if_there_is_none()
    {
        _map.SetSquares(0, 0, 99, 99, GridMap.Blocked);
        Collision.GetNearLegalPos(At(1.03, 2.51), out Fix x, out Fix z);
        // If no square is free, the result is the centre of the starting square, even though it is
        // blocked.
        Assert.Equal((Centre(5), Centre(12)), (x, z));

        Array.Fill(_map.Ground.map, TerrainParam.s_terrainGridTypeNum);
        Collision.GetNearSidePos(3, 4, out x, out z);
        Assert.Equal((F(3.5), F(4.5)), (x, z));
    }

    [Fact]
    public void The_shore_nearest_to_a_point_in_water_is_never_off_the_map()
    {
        for (int x = 0; x < 20; x++) _map.Ground[x, 19] = TerrainParam.s_terrainGridTypeNum;
        Collision.GetNearSidePos(10, 19, out Fix X, out Fix Z);
        // The place beyond the edge, at z = 20, would be just as near, but only the row below is
        // on the map.
        Assert.Equal((F(10.5), F(18.5)), (X, Z));
    }

    /// <summary>
    /// The wall covers x from 7 to 8, and the squares from z = 60 are passable but no place to end
    /// on. A shift is stopped by the first blocked square, whereas for a curve only the landing
    /// place matters: 7.5 is in the wall, so it ends on square 34 before it.
    /// </summary>
    [Theory]
    [InlineData(MoveEffectType.Shift, 6.1, 5.1, 30, 25)]
    [InlineData(MoveEffectType.Shift, 9.1, 5.1, 34, 25)]    // stops at the wall
    [InlineData(MoveEffectType.Curve, 9.1, 5.1, 45, 25)]    // flies over the wall
    [InlineData(MoveEffectType.Curve, 7.5, 5.1, 34, 25)]    // would land on the wall
    [InlineData(MoveEffectType.Shift, 1.1, 3.1, 5, 15)]
    [InlineData(MoveEffectType.Curve, 5.1, 40, 25, 59)]     // the aim is outside the map, with only water before the edge
    public void A_forced_move_ends_on_a_free_square(MoveEffectType type, double aimX, double aimZ, int endX, int endZ)
    {
        _map.SetSquares(35, 0, 39, 99, GridMap.Blocked);
        _map.SetSquares(0, 60, 99, 99, GridMap.Passable);
        FixVec3 end = Collision.DetermineTrans(Place(5.12, 5.12), Place(aimX, aimZ), type, 1);
        Assert.Equal(new FixVec3(Centre(endX), 0, Centre(endZ)), end);
    }

    /// <summary>
    /// Both places are in square (25, 25). The result is the exact start, not the square's centre,
    /// but with the height 0.
    /// </summary>
    [Fact]
    public void A_forced_move_within_one_square_has_no_effect() =>
        Assert.Equal(new FixVec3(F(5.12), 0, F(5.12)), Collision.DetermineTrans(Place(5.12, 5.12), Place(5.15, 5.13), MoveEffectType.Shift, 1));

    [Fact]
    public void A_diagonal_dash_cannot_slip_through_a_thin_wall()
    {
        // The diagonal wall is only two squares thick. A dash that skipped squares could slip through.
        for (int i = 0; i < 60; i++) _map.SetSquares(i, 59 - i, i, Math.Min(60 - i, 59), GridMap.Blocked);
        for (int aim = 0; aim <= 10; aim++)
        {
            FixVec3 end = Collision.DetermineTrans(Place(2.1, 2.1), Place(10, aim + 2.2), MoveEffectType.Shift, 1);
            // The wall's squares have index sums of 59 and 60. The last free ones before it have
            // 58, so their centres add up to about 11.8, and those behind it to at least 12.4.
            Assert.True(end.x + end.z < 12, $"through the wall to {end}");
        }
    }

    /// <summary>
    /// The box is widened by the radius 0.5, so contacts lie at 1.5. Sides 1 and 2 are low and high
    /// x, 3 and 4 low and high z. With needCheck, a step that ends beyond the box gives no contact.
    /// The last case has no contact but still sets side 4, so only the returned point tells whether
    /// there was a hit.
    /// </summary>
    [Theory]
    [InlineData(-3, 0, 0, 0, true, 1, -1.5, 0)]
    [InlineData(-3, 0, 3, 0, true, 0, 0, 0)]
    [InlineData(-3, 0, 3, 0, false, 1, -1.5, 0)]
    [InlineData(3, 0, -3, 0, false, 2, 1.5, 0)]
    [InlineData(0, -3, 0, 0, true, 3, 0, -1.5)]
    [InlineData(1, 3, 0, 1, true, 4, 0.25, 1.5)]
    [InlineData(-3, 0, -2, 0, false, 4, 0, 0)]
    public void A_step_into_a_box_stops_at_its_side(double sx, double sz, double ex, double ez, bool needCheck, int side, double x, double z)
    {
        var box = new CollideConfig_Fix(TestMap.Box(0, 0, 100, 100));
        CollisionPoint? contact = Collision.GetRectPoint(box, F(0.5), Place(sx, sz), Place(ex, ez), out int dir, needCheck);
        Assert.Equal(side, dir);
        // Zeros stand for "no contact" in the test data, which is unambiguous because (0, 0) is
        // the box's centre.
        Assert.Equal(x == 0 && z == 0 ? null : new CollisionPoint(F(x), F(z)), contact);
    }

    [Theory]
    [InlineData(-3, 3, -1.0)]
    [InlineData(0, 3, 1.0)]
    [InlineData(-3, -2, null)]
    [InlineData(-0.5, 0.5, null)]
    [InlineData(2, 2, null)]
    public void A_step_hits_a_circle_where_it_first_crosses_the_edge(double from, double to, double? x)
    {
        // The obstacle's own radius is absurdly large to prove that only the radius passed to
        // GetCirclePoint counts. A step from inside hits the edge on its way out.
        var circle = new CollideConfig_Fix(TestMap.Round(0, 0, 999));
        CollisionPoint? contact = Collision.GetCirclePoint(circle, 1, Place(from, 0), Place(to, 0));
        Assert.Equal(x is { } at ? F(at) : null, contact?.x);
    }

    [Fact]
    public void A_shot_hits_the_nearest_side_of_the_nearest_box()
    {
        // The farther box comes first, so taking the first hit in the list would fail. The round
        // obstacle is nearest of all, but is ignored.
        List<CollideConfig_Fix> boxes = [.. new[] { TestMap.Box(900, 0, 100, 100), TestMap.Box(500, 0, 100, 100), TestMap.Round(200, 0, 50) }
            .Select(config => new CollideConfig_Fix(config))];
        FixVec3 hit = new(0, 5, 0), normal = FixVec3.One;

        // ax and az are the end of the line, not its direction. The radius moves the contact from
        // the box's side at 4 to 3.5.
        Assert.True(Collision.CalLineInterSection(new() { ax = 20, r = F(0.5) }, boxes, ref hit, ref normal));
        Assert.Equal((new FixVec3(F(3.5), 5, 0), -FixVec3.UnitX), (hit, normal));

        // A box that contains the start of the line is ignored.
        Assert.True(Collision.CalLineInterSection(new() { sx = 5, ax = 20 }, boxes, ref hit, ref normal));
        Assert.Equal(F(8), hit.x);

        // The line only touches a corner.
        Assert.True(Collision.CalLineInterSection(new() { sz = -3, ax = 8, az = 5 }, boxes, ref hit, ref normal));
        Assert.Equal((new FixVec3(4, 5, 1), -FixVec3.UnitX), (hit, normal));

        Assert.True(Collision.CalLineInterSection(new() { sx = 5, sz = 5, ax = 5, az = -5 }, boxes, ref hit, ref normal));
        Assert.Equal((new FixVec3(5, 5, 1), FixVec3.UnitZ), (hit, normal));

        Assert.False(Collision.CalLineInterSection(new() { sz = 2, ax = 20, az = 2 }, boxes, ref hit, ref normal));
        // A miss sets x and z of the hit to 0 and leaves the normal from the call before, so
        // neither may be used without checking the result.
        Assert.Equal((new FixVec3(0, 5, 0), FixVec3.UnitZ), (hit, normal));
    }
}
