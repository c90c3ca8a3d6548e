using System.Collections.Generic;

namespace Game;

/// <summary>
/// The squares on which the largest roles can walk, and the ways between them. Nothing asks for one in most battles, so
/// the grid is made when it is first needed.
/// </summary>
public sealed class PathManager
{
    /// <summary>Where the largest roles can stand.</summary>
    private const int RadiusLevel = 6;

    private MapNode[]? map;

    public static int s_gridLenX { get; private set; }
    public static int s_gridLenZ { get; private set; }

    /// <summary>Squares to a unit.</summary>
    public Fix scaleX { get; private set; }
    public Fix scaleZ { get; private set; }

    /// <summary>Takes over the map of a new battle, after the collision manager.</summary>
    public void Init()
    {
        map = null;
        s_gridLenX = TerrainParam.getGridMapNumX();
        s_gridLenZ = TerrainParam.getGridMapNumZ();
        scaleX = s_gridLenX / TerrainParam.s_gridLenXFix;
        scaleZ = s_gridLenZ / TerrainParam.s_gridLenZFix;
    }

    public void Destroy()
    {
        map = null;
        s_gridLenX = 0;
        s_gridLenZ = 0;
    }

    /// <summary>The square, or nothing outside the grid.</summary>
    public MapNode? Get(int x, int z) =>
        (uint)x < (uint)s_gridLenX && (uint)z < (uint)s_gridLenZ ? (map ??= Build())[z + x * s_gridLenZ] : null;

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

    /// <summary>The lower corner of the square, not its centre.</summary>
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

    /// <summary>Blocks a square of which the map says nothing; others stay as they are.</summary>
    public void setBlock(int x, int z)
    {
        if (Get(x, z) is { type: MapNodeType.Default } node) node.type = MapNodeType.Block;
    }

    /// <summary>The squares from one place to another, both included; none when there is no way.</summary>
    public List<MapNode> PF(FixVec3 fixStart, FixVec3 fixTarget) =>
        Coord2Node(fixStart) is { } start && Coord2Node(fixTarget) is { } target ? new Pathfinder(this).FindPath(start, target) : [];
}
