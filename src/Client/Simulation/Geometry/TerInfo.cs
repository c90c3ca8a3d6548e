namespace Game;

/// <summary>The terrain type at a point, and the area (body) or terrain-grid square (grid) that defines it.</summary>
public sealed class TerInfo
{
    public AreaTerrainType type;
    public CollideConfig_Fix? body;
    public TerrainGridInfo? grid;

    public TerInfo() { }

    public TerInfo(AreaTerrainType type) => this.type = type;

    public void Clear()
    {
        type = AreaTerrainType.Empty;
        body = null;
        grid = null;
    }

    public void CopyFrom(TerInfo src)
    {
        type = src.type;
        body = src.body;
        grid = src.grid;
    }

    public bool CanWalk() =>
        type is not (AreaTerrainType.Water or AreaTerrainType.HighLand or AreaTerrainType.Sky or AreaTerrainType.Count);
}
