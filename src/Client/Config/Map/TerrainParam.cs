namespace Game;

/// <summary>
/// The plane of the map and the four grids of squares that lie on it. Plain sizes are hundredths of a unit; the same in
/// units is a float for views and a <see cref="Fix"/> for the simulation. What a map lays down belongs to its battle.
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

    // Where things appear, and where roles look for them.
    public static ref int s_gridDynamic => ref Grids.dynamic.side;
    public static ref float s_gridFloatDynamic => ref Grids.dynamic.floatSide;
    public static ref int s_gridDynamicNumX => ref Grids.dynamic.numX;
    public static ref int s_gridDynamicNumZ => ref Grids.dynamic.numZ;
    public static ref Fix s_gridDynamicFix => ref Grids.dynamic.fix;
    public static ref Fix s_gridDynamicFixHalf => ref Grids.dynamic.fixHalf;

    // Where a circle can stand.
    public static ref int s_gridMap => ref Grids.map.side;
    public static ref float s_gridFloatMap => ref Grids.map.floatSide;
    public static ref int s_gridMapNumX => ref Grids.map.numX;
    public static ref int s_gridMapNumZ => ref Grids.map.numZ;
    public static ref Fix s_gridMapFix => ref Grids.map.fix;
    public static ref Fix s_gridMapFixHalf => ref Grids.map.fixHalf;

    // What the ground is.
    public static int s_terrainGrid = 100;
    public static float s_gridFloatTerrain = 1;
    public static ref int s_terrainGridNumX => ref Grids.terrainNumX;
    public static ref int s_terrainGridNumZ => ref Grids.terrainNumZ;
    public static Fix s_terrainGridFix = 1;
    public static Fix s_terrainGridFixHalf = Fix.Ratio(1, 2);

    /// <summary>How high maps paint the water. Only pictures ask.</summary>
    public const float WaterLevel = -0.3f;

    // What stands near.
    public static ref int s_gridCell => ref Grids.cell.side;
    public static ref float s_gridFloatCell => ref Grids.cell.floatSide;
    public static ref int s_gridCellNumX => ref Grids.cell.numX;
    public static ref int s_gridCellNumZ => ref Grids.cell.numZ;
    public static ref Fix s_gridCellFix => ref Grids.cell.fix;

    /// <summary>How far inside the edges the usable plane ends; its bounds are known once there is a map.</summary>
    public static int s_borderError = 3;
    public static ref Fix s_borderMin_X => ref Grids.borderMinX;
    public static ref Fix s_borderMin_Z => ref Grids.borderMinZ;
    public static ref Fix s_borderMax_X => ref Grids.borderMaxX;
    public static ref Fix s_borderMax_Z => ref Grids.borderMaxZ;

    /// <summary>The square of the terrain grid that whoever leaves the water passes over: water.</summary>
    public static byte s_terrainGridTypeNum = 7;

    /// <summary>Lays the grids over a new map.</summary>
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

    /// <summary>The cell of the collision grid; what lies beyond an edge belongs to the cell at that edge.</summary>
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

    /// <summary>The centre of a square of the dynamic grid.</summary>
    public static FixVec3 dynamicGridToFixPosition(int x, int z) =>
        new(Units(x * s_gridDynamic) + s_gridDynamicFixHalf, 0, Units(z * s_gridDynamic) + s_gridDynamicFixHalf);

    /// <summary>Hundredths, rounded by adding a half and cutting: -1 gives -99.</summary>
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
