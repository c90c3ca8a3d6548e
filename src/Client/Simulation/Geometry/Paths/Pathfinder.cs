using System.Collections.Generic;

namespace Game;

/// <summary>
/// Finds the shortest way over the path grid: a straight step costs 10, a diagonal one 14. There is one search at a time, and
/// the next one uses the same lists.
/// </summary>
public sealed class Pathfinder(PathManager pm)
{
    /// <summary>Squares that a search looks at before it gives up: a frame can't wait for a way that may not exist.</summary>
    private const int MostSquares = 8000;

    private readonly PriorityQueue<MapNode, long> _open = new();
    private int _search;

    /// <summary>Fills in the squares from the start to the target, both included; none when there is no way or none is needed.</summary>
    public void FindPath(MapNode start, MapNode target, List<MapNode> path)
    {
        path.Clear();
        _open.Clear();
        _search++;
        int seen = 0, looked = 0;
        start.Begin(_search, seen);
        _open.Enqueue(start, 0);
        while (looked++ < MostSquares && _open.TryDequeue(out MapNode? current, out _))
        {
            if (current == target)
            {
                RetracePath(start, target, path);
                return;
            }
            if (current.isClosed) continue;
            current.isClosed = true;
            for (int x = current.x - 1; x <= current.x + 1; x++)
            {
                for (int z = current.z - 1; z <= current.z + 1; z++)
                {
                    if (pm.Get(x, z) is not { isWalkable: true } next) continue;
                    int cost = current.gCost + GetDistance(current, next);
                    if (next.search != _search) next.Begin(_search, ++seen);
                    else if (next.isClosed || cost >= next.gCost) continue;
                    next.gCost = cost;
                    next.hCost = GetDistance(next, target);
                    next.parentNode = current;
                    _open.Enqueue(next, Rank(next));
                }
            }
        }
    }

    // Of equally good squares the one that was seen first comes first: every client takes the same way.
    private static long Rank(MapNode node) => ((long)node.fCost << 42) + ((long)node.hCost << 21) + node.seen;

    private static void RetracePath(MapNode start, MapNode end, List<MapNode> path)
    {
        if (start == end) return;
        for (MapNode node = end; node != start; node = node.parentNode!) path.Add(node);
        path.Add(start);
        path.Reverse();
    }

    public static int GetDistance(MapNode posA, MapNode posB)
    {
        int dx = posA.x - posB.x, dz = posA.z - posB.z;
        if (dx < 0) dx = -dx;
        if (dz < 0) dz = -dz;
        return dx > dz ? 14 * dz + 10 * (dx - dz) : 14 * dx + 10 * (dz - dx);
    }
}
