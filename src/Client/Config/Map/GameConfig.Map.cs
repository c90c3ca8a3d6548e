using System.Collections.Generic;

namespace Game;

// The map of the battle.
public sealed partial class GameConfig
{
    /// <summary>Where a circle can stand, one map for each radius level.</summary>
    public readonly List<GridMap> listGridMap = [];

    /// <summary>The cells of the collision grid, column by column along z.</summary>
    public readonly List<GridCellConfig> listGridCell = [];

    public TerrainGrid? terrainGrid;

    /// <param name="lv">Counts from 1.</param>
    public GridMap? GetGridMapByLv(int lv) => lv > 0 && lv <= listGridMap.Count ? listGridMap[lv - 1] : null;

    public GridCellConfig? GetGridCellByIndex(int index) => (uint)index < (uint)listGridCell.Count ? listGridCell[index] : null;

    /// <summary>What lies beyond an edge belongs to the cell at that edge.</summary>
    public GridCellConfig? GetGridCellByIndexXZ(int xIndex, int zIndex) =>
        GetGridCellByIndex(Inside(zIndex, TerrainParam.s_gridCellNumZ) + Inside(xIndex, TerrainParam.s_gridCellNumX) * TerrainParam.s_gridCellNumZ);

    private static int Inside(int index, int count) => index < 0 ? 0 : index < count ? index : count - 1;

    /// <summary>The kind of ground of a square of the terrain grid, 0 outside of it.</summary>
    public byte GetTerrainGrid(int x, int y) => terrainGrid?.Get(x, y) ?? 0;

    public TerrainGridInfo? GetTerrainGridInfo(byte type)
    {
        if (terrainGrid == null)
        {
            GameUtil.LogWarning("Warning: terrainGrid is null", GameUtil.CHANNEL_COMMON, true);
            return null;
        }
        return type < terrainGrid.listTerrainGridInfo.Count ? terrainGrid.listTerrainGridInfo[type] : null;
    }
}
