/*
 * Computes the grids that the simulation looks things up in: where circles of each size can stand,
 * which terrain lies where, and which objects are in each cell. `LayGrids` must run before
 * `FillGrids`, because the fill methods take their grid dimensions from the static `TerrainParam`.
 * The objects must already be in the asset's lists by then, and the results are added to the same
 * asset. All grids store their squares in the same order, with the squares of one x next to each
 * other.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Game;

namespace Zorva.ContentTool;

// Fills the lookup grids of the simulation. Uses the simulation's own collision checks, so that the results match.
public sealed partial class MapBaker
{
    private readonly CollisionManager _collision = new();
    /// <summary>
    /// Keeps the converted form of each object, because it is tested against many squares and
    /// radii. An object must not change after its first test.
    /// </summary>
    private readonly Dictionary<CollideConfig, CollideConfig_Fix> _twins = [];

    private IEnumerable<CollideConfig> Solids => Asset.listCollideConfigs.Where(thing => !thing.canClimb);
    private IEnumerable<CollideConfig> Ledges => Asset.listCollideConfigs.Where(thing => thing.canClimb);

    private void LayGrids() =>
        TerrainParam.Init(Asset.gridStartX, Asset.gridStartZ, Asset.gridLenX, Asset.gridLenZ, Asset.gridDynamic, Asset.gridMap, Asset.gridCell);

    private void FillGrids()
    {
        // Grids are appended in order of level, so the grid for level 1 comes first.
        for (int level = 1; level <= CollisionManager.Levels; level++) Asset.listGridMap.Add(new GridMap { map = WhereCirclesStand(CollisionManager.RadiusOfLv(level)) });
        FillTerrain();
        FillCells();
    }

    private byte[] WhereCirclesStand(Fix radius)
    {
        int side = Asset.gridMap, countX = TerrainParam.s_gridMapNumX, countZ = TerrainParam.s_gridMapNumZ;
        byte[] map = new byte[countX * countZ];
        // Later marks overwrite earlier ones, so the order matters: a solid object in water or on
        // a ledge still blocks, and the map's border overrides everything. Water and holes use
        // radius 0, so only squares whose centre they reach become passable.
        foreach (CollideConfig passable in Grounds(AreaTerrainType.Water).Concat(Asset.listHoleConfigs)) Mark(passable, 0, GridMap.Passable);
        foreach (CollideConfig ledge in Ledges) Mark(ledge, radius, GridMap.Passable);
        foreach (CollideConfig solid in Solids) Mark(solid, radius, GridMap.Blocked);
        for (int x = 0; x < countX; x++)
        {
            for (int z = 0; z < countZ; z++)
            {
                if (!IsOnMap(CollisionManager.CentreOfMapSquare(x), CollisionManager.CentreOfMapSquare(z), radius)) map[z + x * countZ] = GridMap.Blocked;
            }
        }
        return map;

        void Mark(CollideConfig thing, Fix reach, byte value)
        {
            // This range only limits which squares are tested, and `Reaches` decides. With a side
            // of 50, a range from 120 to 180 gives squares 2 and 3. The clamping skips whatever
            // lies outside the grid.
            Area room = AreaOf(thing).Grown(Hundredths(reach));
            for (int x = int.Max(0, room.X1 / side); x < int.Min(countX, room.X2 / side + 1); x++)
            {
                for (int z = int.Max(0, room.Z1 / side); z < int.Min(countZ, room.Z2 / side + 1); z++)
                {
                    if (Reaches(thing, CollisionManager.CentreOfMapSquare(x), CollisionManager.CentreOfMapSquare(z), reach)) map[z + x * countZ] = value;
                }
            }
        }
    }

    private bool Reaches(CollideConfig thing, Fix x, Fix z, Fix radius)
    {
        if (!_twins.TryGetValue(thing, out CollideConfig_Fix? twin)) _twins.Add(thing, twin = new(thing));
        return _collision.CheckColCfg(new PosInfo(x, z, radius), twin);
    }

    /// <summary>
    /// A circle that exactly touches the border is still on the map.
    /// </summary>
    private static bool IsOnMap(Fix x, Fix z, Fix radius) =>
        radius <= x && x + radius <= TerrainParam.s_gridLenXFix && radius <= z && z + radius <= TerrainParam.s_gridLenZFix;

    private void FillTerrain()
    {
        int countZ = TerrainParam.s_terrainGridNumZ;
        byte[] map = new byte[TerrainParam.s_terrainGridNumX * countZ];
        // The byte of a square is the position of its entry in the list below. If the number of
        // types were 4, entries 0 to 3 would be soil and byte 4 would select the water entry after
        // them. Squares without water keep 0, which is soil.
        byte waterByte = TerrainParam.s_terrainGridTypeNum;
        foreach (Area water in Grounds(AreaTerrainType.Water).Select(AreaOf))
        {
            // Fills one run of z per x. Nothing is clamped here, so water must lie within the
            // grid, with edges at whole units.
            for (int x = water.X1 / Unit; x < water.X2 / Unit; x++) map.AsSpan(x * countZ + water.Z1 / Unit, water.Depth / Unit).Fill(waterByte);
        }
        Asset.terrainGrid.map = map;
        for (int i = 0; i < waterByte; i++) Asset.terrainGrid.listTerrainGridInfo.Add(new() { type = AreaTerrainType.Soil, height = 0 });
        Asset.terrainGrid.listTerrainGridInfo.Add(new() { type = AreaTerrainType.Water, height = 0 });
    }

    private void FillCells()
    {
        int side = Asset.gridCell, countX = TerrainParam.s_gridCellNumX, countZ = TerrainParam.s_gridCellNumZ;
        for (int x = 0; x < countX; x++)
        {
            // `Enter` computes a cell's index as x * countZ + z, so z must be the inner loop.
            for (int z = 0; z < countZ; z++) Asset.listGridCell.Add(new GridCell { row = x, col = z });
        }
        foreach (CollideConfig thing in Asset.listCollideConfigs) Enter(thing, cell => cell.listCollideIDs ??= []);
        foreach (CollideConfig thing in Asset.listHoleConfigs) Enter(thing, cell => cell.listHoleIDs ??= []);
        foreach (RoleGeneraterConfig thing in Asset.listRoleGeneraterConfigs) Enter(thing, cell => cell.listRoleGeneraterIDs ??= []);
        foreach (CollideConfig thing in Asset.listTerrainConfigs) Enter(thing, cell => cell.listTerrainIDs ??= []);
        foreach (GrassConfig thing in Asset.listGrassConfigs) Enter(thing, cell => cell.listGrassIDs ??= []);
        // Only add the areas where climbs start, not those where they end. Otherwise, roles could also climb from where they land.
        foreach (ClimbConfig thing in Asset.listClimbConfigs.Where(climb => climb.climbAreaType == ClimbAreaType.Climb)) Enter(thing, cell => cell.listClimbIDs ??= []);
        foreach (DiveConfig thing in Asset.listDiveConfigs) Enter(thing, cell => cell.listDiveIDs ??= []);
        foreach (VictoryConfig thing in Asset.listVictoryConfigs) Enter(thing, cell => cell.listVictoryIDs ??= []);

        // Adds an object to all cells that it overlaps or touches, because the simulation's collision checks include an object's edges.
        void Enter(BaseConfig thing, Func<GridCell, List<int>> ids)
        {
            Area room = AreaOf(thing);
            // Subtracting 1 includes the cell that ends exactly where the object begins. With a
            // side of 100, an object from 200 to 300 enters cells 1, 2 and 3.
            for (int x = int.Max(0, (room.X1 - 1) / side); x <= int.Min(countX - 1, room.X2 / side); x++)
            {
                for (int z = int.Max(0, (room.Z1 - 1) / side); z <= int.Min(countZ - 1, room.Z2 / side); z++) ids(Asset.listGridCell[x * countZ + z]).Add(thing.id);
            }
        }
    }
}
