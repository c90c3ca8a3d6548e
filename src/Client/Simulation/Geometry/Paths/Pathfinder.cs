using System.Collections.Generic;

namespace Game;

/// <summary>Finds the shortest way over the path grid: a straight step costs 10, a diagonal one 14.</summary>
public sealed class Pathfinder(PathManager pm)
{
    /// <summary>The squares from the start to the target, both included; none when there is no way or none is needed.</summary>
    public List<MapNode> FindPath(MapNode start, MapNode target)
    {
        // Of equally good squares the one that was seen first comes first: every client takes the same way.
        var open = new PriorityQueue<MapNode, (int fCost, int hCost, int seen)>();
        var seen = new Dictionary<MapNode, int> { [start] = 0 };
        var closed = new HashSet<MapNode>();
        start.gCost = 0;
        open.Enqueue(start, default);
        while (open.TryDequeue(out MapNode? current, out _))
        {
            if (current == target) return RetracePath(start, target);
            if (!closed.Add(current)) continue;
            for (int x = current.x - 1; x <= current.x + 1; x++)
            {
                for (int z = current.z - 1; z <= current.z + 1; z++)
                {
                    if (pm.Get(x, z) is not { isWalkable: true } next || closed.Contains(next)) continue;
                    int cost = current.gCost + GetDistance(current, next);
                    if (!seen.TryAdd(next, seen.Count) && cost >= next.gCost) continue;
                    next.gCost = cost;
                    next.hCost = GetDistance(next, target);
                    next.parentNode = current;
                    open.Enqueue(next, (next.fCost, next.hCost, seen[next]));
                }
            }
        }
        return [];
    }

    private static List<MapNode> RetracePath(MapNode start, MapNode end)
    {
        List<MapNode> path = [];
        if (start == end) return path;
        for (MapNode node = end; node != start; node = node.parentNode!) path.Add(node);
        path.Add(start);
        path.Reverse();
        return path;
    }

    public static int GetDistance(MapNode posA, MapNode posB)
    {
        int dx = posA.x - posB.x, dz = posA.z - posB.z;
        if (dx < 0) dx = -dx;
        if (dz < 0) dz = -dz;
        return dx > dz ? 14 * dz + 10 * (dx - dz) : 14 * dx + 10 * (dz - dx);
    }
}
