using System;
using System.Collections.Generic;

namespace Game;

/// <summary>
/// A* search for the shortest path over the path grid: a straight step costs 10, a diagonal one 14. Only one search can run at
/// a time, because all of them share the same queue and nodes.
/// </summary>
public sealed class Pathfinder(PathManager pm)
{
    private readonly PriorityQueue<MapNode, long> _open = new(1000);
    private GridMap? _room;
    private int _search;

    /// <summary>
    /// Fills the list with the squares from the start to the target, both included. The list stays empty if there is no path, or if start
    /// and target are the same square.
    /// </summary>
    /// <param name="step">
    /// Number of squares to advance at once. Higher values are a lot faster, but the path may cross narrow obstacles.
    /// </param>
    /// <param name="room">
    /// The walkability map to use. By default, all squares that <see cref="MapNode.isWalkable"/> allows can be part of the path.
    /// </param>
    public void FindPath(MapNode start, MapNode target, List<MapNode> path, int step = 1, GridMap? room = null)
    {
        _room = room;
        path.Clear();
        _open.Clear();
        _search++;
        int seen = 0;
        start.Begin(_search, seen);
        _open.Enqueue(start, 0);
        while (_open.TryDequeue(out MapNode? current, out _))
        {
            if (Math.Abs(current.x - target.x) < step && Math.Abs(current.z - target.z) < step)
            {
                if (current != target) target.parentNode = current;
                RetracePath(start, target, path);
                return;
            }
            if (current.isClosed) continue;
            current.isClosed = true;
            for (int x = current.x - step; x <= current.x + step; x += step)
            {
                for (int z = current.z - step; z <= current.z + step; z += step)
                {
                    if (pm.Get(x, z) is not { } next || !IsWalkable(next) || (step > 1 && !IsFreeBetween(current, next))) continue;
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

    private bool IsFreeBetween(MapNode one, MapNode other) => IsWalkable(pm.Get((one.x + other.x) / 2, (one.z + other.z) / 2)!);
    private bool IsWalkable(MapNode node) => _room == null ? node.isWalkable : _room.getMap(node.x, node.z) == GridMap.Free;

    // Squares with equal costs are expanded in the order in which the search reached them, so that every client finds the same path.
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
