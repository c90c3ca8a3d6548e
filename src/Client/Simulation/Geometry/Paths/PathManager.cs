using System;
using System.Collections.Generic;

namespace Game;

/// <summary>Finds paths over a grid of squares. Squares where the largest roles can't walk are blocked.</summary>
public sealed class PathManager
{
    /// <summary>
    /// Roles are grouped by radius into levels, and each level has its own walkability map. This is the level of the largest roles.
    /// </summary>
    private const int RadiusLevel = 6;

    /// <summary>
    /// Number of squares that a search advances in each step. No step can skip over an obstacle or water, because the blocked areas around
    /// them are all wider than this.
    /// </summary>
    private const int Stride = 4;

    private readonly Pathfinder _finder;
    private readonly List<MapNode> _path = new(200);
    private MapNode[] map = [];

    public PathManager() => _finder = new(this);

    public static int s_gridLenX => TerrainParam.s_gridMapNumX;
    public static int s_gridLenZ => TerrainParam.s_gridMapNumZ;

    /// <summary>Number of grid squares per unit of length along x.</summary>
    public Fix scaleX { get; private set; }
    /// <summary>Number of grid squares per unit of length along z.</summary>
    public Fix scaleZ { get; private set; }

    /// <summary>Builds the grid for a new battle's map. Call it after <see cref="CollisionManager.Init"/>.</summary>
    public void Init()
    {
        map = Build();
        scaleX = s_gridLenX / TerrainParam.s_gridLenXFix;
        scaleZ = s_gridLenZ / TerrainParam.s_gridLenZFix;
    }

    /// <summary>Returns a square, or null if the indices are outside the grid.</summary>
    public MapNode? Get(int x, int z) =>
        (uint)x < (uint)s_gridLenX && (uint)z < (uint)s_gridLenZ ? map[z + x * s_gridLenZ] : null;

    private static MapNode[] Build()
    {
        GridMap walk = GameLogic.s_collision.GetMap(RadiusLevel)!;
        var nodes = new MapNode[s_gridLenX * s_gridLenZ];
        for (int x = 0; x < s_gridLenX; x++)
        {
            for (int z = 0; z < s_gridLenZ; z++)
                nodes[z + x * s_gridLenZ] = new(x, z, walk.getMap(x, z) == GridMap.Free ? MapNodeType.Passable : MapNodeType.Block);
        }
        return nodes;
    }

    public MapNode? Coord2Node(FixVec3 coord) => Get(FixMath.Floor(coord.x * scaleX).toInt(), FixMath.Floor(coord.z * scaleZ).toInt());

    /// <summary>Returns the position of a square in the world: not its centre, but the corner with the lowest x and z.</summary>
    public FixVec3 Node2Coord(int x, int z) => new(x / scaleX, 0, z / scaleZ);

    public FixVec3 Node2Coord(MapNode node) => Node2Coord(node.x, node.z);

    public void SetAroundBlock(MapNode grid)
    {
        for (int x = grid.x - 1; x <= grid.x + 1; x++)
        {
            for (int z = grid.z - 1; z <= grid.z + 1; z++)
            {
                if (x != grid.x || z != grid.z) setBlock(x, z);
            }
        }
    }

    /// <summary>Blocks a square if its type is <see cref="MapNodeType.Default"/>. Squares of other types stay unchanged.</summary>
    public void setBlock(int x, int z)
    {
        if (Get(x, z) is { type: MapNodeType.Default } node) node.type = MapNodeType.Block;
    }

    /// <summary>
    /// Returns the squares of a path, start and target included. The list is empty if there is no path, or if both positions are in the
    /// same square.
    /// </summary>
    public List<MapNode> PF(FixVec3 fixStart, FixVec3 fixTarget)
    {
        List<MapNode> path = [];
        if (Coord2Node(fixStart) is { } start && Coord2Node(fixTarget) is { } target) _finder.FindPath(start, target, path);
        return path;
    }

    /// <summary>
    /// Finds a path between two positions, and fills the list with the path's corners. If nothing blocks the straight line between the
    /// positions, the list stays empty. If the target is inside an obstacle or in the water, the path ends beside it.
    /// </summary>
    /// <param name="lv">The role's size class, from <see cref="CollisionManager.GetRadiusLv"/>.</param>
    /// <returns>Whether the path reaches the target.</returns>
    public bool FindWay(FixVec3 from, FixVec3 to, int lv, List<MapNode> corners)
    {
        corners.Clear();
        if (Coord2Node(from) is not { } start || Coord2Node(to) is not { } end) return false;
        GridMap room = GameLogic.s_collision.GetMap(lv)!;
        if (IsStraight(room, start, end)) return true;
        // The map of the next level, so that roles don't graze obstacles. With larger levels, they wouldn't use narrow passages.
        GridMap wide = GameLogic.s_collision.GetMap(Math.Min(lv + 1, RadiusLevel))!;
        if (Nearest(wide, start) is not { } first || Nearest(wide, end) is not { } last) return false;
        _finder.FindPath(first, last, _path, Stride, wide);
        if (_path.Count == 0) return false;
        for (int i = 0; i < _path.Count; i++)
        {
            if (IsStraight(room, start, _path[i])) continue;
            start = _path[Math.Max(i - 1, 0)];
            corners.Add(start);
        }
        if (IsStraight(room, start, end)) return true;
        corners.Add(last);
        return IsStraight(room, last, end);
    }

    // Returns whether the straight line between two squares is free. The map also marks the squares next to an obstacle as blocked,
    // although a role can stand there. So the line's first two squares and its last one aren't checked.
    private static bool IsStraight(GridMap room, MapNode from, MapNode to)
    {
        int dx = to.x - from.x, dz = to.z - from.z, steps = Math.Max(Math.Abs(dx), Math.Abs(dz));
        for (int i = 2; i < steps; i++)
        {
            if (room.getMap(from.x + dx * i / steps, from.z + dz * i / steps) != GridMap.Free) return false;
        }
        return true;
    }

    private MapNode? Nearest(GridMap room, MapNode place)
    {
        var near = new CollisionManager.Diamond(place.x, place.z);
        while (near.MoveNext(s_gridLenX + s_gridLenZ))
        {
            if (Get(near.X, near.Z) is { } node && room.getMap(near.X, near.Z) == GridMap.Free) return node;
        }
        return null;
    }
}
