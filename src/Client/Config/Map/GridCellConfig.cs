using System.Collections.Generic;

namespace Game;

/// <summary>
/// The map objects in a block of 2 x 2 cells of the collision grid, starting at (row, col). Every cell has its own block, so the blocks
/// overlap. Roles are smaller than a cell, so each role fits completely into one block. Empty lists are null.
/// </summary>
public sealed class GridCellConfig(int row, int col)
{
    /// <summary>Index along x.</summary>
    public readonly int row = row;

    /// <summary>Index along z.</summary>
    public readonly int col = col;

    public List<CollideConfig_Fix>? listCollideConfigs;
    public List<CollideConfig_Fix>? listHoleConfigs;
    public List<RoleGeneraterConfig_Fix>? listRoleGeneraterConfigs;
    public List<CollideConfig_Fix>? listTerrainConfigs;

    /// <summary>The terrain areas, indexed by <see cref="AreaTerrainType"/>.</summary>
    public List<CollideConfig_Fix>?[]? mapTerrainConfigs;

    public List<GrassConfig_Fix>? listGrassConfigs;
    public List<ClimbConfig_Fix>? listClimbConfigs;
    public List<DiveConfig_Fix>? listDiveConfigs;
    public List<VictoryConfig_Fix>? listVictoryConfigs;

    /// <summary>Groups the terrain areas by type in <see cref="mapTerrainConfigs"/>.</summary>
    public void SortTerrains()
    {
        if (listTerrainConfigs == null) return;
        mapTerrainConfigs = new List<CollideConfig_Fix>?[(int)AreaTerrainType.Count];
        foreach (CollideConfig_Fix area in listTerrainConfigs) (mapTerrainConfigs[(int)area.cc.terrainAreaType] ??= []).Add(area);
    }

    public List<CollideConfig_Fix>? GetTerrains(AreaTerrainType type) => mapTerrainConfigs?[(int)type];

    public int GetCollideConfigCount() => listCollideConfigs?.Count ?? 0;
    public int GetHoleConfigCount() => listHoleConfigs?.Count ?? 0;
    public int GetRoleGeneraterConfigCount() => listRoleGeneraterConfigs?.Count ?? 0;
    public int GetTerrainConfigCount() => listTerrainConfigs?.Count ?? 0;
    public int GetGrassConfigCount() => listGrassConfigs?.Count ?? 0;
    public int GetClimbConfigCount() => listClimbConfigs?.Count ?? 0;
    public int GetDiveConfigCount() => listDiveConfigs?.Count ?? 0;
    public int GetVictoryConfigCount() => listVictoryConfigs?.Count ?? 0;

    public CollideConfig_Fix GetCollideConfigByIndex(int index) => listCollideConfigs![index];
    public CollideConfig_Fix GetHoleConfigByIndex(int index) => listHoleConfigs![index];
    public RoleGeneraterConfig_Fix GetRoleGeneraterConfigByIndex(int index) => listRoleGeneraterConfigs![index];
    public CollideConfig_Fix GetTerrainConfigByIndex(int index) => listTerrainConfigs![index];
    public GrassConfig_Fix GetGrassConfigByIndex(int index) => listGrassConfigs![index];
    public ClimbConfig_Fix GetClimbConfigByIndex(int index) => listClimbConfigs![index];
    public DiveConfig_Fix GetDiveConfigByIndex(int index) => listDiveConfigs![index];
    public VictoryConfig_Fix GetVictoryConfigByIndex(int index) => listVictoryConfigs![index];
}
