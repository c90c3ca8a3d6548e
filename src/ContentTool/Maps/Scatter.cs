using System;
using System.Collections.Generic;

namespace Zorva.ContentTool;

/// <summary>What looks like chance on a map. It is the same each time that the map is baked.</summary>
internal sealed class Scatter
{
    private readonly Random _random = new(1);

    /// <summary>A number from 0 on, below the given one.</summary>
    public int Below(int end) => _random.Next(end);

    public float Between(float least, float most) => least + (most - least) * _random.NextSingle();

    /// <summary>Places all over an area, about so far apart, each with some room to the area's edge and to others.</summary>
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
