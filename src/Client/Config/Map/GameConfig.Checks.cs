/*
 * Checks a loaded map file for sizes, array lengths and indices that would make the build or later
 * grid lookups fail. Build calls FindMistake before it changes anything. The checks stop at the
 * first mistake, and their order matters, since later ones divide by sizes that earlier ones have
 * verified.
 */
namespace Game;

// Validates a map file, so that a corrupted map is rejected before the battle starts.
public sealed partial class GameConfig
{
    /// <summary>
    /// Returns a description of the first inconsistency, or null if there is none. <see cref="Build"/> can still find other errors.
    /// </summary>
    private static string? FindMistake(CollideConfigAsset asset)
    {
        if (asset.gridLenX <= 0 || asset.gridLenZ <= 0) return $"The map has an invalid size: {asset.gridLenX} x {asset.gridLenZ}";
        // Must come before the calls of Squares, which divide by these sizes.
        if (asset.gridMap <= 0 || asset.gridCell <= 0 || asset.gridDynamic <= 0) return $"The cell sizes of all grids must be above 0: {asset.gridMap}, {asset.gridCell}, {asset.gridDynamic}";

        long squares = Squares(asset, asset.gridMap), ground = Squares(asset, TerrainParam.s_terrainGrid);
        if (asset.listGridMap.Count < CollisionManager.Levels) return $"The map has grids for only {asset.listGridMap.Count} radius levels";
        foreach (GridMap map in asset.listGridMap)
        {
            if (map.map.Length < squares) return $"A grid map has {map.map.Length} cells instead of {squares}";
        }
        // An empty array passes, because TerrainGrid.Get then returns 0 without indexing it.
        if (asset.terrainGrid.map.Length < ground && asset.terrainGrid.map.Length > 0) return $"The terrain grid has {asset.terrainGrid.map.Length} cells instead of {ground}";
        return FindUnknownGround(asset) ?? FindCellOutside(asset);
    }

    /// <summary>
    /// Partial cells at the edge don't count: 1000 x 500 with a side of 30 gives 33 * 16 = 528. The
    /// cast to long keeps the product from overflowing.
    /// </summary>
    private static long Squares(CollideConfigAsset asset, int side) => (long)(asset.gridLenX / side) * (asset.gridLenZ / side);

    /// <summary>
    /// BuildTerrains and GridCellConfig.SortTerrains use the types of the areas as array indices.
    /// </summary>
    private static string? FindUnknownGround(CollideConfigAsset asset)
    {
        foreach (CollideConfig area in asset.listTerrainConfigs)
        {
            if (!IsKnown(area.terrainAreaType)) return $"Terrain {area.id} has the unknown type {(int)area.terrainAreaType}";
        }
        foreach (TerrainGridInfo info in asset.terrainGrid.listTerrainGridInfo)
        {
            if (!IsKnown(info.type)) return $"The terrain grid contains the unknown terrain type {(int)info.type}";
        }
        return null;

        static bool IsKnown(AreaTerrainType type) => type is >= 0 and < AreaTerrainType.Count;
    }

    private static string? FindCellOutside(CollideConfigAsset asset)
    {
        int numX = asset.gridLenX / asset.gridCell, numZ = asset.gridLenZ / asset.gridCell;
        foreach (GridCell cell in asset.listGridCell)
        {
            // The casts turn negative indices into huge values, so one comparison covers both
            // ends: -1 becomes 4294967295.
            if ((uint)cell.row >= (uint)numX || (uint)cell.col >= (uint)numZ) return $"Grid cell {cell.row},{cell.col} is outside the grid of {numX} x {numZ} cells";
        }
        return null;
    }
}
