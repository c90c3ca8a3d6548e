namespace Game;

/// <summary>
/// The plane of the map and the four grids of squares that lie on it. Plain sizes are hundredths of a unit; the same in
/// units is a float for views and a <see cref="Fix"/> for the simulation.
/// </summary>
public static class TerrainParam
{
    public static int s_gridPrecision = 100;
    public static Fix s_gridPrecisionFix = 100;
    public static float s_gridPrecision_Inv = 1f / 100;

    public static int s_gridStartX, s_gridStartZ;
    public static int s_gridLenX, s_gridLenZ;
    public static float s_gridFloatStartX, s_gridFloatStartZ;
    public static float s_gridFloatLenX, s_gridFloatLenZ;
    public static Fix s_gridLenXFix, s_gridLenZFix;

    // Where things appear, and where roles look for them.
    public static int s_gridDynamic;
    public static float s_gridFloatDynamic;
    public static int s_gridDynamicNumX, s_gridDynamicNumZ;
    public static Fix s_gridDynamicFix, s_gridDynamicFixHalf;

    // Where a circle can stand.
    public static int s_gridMap;
    public static float s_gridFloatMap;
    public static int s_gridMapNumX, s_gridMapNumZ;
    public static Fix s_gridMapFix, s_gridMapFixHalf;

    // What the ground is.
    public static int s_terrainGrid = 100;
    public static float s_gridFloatTerrain = 1;
    public static int s_terrainGridNumX, s_terrainGridNumZ;
    public static Fix s_terrainGridFix = 1;
    public static Fix s_terrainGridFixHalf = Fix.Ratio(1, 2);

    // What stands near.
    public static int s_gridCell;
    public static float s_gridFloatCell;
    public static int s_gridCellNumX, s_gridCellNumZ;
    public static Fix s_gridCellFix;

    /// <summary>How far inside the edges the usable plane ends; its bounds are known once there is a map.</summary>
    public static int s_borderError = 3;
    public static Fix s_borderMin_X, s_borderMin_Z;
    public static Fix s_borderMax_X, s_borderMax_Z;

    /// <summary>The square of the terrain grid that whoever leaves the water passes over: water.</summary>
    public static byte s_terrainGridTypeNum = 7;

    static TerrainParam() => Lay(0, 0, 10000, 10000, 10, 20, 200);

    /// <summary>Lays the grids over a new map.</summary>
    public static void Init(int gridStartX, int gridStartZ, int gridLenX, int gridLenZ, int gridDynamic, int gridMap, int gridCell)
    {
        Lay(gridStartX, gridStartZ, gridLenX, gridLenZ, gridDynamic, gridMap, gridCell);
        s_borderMin_X = s_borderMin_Z = Units(s_borderError);
        s_borderMax_X = Units(s_gridLenX - s_borderError);
        s_borderMax_Z = Units(s_gridLenZ - s_borderError);
    }

    /// <summary>What the grids were laid with.</summary>
    internal readonly record struct Sizes(int StartX, int StartZ, int LenX, int LenZ, int Dynamic, int Map, int Cell);

    internal static Sizes s_sizes
    {
        get => new(s_gridStartX, s_gridStartZ, s_gridLenX, s_gridLenZ, s_gridDynamic, s_gridMap, s_gridCell);
        set => Init(value.StartX, value.StartZ, value.LenX, value.LenZ, value.Dynamic, value.Map, value.Cell);
    }

    private static void Lay(int gridStartX, int gridStartZ, int gridLenX, int gridLenZ, int gridDynamic, int gridMap, int gridCell)
    {
        s_gridStartX = gridStartX;
        s_gridStartZ = gridStartZ;
        s_gridLenX = gridLenX;
        s_gridLenZ = gridLenZ;
        s_gridFloatStartX = ToFloat(gridStartX);
        s_gridFloatStartZ = ToFloat(gridStartZ);
        s_gridFloatLenX = ToFloat(gridLenX);
        s_gridFloatLenZ = ToFloat(gridLenZ);
        s_gridLenXFix = Units(gridLenX);
        s_gridLenZFix = Units(gridLenZ);

        s_gridDynamic = gridDynamic;
        s_gridFloatDynamic = ToFloat(gridDynamic);
        s_gridDynamicNumX = gridLenX / gridDynamic;
        s_gridDynamicNumZ = gridLenZ / gridDynamic;
        s_gridDynamicFix = Units(gridDynamic);
        s_gridDynamicFixHalf = Units(gridDynamic / 2);

        s_gridMap = gridMap;
        s_gridFloatMap = ToFloat(gridMap);
        s_gridMapNumX = gridLenX / gridMap;
        s_gridMapNumZ = gridLenZ / gridMap;
        s_gridMapFix = Units(gridMap);
        s_gridMapFixHalf = Units(gridMap / 2);

        s_terrainGridNumX = gridLenX / s_terrainGrid;
        s_terrainGridNumZ = gridLenZ / s_terrainGrid;

        s_gridCell = gridCell;
        s_gridFloatCell = ToFloat(gridCell);
        s_gridCellNumX = gridLenX / gridCell;
        s_gridCellNumZ = gridLenZ / gridCell;
        s_gridCellFix = Units(gridCell);
    }

    private static Fix Units(int hundredths) => hundredths / s_gridPrecisionFix;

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
