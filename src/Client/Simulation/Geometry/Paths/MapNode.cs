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

    /// <summary>The cost of the path from the start to this square, in the most recent search that reached it.</summary>
    public int gCost;
    /// <summary>The estimated cost from this square to the target.</summary>
    public int hCost;
    /// <summary>The previous square on the path.</summary>
    public MapNode? parentNode;

    /// <summary>The serial number of the most recent search that reached this square.</summary>
    internal int search;
    /// <summary>
    /// This square's place in the order in which the most recent search reached the squares, starting at 0. Breaks ties between equal
    /// costs.
    /// </summary>
    internal int seen;
    /// <summary>Whether the most recent search has already expanded this square.</summary>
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
