using System.Collections.Generic;

namespace Game;

/// <summary>What the ground is: for each square of the terrain grid a row of the table of grounds.</summary>
public sealed class TerrainGrid
{
    /// <summary>The squares, column by column along z. Without any, all ground is of the first kind.</summary>
    public byte[] map = [];

    public List<TerrainGridInfo> listTerrainGridInfo = [];

    /// <summary>Makes the heights ready for the simulation.</summary>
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

    /// <summary>Hundredths of a unit; -1 when it isn't set.</summary>
    public int height = -1;

    public Fix height_fix;
}
