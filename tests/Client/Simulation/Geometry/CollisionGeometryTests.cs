/*
 * Pins down the exact borders of the overlap tests in CollisionGeometry for points, circles,
 * rectangles, rotated rectangles and sectors. The helpers build shapes from decimal numbers, and
 * the cases lie just inside, on and just outside an edge. Whether mere touching counts depends on
 * the pair of shapes, so a change to one comparison can break one test and leave its neighbours
 * intact. Two tests also cover a side effect: the test of a rotated rectangle against a box can
 * rewrite the rotated rectangle.
 */
using Game;
using Xunit;

namespace Zorva.Tests;

public class CollisionGeometryTests
{
    /// <summary>
    /// A Fix counts in steps of 1/65536. The cast cuts off the rest towards zero, so 2.01 becomes
    /// 131727 steps, slightly less than 2.01.
    /// </summary>
    private static Fix F(double value) => new((int)(value * 65536));
    private static GamePoint Point(double x, double z) => new() { x = F(x), z = F(z) };
    private static GameCircle Circle(double x, double z, double r) => new() { x = F(x), z = F(z), r = F(r) };
    /// <summary>
    /// w and h are half the side lengths, measured from the centre (x, z). The same holds for
    /// Turned.
    /// </summary>
    private static GameRect Rect(double x, double z, double w, double h) => new() { x = F(x), z = F(z), w = F(w), h = F(h) };
    private static GameSector Sector(int dir, int angle, double r) => new() { dir = dir, angle = angle, r = F(r) };
    private static GameAngleRect Turned(double x, double z, double w, double h, int dir) => new() { x = F(x), z = F(z), w = F(w), h = F(h), dir = dir };

    /// <summary>
    /// Rotation turns +x towards +z: at 90 degrees, (x, z) becomes (-z, x), so the first corner
    /// (-2, -1) moves to (1, -2).
    /// </summary>
    [Theory]
    [InlineData(0, -2, -1, 2, -1, -2, 1, 2, 1)]
    [InlineData(90, 1, -2, 1, 2, -1, -2, -1, 2)]
    public void The_corners_of_a_rotated_rectangle_are_numbered_row_by_row(int dir, int x1, int z1, int x2, int z2, int x3, int z3, int x4, int z4)
    {
        GameAngleRect r = Turned(0, 0, 2, 1, dir);
        // The corner fields are read directly here, so Init has to fill them first.
        r.Init();
        Assert.Equal<Fix>([x1, z1, x2, z2, x3, z3, x4, z4], [r.x1, r.z1, r.x2, r.z2, r.x3, r.z3, r.x4, r.z4]);
    }

    /// <summary>
    /// At 45 degrees, (1.4, 1.4) lies 1.98 along the long axis, within the half length 2. (1.4,
    /// -1.4) lies 1.98 across it, beyond the half width 1.
    /// </summary>
    [Theory]
    [InlineData(0, 2, 1, true)]
    [InlineData(0, 2.01, 0, false)]
    [InlineData(0, 0, -1.01, false)]
    [InlineData(45, 1.4, 1.4, true)]
    [InlineData(45, 1.4, -1.4, false)]
    public void A_rotated_rectangle_covers_points_up_to_its_edge(int dir, double x, double z, bool covered) =>
        Assert.Equal(covered, CollisionGeometry.IsAngleRectPointCover(Turned(0, 0, 2, 1, dir), Point(x, z)));

    [Fact]
    public void A_long_rectangle_does_not_cover_distant_points()
    {
        // The check multiplies the point's distances from two opposite sides. A fixed-point product could overflow and get the wrong sign.
        for (int far = 3; far < 120; far++)
        {
            // Even the nearest point, (9, 3), is one unit beyond both half lengths, 8 and 2.
            Assert.False(CollisionGeometry.IsAngleRectPointCover(Turned(0, 0, 8, 2, 0), Point(far + 6, far)), $"{far} units away");
        }
    }

    /// <summary>
    /// The circle at (2.4, 1.4) overlaps the rectangle's bounds on both axes, but its centre is
    /// 0.57 from the corner (2, 1), more than its radius 0.5. At 45 degrees, (2, 2) is 2.83 along
    /// the axis, 0.83 beyond the end and within the radius 1.
    /// </summary>
    [Theory]
    [InlineData(0, 2.5, 0, 0.5, false)]
    [InlineData(0, 2.49, 0, 0.5, true)]
    [InlineData(0, 2.4, 1.4, 0.5, false)]
    [InlineData(45, 2, 2, 1, true)]
    [InlineData(45, 2, -2, 1, false)]
    public void A_rotated_rectangle_does_not_overlap_circles_that_only_touch_it(int dir, double x, double z, double r, bool covered) =>
        Assert.Equal(covered, CollisionGeometry.IsAngleRectCircleCover(Turned(0, 0, 2, 1, dir), Circle(x, z, r)));

    /// <summary>
    /// The last box lies on the long axis, but its nearest corner (3.5, 3.5) is 4.95 from the
    /// centre, beyond the half length 4.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 5, 5, true)]          // the rotated rectangle is inside the other one
    [InlineData(0, 0, 0.1, 0.1, true)]      // the other one is inside the rotated rectangle
    [InlineData(0, 2, 4, 0.1, true)]        // only the edges cross
    [InlineData(2, -2, 0.5, 0.5, false)]
    [InlineData(4, 4, 0.5, 0.5, false)]
    public void A_rotated_rectangle_overlaps_unrotated_ones_that_cross_it(double x, double z, double w, double h, bool covered) =>
        Assert.Equal(covered, CollisionGeometry.IsAngleRectRectCover(Turned(0, 0, 4, 1, 45), Rect(x, z, w, h)));

