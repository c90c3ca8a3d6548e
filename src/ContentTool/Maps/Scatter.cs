using System;
using System.Collections.Generic;

namespace Zorva.ContentTool;

/// <summary>Random numbers for decoration. The seed is fixed, so that baking the same map always gives the same result.</summary>
internal sealed class Scatter
{
    private readonly Random _random = new(1);

    /// <summary>Returns a random number that is at least 0 and less than <paramref name="end"/>.</summary>
    public int Below(int end) => _random.Next(end);

    public float Between(float least, float most) => least + (most - least) * _random.NextSingle();

    /// <summary>Returns random positions that are spread evenly over an area.</summary>
    /// <param name="apart">The average distance between the positions.</param>
    /// <param name="room">The minimum distance to the area's edge and to <paramref name="others"/>.</param>
    public IEnumerable<(int X, int Z)> Over(Area area, int apart, int room, List<Area> others)
    {
        for (int x = area.X1 + apart / 2; x < area.X2; x += apart)
        {
            for (int z = area.Z1 + apart / 2; z < area.Z2; z += apart)
            {
                (int X, int Z) place = (x + _random.Next(-apart / 3, apart / 3), z + _random.Next(-apart / 3, apart / 3));
                Area around = Area.Around(place.X, place.Z, room, room);
                if (area.Contains(around) && !others.Exists(around.Overlaps)) yield return place;
            }
        }
    }
}
