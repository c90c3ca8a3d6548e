namespace Game;

/// <summary>Where a circle of one size can stand: a byte for each square of the map grid.</summary>
public sealed class GridMap
{
    public const byte Free = 0;
    public const byte Blocked = 1;

    /// <summary>Can be crossed, but nothing comes to rest on it.</summary>
    public const byte Passable = 2;

    /// <summary>The squares, column by column along z.</summary>
    public byte[] map = [];

    public void Init() => map = new byte[TerrainParam.s_gridMapNumX * TerrainParam.s_gridMapNumZ];

    public byte getMap(int x, int y)
    {
        if ((uint)x >= (uint)TerrainParam.s_gridMapNumX || (uint)y >= (uint)TerrainParam.s_gridMapNumZ) return Blocked;
        return map[y + x * TerrainParam.s_gridMapNumZ];
    }
}
