namespace Game;

/// <summary>
/// Size and grids of the current battle's map. Lengths of type int are in hundredths of a unit. The same lengths are available in units, as
/// float for rendering and as <see cref="Fix"/> for the simulation.
/// </summary>
public static class TerrainParam
{
    public static int s_gridPrecision = 100;
    public static Fix s_gridPrecisionFix = 100;
    public static float s_gridPrecision_Inv = 1f / 100;

    private static MapGrids Grids => Battle.Current.grids;

    public static ref int s_gridStartX => ref Grids.startX;
    public static ref int s_gridStartZ => ref Grids.startZ;
    public static ref int s_gridLenX => ref Grids.lenX;
    public static ref int s_gridLenZ => ref Grids.lenZ;
    public static ref float s_gridFloatStartX => ref Grids.floatStartX;
    public static ref float s_gridFloatStartZ => ref Grids.floatStartZ;
    public static ref float s_gridFloatLenX => ref Grids.floatLenX;
    public static ref float s_gridFloatLenZ => ref Grids.floatLenZ;
    public static ref Fix s_gridLenXFix => ref Grids.lenXFix;
    public static ref Fix s_gridLenZFix => ref Grids.lenZFix;

    // Cell size and number of cells of the spawn grid. Food, stars and neutral creatures spawn in its cells.
    public static ref int s_gridDynamic => ref Grids.dynamic.side;
    public static ref float s_gridFloatDynamic => ref Grids.dynamic.floatSide;
    public static ref int s_gridDynamicNumX => ref Grids.dynamic.numX;
    public static ref int s_gridDynamicNumZ => ref Grids.dynamic.numZ;
    public static ref Fix s_gridDynamicFix => ref Grids.dynamic.fix;
    public static ref Fix s_gridDynamicFixHalf => ref Grids.dynamic.fixHalf;

    // Cell size and number of cells of the walkability grid, which stores where roles can move.
    public static ref int s_gridMap => ref Grids.map.side;
    public static ref float s_gridFloatMap => ref Grids.map.floatSide;
    public static ref int s_gridMapNumX => ref Grids.map.numX;
    public static ref int s_gridMapNumZ => ref Grids.map.numZ;
    public static ref Fix s_gridMapFix => ref Grids.map.fix;
    public static ref Fix s_gridMapFixHalf => ref Grids.map.fixHalf;

    // Cell size and number of cells of the terrain grid, which stores the terrain type of each cell.
    public static int s_terrainGrid = 100;
    public static float s_gridFloatTerrain = 1;
    public static ref int s_terrainGridNumX => ref Grids.terrainNumX;
    public static ref int s_terrainGridNumZ => ref Grids.terrainNumZ;
    public static Fix s_terrainGridFix = 1;
    public static Fix s_terrainGridFixHalf = Fix.Ratio(1, 2);

    /// <summary>Height of the water surface on all maps. For rendering only.</summary>
    public const float WaterLevel = -0.3f;

    // Cell size and number of cells of the collision grid, which is used to find the obstacles and areas near a point.
    public static ref int s_gridCell => ref Grids.cell.side;
    public static ref float s_gridFloatCell => ref Grids.cell.floatSide;
    public static ref int s_gridCellNumX => ref Grids.cell.numX;
    public static ref int s_gridCellNumZ => ref Grids.cell.numZ;
    public static ref Fix s_gridCellFix => ref Grids.cell.fix;

    /// <summary>Minimum distance of roles from the edges of the map, in hundredths of a unit.</summary>
    public static int s_borderError = 3;
    public static ref Fix s_borderMin_X => ref Grids.borderMinX;
    public static ref Fix s_borderMin_Z => ref Grids.borderMinZ;
    public static ref Fix s_borderMax_X => ref Grids.borderMaxX;
    public static ref Fix s_borderMax_Z => ref Grids.borderMaxZ;

    /// <summary>Despite its name, this is the value that marks water cells in the terrain grid.</summary>
    public static byte s_terrainGridTypeNum = 7;

