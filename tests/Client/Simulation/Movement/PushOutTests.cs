/*
 * Checks how walking roles are pushed out of obstacles, slide along them and stop at corners,
 * shores and the map's border. Each test places obstacles on _map, walks a Stroll in a fixed
 * direction and checks its position, often after every frame, because a wrong push may last for
 * only one frame. Sizes of boxes and circles are in hundredths of a unit, and boxes are given by
 * centre and half extents. A role has a radius of 0.5, so it touches a side at that distance.
 */
using System;
using Game;
using Xunit;

namespace Zorva.Tests;

public class PushOutTests
{
    private readonly TestMap _map = new();

    [Theory]
    [InlineData(0)]
    [InlineData(20)]
    [InlineData(90)]
    [InlineData(135)]
    [InlineData(200)]
    [InlineData(315)]
    public void A_role_never_ends_a_frame_inside_an_obstacle(int degrees)
    {
        CollideConfig_Fix[] obstacles =
        [
            _map.Add(TestMap.Box(1000, 1000, 150, 100)), _map.Add(TestMap.Box(1000, 1200, 100, 100)), _map.Add(TestMap.Round(1200, 900, 80)),
            _map.Add(TestMap.Round(760, 1100, 50)),
        ];
        // Seven parallel paths, one unit apart, start 4.5 units before the point (10, 10.5), so
        // that the role meets the obstacles head-on, at their corners and in the gaps between
        // them.
        for (int aside = -3; aside <= 3; aside++)
        {
            double angle = degrees * Math.PI / 180;
            using Stroll stroll = new Stroll(_map).At(10 - 4.5 * Math.Cos(angle) - aside * Math.Sin(angle), 10.5 - 4.5 * Math.Sin(angle) + aside * Math.Cos(angle));
            stroll.Go(degrees, 40, () =>
            {
                // The radius is reduced by a few of the smallest fixed-point steps, so that
                // touching an obstacle or a rounding error does not count as being inside.
                PosInfo at = new(stroll.Model.coord.x, stroll.Model.coord.z, stroll.Model.RealRadius - Fix.Epsilon * 8);
                foreach (CollideConfig_Fix obstacle in obstacles) Assert.False(_map.Collision.CheckColCfg(at, obstacle));
            });
        }
    }

    [Theory]
    [InlineData(45, 7, 5, 0, 1)]
    [InlineData(135, 9, 5, 0, 1)]
    [InlineData(200, 11, 9, -1, 0)]
    [InlineData(290, 8, 11, 0, -1)]
    public void A_role_slides_along_the_side_of_a_box(int degrees, double x, double z, int intoX, int intoZ)
    {
        _map.Add(TestMap.Box(800, 800, 100, 100));
        using Stroll stroll = new Stroll(_map).At(x, z).Go(degrees, 10);
        FixVec3 at = stroll.Model.coord;
        // The distance of 1.5 is the box's half extent of 1 plus the role's radius. For intoZ = 1
        // the role rests at z = 6.5, for intoX = -1 at x = 9.5.
        Assert.Equal(intoX != 0 ? Stroll.F(8 - 1.5 * intoX) : Stroll.F(8 - 1.5 * intoZ), intoX != 0 ? at.x : at.z);
        stroll.Go(degrees);
        Assert.NotEqual(at, stroll.Model.coord);
    }

    [Fact]
    public void Two_adjacent_boxes_act_like_one_wall()
    {
        _map.Add(TestMap.Box(800, 600, 100, 100));
        // The boxes meet at z = 7. Their shared edge must not stop the role or push it sideways,
        // so z has to grow in every frame while x stays at 6.5.
        _map.Add(TestMap.Box(800, 800, 100, 100));
        using Stroll stroll = new Stroll(_map).At(5, 5);
        Fix last = stroll.Model.coord.z;
        stroll.Go(45, 10).Go(45, 12, () =>
        {
            Assert.Equal(Stroll.F(6.5), stroll.Model.coord.x);
            Assert.True(stroll.Model.coord.z > last);
            last = stroll.Model.coord.z;
        });
    }

