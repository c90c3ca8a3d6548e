using System;
using System.Linq;
using Game;
using Xunit;
using Zorva.ContentTool;

namespace Zorva.Tests;

public sealed class WalkableSpaceTests
{
    /// <param name="start">Where the gap in a wall across the map starts. Lengths are in hundredths of a unit.</param>
    [Theory]
    [InlineData(800, false)]
    [InlineData(807, false)]
    [InlineData(813, true)]
    // At the map's border. Roles can stand partly outside, but their centre stays at least 0.03 units inside.
    [InlineData(-32, false)]
    [InlineData(-32, true)]
    public void The_map_check_knows_which_gaps_a_role_really_fits_through(int start, bool alongZ)
    {
        // Whether a role fits through a gap of exactly its own width, 70, depends on how the simulation rounds the position.
        foreach ((int gap, bool fits) in ((int, bool)[])[(69, false), (71, true)])
        {
            CollideConfig[] walls = [Wall(start - 800, start), Wall(start + gap, start + gap + 2000)];
            TestMap map = new();
            Array.ForEach(walls, wall => map.Add(wall));
            using Walk walk = new(map);
            Role mage = walk.AddRole(skin: 3);
            Fix middle = Fix.Ratio(start * 2 + gap, 200);
            walk.Place(mage, alongZ ? 8 : middle, alongZ ? middle : 8);
            walk.Directions[mage] = alongZ ? 0 : 90;
            walk.Wait(40);
            Assert.Equal(fits, (alongZ ? mage.model.Coord.x : mage.model.Coord.z) > 12);

            WalkableSpace space = new(new(0, 0, 2000, 2000), Hundredths(mage.model.RealRadius), [.. walls]);
            Assert.Equal(fits, space.SpacesIn(new(800, 800, 801, 801)).Intersect(space.SpacesIn(new(1200, 1200, 1201, 1201))).Any());
        }

        CollideConfig Wall(int from, int to) =>
            alongZ ? TestMap.Box(1000, (from + to) / 2, 50, (to - from) / 2) : TestMap.Box((from + to) / 2, 1000, (to - from) / 2, 50);
    }

    private static int Hundredths(Fix length) => (int)MathF.Round(length.toFloat() * 100);
}