    /// <summary>Initializes the grids for a newly loaded map.</summary>
    public static void Init(int gridStartX, int gridStartZ, int gridLenX, int gridLenZ, int gridDynamic, int gridMap, int gridCell)
    {
        Battle.Current.grids = new(gridStartX, gridStartZ, gridLenX, gridLenZ, gridDynamic, gridMap, gridCell)
        {
            borderMinX = Units(s_borderError),
            borderMinZ = Units(s_borderError),
            borderMaxX = Units(gridLenX - s_borderError),
            borderMaxZ = Units(gridLenZ - s_borderError),
        };
    }

    internal static Fix Units(int hundredths) => hundredths / s_gridPrecisionFix;

    public static int getIntGridStartX() => s_gridStartX;
    public static int getIntGridStartZ() => s_gridStartZ;
    public static float getFloatGridStartX() => s_gridFloatStartX;
    public static float getFloatGridStartZ() => s_gridFloatStartZ;
    public static int getIntGridLenX() => s_gridLenX;
    public static int getIntGridLenZ() => s_gridLenZ;
    public static float getFloatGridLenX() => s_gridFloatLenX;
    public static float getFloatGridLenZ() => s_gridFloatLenZ;
    public static int getIntGridDynamic() => s_gridDynamic;
    public static float getFloatGridDynamic() => s_gridFloatDynamic;
    public static int getGridDynamicNumX() => s_gridDynamicNumX;
    public static int getGridDynamicNumZ() => s_gridDynamicNumZ;
    public static int getIntGridMap() => s_gridMap;
    public static float getFloatGridMap() => s_gridFloatMap;
    public static int getGridMapNumX() => s_gridMapNumX;
    public static int getGridMapNumZ() => s_gridMapNumZ;
    public static int getIntTerrainGrid() => s_terrainGrid;
    public static float getFloatTerrainGrid() => s_gridFloatTerrain;
    public static int getTerrainGridNumX() => s_terrainGridNumX;
    public static int getTerrainGridNumZ() => s_terrainGridNumZ;
    public static int getIntGridCell() => s_gridCell;
    public static float getFloatGridCell() => s_gridFloatCell;
    public static int getGridCellNumX() => s_gridCellNumX;
    public static int getGridCellNumZ() => s_gridCellNumZ;

    /// <summary>Returns the indices of the collision grid cell at a point. Points outside the map are clamped to the nearest cell.</summary>
    public static void getGridCellIndex(int x, int z, out int _indexX, out int _indexZ)
    {
        _indexX = getGridCellIndexX(x);
        _indexZ = getGridCellIndexZ(z);
    }

    public static int getGridCellIndexX(int x) => CellIndex(x, s_gridCellNumX);
    public static int getGridCellIndexZ(int z) => CellIndex(z, s_gridCellNumZ);

    private static int CellIndex(int coordinate, int count)
    {
        if (coordinate < 0) return 0;
        int index = coordinate / s_gridCell;
        return index < count ? index : count - 1;
    }

    public static void fixPositionToDynamicGrid(FixVec3 pos, out int x, out int z)
    {
        x = (pos.x / s_gridDynamicFix).toInt();
        z = (pos.z / s_gridDynamicFix).toInt();
    }

    /// <summary>Returns the centre of a spawn grid cell.</summary>
    public static FixVec3 dynamicGridToFixPosition(int x, int z) =>
        new(Units(x * s_gridDynamic) + s_gridDynamicFixHalf, 0, Units(z * s_gridDynamic) + s_gridDynamicFixHalf);

    /// <summary>
    /// Converts units to hundredths of a unit. Only correct for positive numbers: -1 becomes -99 instead of -100.
    /// </summary>
    public static int ToInt(float x) => (int)(s_gridPrecision * x + 0.5f);

    public static void ToIntXZ(float x, float z, out int i_x, out int i_z)
    {
        i_x = ToInt(x);
        i_z = ToInt(z);
    }

    public static float ToFloat(int x) => (float)x / s_gridPrecision;

    public static void ToFloatXZ(int x, int z, out float f_x, out float f_z)
    {
        f_x = ToFloat(x);
        f_z = ToFloat(z);
    }

    public static TerrainGridInfo? GetTerrainGridInfo(byte index) => GameMain.s_gameConfig.GetTerrainGridInfo(index);
}
