namespace Game;

/// <summary>The terrain type at a point. It comes from an area on the map (body) or from a square of the terrain grid (grid).</summary>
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
