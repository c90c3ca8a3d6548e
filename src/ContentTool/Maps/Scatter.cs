using System;
using System.Collections.Generic;

namespace Zorva.ContentTool;

/// <summary>Random numbers for decoration. The seed is fixed, so that the same map always has the same result.</summary>
internal sealed class Scatter
{
    private readonly Random _random = new(1);

    /// <summary>Returns a number from 0 to below <paramref name="end"/>.</summary>
    public int Below(int end) => _random.Next(end);

    public float Between(float least, float most) => least + (most - least) * _random.NextSingle();

    /// <summary>Returns positions that cover an area.</summary>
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
