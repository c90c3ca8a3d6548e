namespace Game;

public enum MapNodeType
{
    Default = 0,
    Passable = 1,
    Block = 2,
}

/// <summary>A square of the path grid.</summary>
public sealed class MapNode(int x, int z, MapNodeType type)
{
    public readonly int x = x;
    public readonly int z = z;
    public MapNodeType type = type;

    // Of the search that goes on: the way from the start, the least that is left to the goal, and where the way comes from.
    public int gCost;
    public int hCost;
    public MapNode? parentNode;

    public int fCost => gCost + hCost;
    public bool isWalkable => type != MapNodeType.Block;

    public override string ToString() => $"{x},{z}";
}
