using System;
using System.Collections.Generic;
using Game;

namespace Zorva.ContentTool;

/// <summary>
/// Tells between which places on a map a role can walk. Lengths are in hundredths of a unit. The simulation's walkability grids are too
/// coarse for this: a role may fit through a gap although none of their cells is free there.
/// </summary>
internal sealed class WalkableSpace
{
    /// <summary>A part of a column that the centre of the role can enter, from one z coordinate to another.</summary>
    /// <param name="Index">The strip's index in <see cref="_links"/>.</param>
    private readonly record struct Strip(int From, int To, int Index);

    // The simulation keeps only the centre of a role on the map, so roles can squeeze past obstacles at the border.
    private readonly Area _map;

    // The map is divided into columns along z that are a hundredth of a unit wide.
    private readonly List<Strip>[] _columns;

    // Links each strip to another one in the same connected space, or to itself. All strips of a connected space lead to the same one.
    private readonly List<int> _links = [];

    public WalkableSpace(Area map, int roleRadius, List<CollideConfig> obstacles)
    {
        _map = map.Grown(-TerrainParam.s_borderError);
        _columns = new List<Strip>[_map.Width];
        for (int i = 0; i < _columns.Length; i++)
        {
            _columns[i] = FindStrips(_map.X1 + i, roleRadius, obstacles);
            foreach (Strip strip in _columns[i])
            {
                foreach (Strip other in i > 0 ? _columns[i - 1] : [])
                {
                    if (strip.From < other.To && other.From < strip.To) _links[SpaceOf(strip)] = SpaceOf(other);
                }
            }
        }
    }

    /// <summary>Returns the numbers of the connected spaces that overlap an area. May contain duplicates.</summary>
    public IEnumerable<int> SpacesIn(Area area)
    {
        for (int x = int.Max(area.X1, _map.X1); x < int.Min(area.X2, _map.X2); x++)
        {
            foreach (Strip strip in _columns[x - _map.X1])
            {
                if (strip.From < area.Z2 && area.Z1 < strip.To) yield return SpaceOf(strip);
            }
        }
    }

    private int SpaceOf(Strip strip)
    {
        int last = strip.Index;
        while (_links[last] != last) last = _links[last] = _links[_links[last]];
        return last;
    }

    private List<Strip> FindStrips(int x, int roleRadius, List<CollideConfig> obstacles)
    {
        List<(int From, int To)> blocked = [(_map.Z2, _map.Z2)];
        foreach (CollideConfig obstacle in obstacles)
        {
            int reach = Reach(obstacle, roleRadius, float.Abs(x + 0.5f - obstacle.centerX));
            if (reach > 0) blocked.Add((obstacle.centerZ - reach, obstacle.centerZ + reach));
        }
        blocked.Sort();
        List<Strip> strips = [];
        int from = _map.Z1;
        foreach ((int start, int end) in blocked)
        {
            if (from < start)
            {
                strips.Add(new(from, start, _links.Count));
                _links.Add(_links.Count);
            }
            from = int.Max(from, end);
        }
        return strips;
    }

    /// <summary>
    /// Returns the distance along z at which an obstacle stops a role, or 0 if the role passes it at this distance along x. Like in the
    /// simulation, roles count as squares if the obstacle is a rectangle.
    /// </summary>
    private static int Reach(CollideConfig obstacle, int roleRadius, float aside)
    {
        if (obstacle.gridAreaType == AreaShapeType.Rect) return aside < obstacle.rect_AngleW + roleRadius ? obstacle.rect_AngleH + roleRadius : 0;
        int apart = obstacle.sphere_Radius + roleRadius;
        return aside < apart ? (int)MathF.Sqrt(apart * apart - aside * aside) : 0;
    }
}
