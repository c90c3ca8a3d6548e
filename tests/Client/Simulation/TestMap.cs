/*
 * Builds the smallest game configuration that movement and collision need, without loading a map.
 * The constructor sets the global terrain sizes, fills the grid and then installs the
 * configuration and the collision manager, so creating a second map replaces the first for the
 * whole process. Add registers solid obstacles and AddGround registers areas such as water or
 * bridges; both use CellsNear to enter the shape in the grid cells that collision queries read.
 * Box and Round create the shapes.
 */
using System.Collections.Generic;
using Game;

namespace Zorva.Tests;

/// <summary>A map built in code. <see cref="GameLogic.s_collision"/> uses the newest map. Lengths are in hundredths of a unit.</summary>
internal sealed class TestMap
{
    public TestMap(int length = 2000)
    {
        // This has to come first, because the loops and array sizes below read the counts it sets.
        TerrainParam.Init(0, 0, length, length, 50, 20, 200);
        for (int x = 0; x < TerrainParam.s_gridCellNumX; x++)
        {
            for (int z = 0; z < TerrainParam.s_gridCellNumZ; z++) Config.listGridCell.Add(new GridCellConfig(x, z));
        }
        for (int lv = 0; lv < 6; lv++)
        {
            var walk = new GridMap();
            walk.Init();
            Config.listGridMap.Add(walk);
        }
        Ground = new TerrainGrid
        {
            map = new byte[TerrainParam.s_terrainGridNumX * TerrainParam.s_terrainGridNumZ],
            listTerrainGridInfo = [new() { type = AreaTerrainType.Brick, height = 0 }, new() { type = AreaTerrainType.Soil, height = 10 }],
        };
        Config.terrainGrid = Ground;
        // The configuration must be in place before the collision manager is initialised.
        GameMain.s_gameConfig = Config;
        Collision.Init();
    }

    public GameConfig Config { get; } = new();

    public CollisionManager Collision => GameLogic.s_collision;

    public TerrainGrid Ground { get; }

    public CollideConfig_Fix Add(CollideConfig obstacle)
    {
        var added = new CollideConfig_Fix(obstacle);
        // Once one obstacle can be climbed, the flag stays on for the map.
        Config.hasHighLand |= obstacle.canClimb;
        foreach (GridCellConfig cell in CellsNear(obstacle)) (cell.listCollideConfigs ??= []).Add(added);
        return added;
    }

    public CollideConfig_Fix AddGround(AreaTerrainType type, CollideConfig area)
    {
        area.terrainAreaType = type;
        // Ids start at 1 and overwrite the one in the given area, so pass a new object for each
        // call. Type and id are set before the CollideConfig_Fix is built from them.
        area.id = Config.listTerrains.Count + 1;
        var added = new CollideConfig_Fix(area);
        Config.listTerrains.Add(added);
        (Config.aMapTerrains[(int)type] ??= []).Add(area.id, added);
        foreach (GridCellConfig cell in CellsNear(area))
        {
            (cell.listTerrainConfigs ??= []).Add(added);
            cell.mapTerrainConfigs ??= new List<CollideConfig_Fix>?[(int)AreaTerrainType.Count];
            (cell.mapTerrainConfigs[(int)type] ??= []).Add(added);
        }
        return added;
    }

    /// <summary>Makes items of a kind spawn in one or more squares of 0.5 units.</summary>
    public TestMap AddItems(int kind, int x, int z, int from = 0, int every = 0, int times = 1, int numX = 1, int numZ = 1, DynamicAreaType type = DynamicAreaType.Original)
    {
        DynamicConfig items = new()
        {
            id = Config.listDynamics.Count + 1,
            genID = kind,
            genType = type,
            genFrame = from,
            genInterval = every,
            genTimes = times,
            gridStartX = x,
            gridStartZ = z,
            gridNumX = numX,
            gridNumZ = numZ,
            genHeight = 100,
        };
        DynamicConfig_Fix added = new(items);
        Config.listDynamics.Add(added);
        Config.mapDynamics.Add(items.id, added);
        return this;
    }

    /// <summary>Sets a rectangle of squares on all walkability maps, including both corners. A square is 0.2 units wide.</summary>
    public void SetSquares(int x1, int z1, int x2, int z2, byte value)
    {
        foreach (GridMap walk in Config.listGridMap)
        {
            for (int x = x1; x <= x2; x++)
            {
                // Squares are stored column by column: z runs fastest, and a step in x skips
                // s_gridMapNumZ entries.
                for (int z = z1; z <= z2; z++) walk.map[z + x * TerrainParam.s_gridMapNumZ] = value;
            }
        }
    }

    /// <summary>
    /// w and h are half extents: Box(800, 500, 100, 100) covers x 700 to 900 and z 400 to 600.
    /// </summary>
    public static CollideConfig Box(int x, int z, int w, int h) =>
        new() { gridAreaType = AreaShapeType.Rect, centerX = x, centerZ = z, rect_AngleW = w, rect_AngleH = h };

    public static CollideConfig Round(int x, int z, int r) => new() { centerX = x, centerZ = z, sphere_Radius = r };

    // Every cell also lists the contents of the next cells along +x and +z.
    private IEnumerable<GridCellConfig> CellsNear(CollideConfig c)
    {
        (int w, int h) = c.gridAreaType == AreaShapeType.Rect ? (c.rect_AngleW, c.rect_AngleH) : (c.sphere_Radius, c.sphere_Radius);
        // A circle is treated as its bounding square, so it may be listed in a cell that it
        // doesn't touch.
        foreach (GridCellConfig cell in Config.listGridCell)
        {
            // Cells start every 200 but cover 400. A box from x 700 to 900 is therefore listed in
            // rows 2, 3 and 4, which start at 400, 600 and 800.
            int x = cell.row * 200, z = cell.col * 200;
            if (c.centerX + w >= x && c.centerX - w < x + 400 && c.centerZ + h >= z && c.centerZ - h < z + 400) yield return cell;
        }
    }
}
