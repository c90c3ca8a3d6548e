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

    // Set by the last search that visited this square: the cost from the start, the estimated cost to the target, and the
    // previous square on the path.
    public int gCost;
    public int hCost;
    public MapNode? parentNode;

    // The number of the search that last visited this square, the order in which it reached the square, and whether it has
    // already expanded it.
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