    [Fact]
    public void A_rectangle_rotated_by_90_degrees_is_treated_as_an_unrotated_one()
    {
        GameAngleRect r = Turned(0, 0, 3, 1, 90);
        // The rotated rectangle reaches z = 3 and the box starts at 3.5 - 0.5 = 3, so touching
        // counts for this pair.
        Assert.True(CollisionGeometry.IsAngleRectRectCover(r, Rect(0, 3.5, 0.5, 0.5)));
        // The call has changed its argument: the angle is now 0, and width and height are swapped
        // to describe the same area.
        Assert.Equal((0, Fix.One, F(3)), (r.dir, r.w, r.h));
        Assert.False(CollisionGeometry.IsAngleRectRectCover(r, Rect(0, 3.51, 0.5, 0.5)));
    }

    [Fact]
    public void Testing_a_rotated_rectangle_against_a_box_does_not_change_what_it_covers()
    {
        GameAngleRect blow = Turned(0, 0, 3, 1, 90);
        GameCircle barrel = Circle(0, 3, 0.5);
        // The circle test runs before and after the box test, because the latter swaps the sides
        // of this very object. The results must not depend on the order of the calls.
        Assert.True(CollisionGeometry.IsAngleRectCircleCover(blow, barrel));
        Assert.True(CollisionGeometry.IsAngleRectRectCover(blow, Rect(0, 1, 0.5, 0.5)));
        Assert.True(CollisionGeometry.IsAngleRectCircleCover(blow, barrel));
        // The circle serves as a point here, with its centre (0, 3) exactly on the edge.
        Assert.True(CollisionGeometry.IsAngleRectPointCover(blow, barrel));
    }

    /// <summary>
    /// The angle is the whole opening, so 90 around direction 90 means 45 to 135 degrees. A point
    /// exactly on a side, such as (1, 1) at 45 degrees, is outside, while the arc and the tip are
    /// inside.
    /// </summary>
    [Theory]
    [InlineData(90, 90, 1, 1, false)]
    [InlineData(90, 90, 1, 1.1, true)]
    [InlineData(90, 90, 0, 2, true)]
    [InlineData(90, 90, 0, 2.01, false)]
    [InlineData(90, 90, 0, 0, true)]
    [InlineData(10, 90, 1, 0.1, true)]
    [InlineData(10, 90, 1, -0.1, false)]    // angles don't wrap around at 0 degrees
    public void A_sector_covers_points_between_its_sides(int dir, int angle, double x, double z, bool covered) =>
        Assert.Equal(covered, CollisionGeometry.IsSectorPointCover(Sector(dir, angle, 2), Point(x, z)));

    /// <summary>
    /// The circle at (1.5, 0.5) is 1 / √2 = 0.71 away from the side at 45 degrees, so a radius of
    /// 0.8 reaches it and 0.6 doesn't.
    /// </summary>
    [Theory]
    [InlineData(90, 0, 2.4, 0.5, true)]
    [InlineData(90, 0, 2.5, 0.5, false)]
    [InlineData(90, 0, -1, 0.9, false)]     // behind the tip
    [InlineData(90, 0, -1, 1.1, true)]      // behind the tip, but overlaps it
    [InlineData(90, 1.5, 0.5, 0.8, true)]   // overlaps a side
    [InlineData(90, 1.5, 0.5, 0.6, false)]
    [InlineData(0, 1, 0.2, 0.1, true)]
    [InlineData(0, 1, -0.2, 0.1, false)]    // angles don't wrap around at 0 degrees
    public void A_sector_covers_circles_that_reach_into_it(int dir, double x, double z, double r, bool covered) =>
        Assert.Equal(covered, CollisionGeometry.IsSectorCircleCover(Sector(dir, 90, 2), Circle(x, z, r)));

    /// <summary>
    /// Direction 10 opens from -35 to 55 degrees, and (1, -0.4) is at about -22 degrees, so it is
    /// inside.
    /// </summary>
    [Theory]
    [InlineData(90, 0, 1, true)]
    [InlineData(90, 0, -1, false)]
    [InlineData(90, 0, 4, false)]
    [InlineData(10, 1, -0.4, true)]         // for rectangles, angles do wrap around
    [InlineData(350, 1, 0.4, true)]
    [InlineData(180, 1, 0, false)]
    [InlineData(180, 0, 0.2, true)]         // the tip is on the rectangle's edge
    public void A_sector_covers_rectangles_that_reach_into_it(int dir, double x, double z, bool covered) =>
        Assert.Equal(covered, CollisionGeometry.IsSectorRectCover(Sector(dir, 90, 2), Rect(x, z, 0.2, 0.2)));

    [Fact]
    public void A_circle_covers_points_on_its_edge_but_not_shapes_that_only_touch_it()
    {
        GameCircle circle = Circle(1, 1, 2);
        Assert.True(CollisionGeometry.IsCirclePointCover(circle, Point(3, 1)));
        Assert.False(CollisionGeometry.IsCirclePointCover(circle, Point(3.01, 1)));
        Assert.False(CollisionGeometry.IsCircleCircleCover(circle, Circle(4, 1, 1)));
        Assert.True(CollisionGeometry.IsCircleCircleCover(circle, Circle(3.99, 1, 1)));
        Assert.False(CollisionGeometry.IsCircleRectCover(circle, Rect(4, 1, 1, 1)));
        Assert.True(CollisionGeometry.IsCircleRectCover(circle, Rect(3.99, 1, 1, 1)));
        // The box's nearest corner (2.5, 2.5) is 2.12 from the centre, just beyond the radius 2,
        // although the bounds of both shapes overlap.
        Assert.False(CollisionGeometry.IsCircleRectCover(circle, Rect(3.5, 3.5, 1, 1)));
    }
}
