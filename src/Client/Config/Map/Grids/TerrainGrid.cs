using System.Collections.Generic;

namespace Game;

/// <summary>The terrain of a map. The value of each cell is an index into <see cref="listTerrainGridInfo"/>.</summary>
public sealed class TerrainGrid
{
    /// <summary>The values of the cells, ordered by x, then z. If the array is empty, all cells have the value 0.</summary>
    public byte[] map = [];

    public List<TerrainGridInfo> listTerrainGridInfo = [];

    /// <summary>Converts the heights to fixed-point numbers.</summary>
    public void Init()
    {
        foreach (TerrainGridInfo info in listTerrainGridInfo) info.height_fix = Fix.Ratio(info.height, Fix.IR);
    }

    public byte Get(int x, int y) => map.Length > 0 && IsInside(x, y) ? map[Index(x, y)] : (byte)0;

    public byte this[int x, int y]
    {
        get => Get(x, y);
        set => map[Index(x, y)] = value;
    }

    public static bool IsInside(int x, int y) =>
        (uint)x < (uint)TerrainParam.s_terrainGridNumX && (uint)y < (uint)TerrainParam.s_terrainGridNumZ;

    private static int Index(int x, int y) => y + x * TerrainParam.s_terrainGridNumZ;
}

public sealed class TerrainGridInfo
{
    public AreaTerrainType type;

    /// <summary>Height of the ground in hundredths of a unit, or -1 if it isn't set.</summary>
    public int height = -1;

    public Fix height_fix;
}
