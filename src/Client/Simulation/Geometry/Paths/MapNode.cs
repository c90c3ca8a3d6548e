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

    // Of the last search that came by: the way from the start, the least that is left to the goal, and where the way comes from.
    public int gCost;
    public int hCost;
    public MapNode? parentNode;

    // Which search that was, how many squares it had seen before, and whether it is done with this one.
    internal int search;
    internal int seen;
    internal bool isClosed;

    public int fCost => gCost + hCost;
    public bool isWalkable => type != MapNodeType.Block;

    internal void Begin(int search, int seen)
    {
        (this.search, this.seen) = (search, seen);
        gCost = 0;
        isClosed = false;
    }

    public override string ToString() => $"{x},{z}";
}
