/*
 * Tests RuinCol, which applies an attack's ranges to the obstacles and grass around a point. An
 * obstacle needs hits of at least its firmness, and after ruinTimes of them it stops working. The
 * obstacle tests attack from (10, 10) on an empty TestMap through Ruin, while the grass test needs
 * the patches of a whole battle and calls RuinCol there.
 */
using System.Linq;
using Game;
using Xunit;

namespace Zorva.Tests;

public sealed class RuinTests
{
    private readonly TestMap _map = new();

    private static Fix F(int hundredths) => Fix.Ratio(hundredths, 100);

    private CollideConfig_Fix Add(CollideConfig obstacle, int firmness = 5, int times = 1)
    {
        (obstacle.firmness, obstacle.ruinTimes) = (firmness, times);
        return _map.Add(obstacle);
    }

    /// <summary>
    /// Returns the number of hits that counted, not of obstacles: one obstacle can be hit once by
    /// each range.
    /// </summary>
    private int Ruin(FixVec3 face, int strength, params RangeMeta[] ranges) => _map.Collision.RuinCol(new(10, 0, 10), face, [.. ranges], strength, 10);

    [Fact]
    public void A_breakable_obstacle_breaks_after_a_certain_number_of_strong_enough_hits()
    {
        // With ruinTimes 0, the rock can't be broken, and hits on it don't count.
        CollideConfig_Fix crate = Add(TestMap.Round(1000, 1200, 50), times: 3), rock = Add(TestMap.Round(1000, 800, 50), times: 0);
        RangeMeta around = new() { type = RangeType.Fan, range = 3, dir = 360 };
        Assert.Equal(0, Ruin(FixVec3.UnitX, 4, around));
        Assert.Equal(2, Ruin(FixVec3.UnitX, 5, around, around));
        Assert.Equal((2, true), (crate.hurtTimes, crate.isWork));
        // The third hit breaks the crate, so the second range finds nothing left to hit.
        Assert.Equal(1, Ruin(FixVec3.UnitX, 5, around, around));
        Assert.Equal((false, true), (crate.isWork, rock.isWork));
    }

    [Fact]
    public void A_rectangular_attack_breaks_exactly_the_obstacles_inside_its_range()
    {
        // The attacker faces +z in the middle of a rectangle, 6 units long and 1 wide. "range" only preselects nearby obstacles.
        RangeMeta ahead = new() { type = RangeType.Rect, range = 4, height = 6, width = 1 };
        // The last box has its centre at x = 10.6, outside the rectangle that ends at 10.5, but
        // its side at 10.4 reaches in. Overlapping is enough.
        CollideConfig_Fix[] inside = [Add(TestMap.Box(1000, 1200, 30, 30)), Add(TestMap.Round(1000, 750, 30)), Add(TestMap.Box(1060, 1000, 20, 20))];
        CollideConfig_Fix[] beside = [Add(TestMap.Round(1200, 1000, 30)), Add(TestMap.Box(1200, 1000, 30, 30)), Add(TestMap.Round(800, 1000, 30))];
        Assert.Equal(inside.Length, Ruin(FixVec3.UnitZ, 5, ahead));
        Assert.DoesNotContain(inside, col => col.isWork);
        Assert.DoesNotContain(beside, col => !col.isWork);
    }

    /// <summary>
    /// The attacker faces +x, and a negative opening turns the fan backwards. The offset of 200
    /// moves its tip 2 units ahead to x = 12, so the crate at 16 is within the range 4 and the one
    /// at 6 is not.
    /// </summary>
    [Theory]
    [InlineData(90, 0, 1400, 1000, true)]
    [InlineData(90, 0, 1000, 1400, false)]
    [InlineData(90, 0, 600, 1000, false)]
    [InlineData(360, 0, 1000, 1400, true)]
    [InlineData(360, 200, 600, 1000, false)]
    [InlineData(360, 200, 1600, 1000, true)]
    [InlineData(-90, 0, 600, 1000, true)]
    [InlineData(-90, 0, 1400, 1000, false)]
    [InlineData(-360, 0, 1000, 1400, true)]
    public void A_fan_shaped_attack_breaks_only_the_obstacles_inside_the_fan(int opening, int offset, int x, int z, bool isHit)
    {
        CollideConfig_Fix crate = Add(TestMap.Round(x, z, 50));
        Ruin(FixVec3.UnitX, 5, new RangeMeta { type = RangeType.Fan, range = 4, dir = opening, offset = F(offset) });
        Assert.Equal(!isHit, crate.isWork);
    }

    [Fact]
    public void A_hit_flattens_the_grass_in_its_range()
    {
        using Walk walk = new();
        GrassConfig_Fix patch = walk.Config.listGrasses[0];
        Assert.Equal((3, 2), (patch.gc.row, patch.gc.col));

        // Hit only the first and last tuft of the column with the lowest x.
        RangeMeta small = new() { type = RangeType.Fan, range = Fix.Ratio(1, 4), dir = 360 };
        // A tuft's centre is half a unit inside its square, and the range of 0.25 doesn't reach
        // the next one. The strength 0 is enough for grass.
        foreach (int row in (int[])[0, 2])
            walk.Battle.collision.RuinCol(new(patch.x - patch.w + Fix.Ratio(1, 2), 0, patch.z - patch.h + row + Fix.Ratio(1, 2)), FixVec3.UnitX, [small], 0, 10);
        // Tufts are numbered row by row with 2 in each row, so the first column has 0, 2 and 4,
        // and the middle one must be missing.
        Assert.Equal([0, 4], walk.Battle.grass.mapGrassFlaser[patch.gc.id].Keys.Order());
    }
}