    [Theory, InlineData(35, 1, 1), InlineData(145, -1, 1), InlineData(215, -1, -1), InlineData(325, 1, -1)]
    public void A_role_slides_along_overlapping_boxes_on_every_side(int degrees, int alongX, int alongZ)
    {
        _map.Add(TestMap.Box(1000, 1000, 50, 100));
        // The smaller box lies partly inside the first, with its near side 0.2 units further back,
        // so the role slides across a step between two overlapping sides.
        _map.Add(TestMap.Box(1000 + 20 * alongX, 1000 - 50 * alongZ, 50, 50));
        using Stroll stroll = new Stroll(_map).At(10 - 1.5 * alongX, 10 - 1.6 * alongZ).Go(degrees, 30);
        // Multiplying by alongZ makes one check fit both directions. More than 1 means that the
        // role has passed the end of the larger box.
        Assert.True((stroll.Model.coord.z - 10) * alongZ > 1);
    }

    /// <param name="gap">
    /// How far the role's centre can be from the map's edge before the role touches the wall, in hundredths of a unit.
    /// </param>
    [Theory, InlineData(1), InlineData(2), InlineData(3)]
    public void A_role_between_a_wall_and_the_map_border_is_not_pushed_through_the_wall(int gap)
    {
        // The lower side of the wall is at z = 0.5 + gap / 100, which leaves the role's centre a
        // strip only gap / 100 wide. Pushes from the wall and from the border oppose each other
        // there.
        _map.Add(TestMap.Box(1000, 150 + gap, 400, 100));
        using Stroll stroll = new Stroll(_map).At(5, 0.005).Go(0, 10);
        Assert.True(stroll.Model.coord.x > 7);
        // The wall is 2 units thick, so a role that had been pushed through it would be far beyond
        // z = 1.
        foreach (int degrees in (int[])[330, 270, 200, 30, 90, 150]) stroll.Go(degrees, 4, () => Assert.True(stroll.Model.coord.z < 1, $"{degrees}: {stroll.Model.coord}"));
    }

    [Theory, InlineData(0), InlineData(20), InlineData(340)]
    public void A_round_obstacle_at_the_border_pushes_nobody_off_the_map(int degrees)
    {
        // The circle touches the border at z = 0, so there is no way past it on that side, and a
        // push straight away from its centre could lead off the map.
        _map.Add(TestMap.Round(1000, 80, 80));
        using Stroll stroll = new Stroll(_map).At(7, 0.3);
        stroll.Go(degrees, 40, () => Assert.True(CollisionUtil.CheckBorder(stroll.Model.coord, out _, out _), $"{stroll.Model.coord}"));
    }

    [Fact]
    public void A_role_stops_in_an_inner_corner()
    {
        _map.Add(TestMap.Box(900, 500, 100, 300));
        _map.Add(TestMap.Box(600, 900, 200, 100));
        using Stroll stroll = new Stroll(_map).At(6, 6).Go(45, 12);
        // The sides meet at (8, 8), so the role's centre ends 0.5 units before both of them. The
        // exact spot may vary slightly, but the role must then stay there without trembling.
        stroll.AssertAt(7.5, 7.5, 0.06);
        FixVec3 corner = stroll.Model.coord;
        stroll.Go(45, 5, () => Assert.Equal(corner, stroll.Model.coord));
    }

    [Fact]
    public void A_role_stops_at_the_shore_where_two_areas_of_water_meet()
    {
        _map.AddGround(AreaTerrainType.Water, TestMap.Box(800, 600, 100, 100));
        // The two areas overlap between z = 6.9 and 7, and the role walks at 6.95, right through
        // the overlap.
        _map.AddGround(AreaTerrainType.Water, TestMap.Box(800, 790, 100, 100));
        using Stroll stroll = new Stroll(_map, match => match.direct_in_water = false).At(6, 6.95).Go(0, 8);
        // The water begins at x = 7. Unlike at a box, the role's centre may go up to the edge, so
        // no radius is subtracted.
        stroll.Go(0, 5, () => Assert.Equal(Stroll.F(7), stroll.Model.coord.x));
    }
}
