namespace Game;

/// <summary>A grid that shows where objects of a certain size can move. Each cell is Free, Blocked or Passable.</summary>
public sealed class GridMap
{
    public const byte Free = 0;
    public const byte Blocked = 1;

    /// <summary>Water, a hole or a ledge. Jumps can end in such a cell, but pathfinding avoids it.</summary>
    public const byte Passable = 2;

    /// <summary>The cells, ordered by x, then z.</summary>
    public byte[] map = [];

    public void Init() => map = new byte[TerrainParam.s_gridMapNumX * TerrainParam.s_gridMapNumZ];

    public byte getMap(int x, int y)
    {
        if ((uint)x >= (uint)TerrainParam.s_gridMapNumX || (uint)y >= (uint)TerrainParam.s_gridMapNumZ) return Blocked;
        return map[y + x * TerrainParam.s_gridMapNumZ];
    }
}
