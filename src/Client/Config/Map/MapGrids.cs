namespace Game;

/// <summary>The size and grids of a map. Use <see cref="TerrainParam"/> to get the values for the current battle's map.</summary>
public sealed class MapGrids
{
    public int startX, startZ;
    public int lenX, lenZ;
    public float floatStartX, floatStartZ;
    public float floatLenX, floatLenZ;
    public Fix lenXFix, lenZFix;

    public SquareGrid dynamic, map, cell;
    public int terrainNumX, terrainNumZ;

    // Bounds of the area that roles can't leave. Set when a map is loaded.
    public Fix borderMinX, borderMinZ, borderMaxX, borderMaxZ;

    public MapGrids(int gridStartX, int gridStartZ, int gridLenX, int gridLenZ, int gridDynamic, int gridMap, int gridCell)
    {
        startX = gridStartX;
        startZ = gridStartZ;
        lenX = gridLenX;
        lenZ = gridLenZ;
        floatStartX = TerrainParam.ToFloat(gridStartX);
        floatStartZ = TerrainParam.ToFloat(gridStartZ);
        floatLenX = TerrainParam.ToFloat(gridLenX);
        floatLenZ = TerrainParam.ToFloat(gridLenZ);
        lenXFix = TerrainParam.Units(gridLenX);
        lenZFix = TerrainParam.Units(gridLenZ);

        dynamic = new(gridDynamic, lenX, lenZ);
        map = new(gridMap, lenX, lenZ);
        cell = new(gridCell, lenX, lenZ);
        terrainNumX = lenX / TerrainParam.s_terrainGrid;
        terrainNumZ = lenZ / TerrainParam.s_terrainGrid;
    }
}

/// <summary>A grid of square cells: the side length of a cell, and the number of cells along each axis.</summary>
public struct SquareGrid(int side, int lenX, int lenZ)
{
    public int side = side;
    public float floatSide = TerrainParam.ToFloat(side);
    public int numX = lenX / side, numZ = lenZ / side;
    public Fix fix = TerrainParam.Units(side), fixHalf = TerrainParam.Units(side / 2);
}
