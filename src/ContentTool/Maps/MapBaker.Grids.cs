using System;
using System.Collections.Generic;
using System.Linq;
using Game;

namespace Zorva.ContentTool;

// The grids in which the simulation looks things up.
public sealed partial class MapBaker
{
    private const int Levels = 6;

    // The byte of the terrain grid that the game takes for water.
    private const byte WaterByte = 7;

    private IEnumerable<CollideConfig> Solids => Asset.listCollideConfigs.Where(thing => !thing.canClimb);
    private IEnumerable<CollideConfig> Ledges => Asset.listCollideConfigs.Where(thing => thing.canClimb);

    private void FillGrids()
    {
        for (int level = 1; level <= Levels; level++) Asset.listGridMap.Add(new GridMap { map = WhereCirclesStand((level + 4) * 10) });
        FillTerrain();
        FillCells();
    }

    private byte[] WhereCirclesStand(int radius)
    {
        int side = Asset.gridMap, countX = _map.Width / side, countZ = _map.Depth / side;
        byte[] map = new byte[countX * countZ];
        foreach (CollideConfig passable in Grounds(AreaTerrainType.Water).Concat(Asset.listHoleConfigs)) Mark(passable, 0, GridMap.Passable);
        foreach (CollideConfig ledge in Ledges) Mark(ledge, radius, GridMap.Passable);
        foreach (CollideConfig solid in Solids) Mark(solid, radius, GridMap.Blocked);
        for (int x = 0; x < countX; x++)
        {
            for (int z = 0; z < countZ; z++)
            {
                if (!_map.Contains(Area.Around(x * side + side / 2, z * side + side / 2, radius, radius))) map[z + x * countZ] = GridMap.Blocked;
            }
        }
        return map;

        void Mark(CollideConfig thing, int reach, byte value)
        {
            Area room = AreaOf(thing).Grown(reach);
            for (int x = int.Max(0, room.X1 / side); x < int.Min(countX, room.X2 / side + 1); x++)
            {
                for (int z = int.Max(0, room.Z1 / side); z < int.Min(countZ, room.Z2 / side + 1); z++)
                {
                    if (Reaches(thing, x * side + side / 2, z * side + side / 2, reach)) map[z + x * countZ] = value;
                }
            }
        }
    }

    /// <summary>Whether a circle touches a thing, by the rule of the game: around rectangles its corners count.</summary>
    private static bool Reaches(BaseConfig thing, int x, int z, int radius)
    {
        int dx = Math.Abs(x - thing.centerX), dz = Math.Abs(z - thing.centerZ);
        if (thing.gridAreaType == AreaShapeType.Rect) return dx < thing.rect_AngleW + radius && dz < thing.rect_AngleH + radius;
        int reach = thing.sphere_Radius + radius;
        return dx * dx + dz * dz < reach * reach;
    }

    private void FillTerrain()
    {
        int countZ = _map.Depth / Unit;
        byte[] map = new byte[_map.Width / Unit * countZ];
        foreach (Area water in Grounds(AreaTerrainType.Water).Select(AreaOf))
        {
            for (int x = water.X1 / Unit; x < water.X2 / Unit; x++) map.AsSpan(x * countZ + water.Z1 / Unit, water.Depth / Unit).Fill(WaterByte);
        }
        Asset.terrainGrid.map = map;
        for (int i = 0; i < WaterByte; i++) Asset.terrainGrid.listTerrainGridInfo.Add(new() { type = AreaTerrainType.Soil, height = 0 });
        Asset.terrainGrid.listTerrainGridInfo.Add(new() { type = AreaTerrainType.Water, height = 0 });
    }

    private void FillCells()
    {
        int side = Asset.gridCell, countX = _map.Width / side, countZ = _map.Depth / side;
        for (int x = 0; x < countX; x++)
        {
            for (int z = 0; z < countZ; z++) Asset.listGridCell.Add(new GridCell { row = x, col = z });
        }
        foreach (CollideConfig thing in Asset.listCollideConfigs) Enter(thing, cell => cell.listCollideIDs ??= []);
        foreach (CollideConfig thing in Asset.listHoleConfigs) Enter(thing, cell => cell.listHoleIDs ??= []);
        foreach (RoleGeneraterConfig thing in Asset.listRoleGeneraterConfigs) Enter(thing, cell => cell.listRoleGeneraterIDs ??= []);
        foreach (CollideConfig thing in Asset.listTerrainConfigs) Enter(thing, cell => cell.listTerrainIDs ??= []);
        foreach (GrassConfig thing in Asset.listGrassConfigs) Enter(thing, cell => cell.listGrassIDs ??= []);
        foreach (ClimbConfig thing in Asset.listClimbConfigs) Enter(thing, cell => cell.listClimbIDs ??= []);
        foreach (DiveConfig thing in Asset.listDiveConfigs) Enter(thing, cell => cell.listDiveIDs ??= []);
        foreach (VictoryConfig thing in Asset.listVictoryConfigs) Enter(thing, cell => cell.listVictoryIDs ??= []);

        // Its edge belongs to a thing, so a cell that it only touches knows it too.
        void Enter(BaseConfig thing, Func<GridCell, List<int>> ids)
        {
            Area room = AreaOf(thing);
            for (int x = int.Max(0, (room.X1 - 1) / side); x <= int.Min(countX - 1, room.X2 / side); x++)
            {
                for (int z = int.Max(0, (room.Z1 - 1) / side); z <= int.Min(countZ - 1, room.Z2 / side); z++) ids(Asset.listGridCell[x * countZ + z]).Add(thing.id);
            }
        }
    }
}
