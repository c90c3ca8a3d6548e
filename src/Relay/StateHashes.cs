using System;
using System.Collections.Generic;
using System.Linq;

namespace Zorva.Relay;

/// <summary>Detects desyncs by comparing the state hashes that the clients report for the same logic frame.</summary>
internal sealed class StateHashes
{
    private readonly Dictionary<int, Dictionary<Player, int>> _frames = [];
    private readonly HashSet<int> _different = [];

    /// <summary>
    /// Players whose desync was already reported. They stay desynced, so they would otherwise be reported again with every hash.
    /// </summary>
    private readonly HashSet<Player> _desynced = [];

    /// <summary>Number of logic frames for which at least two clients have reported a hash.</summary>
    public int Compared { get; private set; }

    /// <summary>The number of compared logic frames in which clients had different hashes.</summary>
    public int Different { get; private set; }

    public string Summary => $"{Compared} frames compared, " + (Different > 0 ? $"{Different} with different hashes" : Compared > 0 ? "all hashes equal" : "no hashes");

    public void Add(StateHashes other)
    {
        Compared += other.Compared;
        Different += other.Different;
    }

    /// <summary>
    /// Stores a client's hash for a logic frame and compares it with those of the other clients. Returns null unless this reveals a new
    /// desync. Otherwise, returns the players whose hash differs from the majority, or all players if everybody has reported and there is
    /// no majority. If the client has changed a hash that it had already reported, returns only that player.
    /// </summary>
    /// <param name="expected">The number of clients that should report a hash for this logic frame.</param>
    public IReadOnlyCollection<Player>? Add(int frame, Player player, int hash, int expected)
    {
        if (!_frames.TryGetValue(frame, out Dictionary<Player, int>? hashes)) _frames.Add(frame, hashes = []);
        // A client that catches up after reconnecting reports hashes for the same logic frames again.
        bool isNew = !hashes.TryGetValue(player, out int before);
        if (!isNew && before == hash) return null;
        hashes[player] = hash;
        if (isNew && hashes.Count == 2) Compared++;
        if (isNew && hashes.Values.Distinct().Count() < 2) return null;
        if (_different.Add(frame)) Different++;

        List<Player> desynced = isNew ? FindDesynced(hashes) : [player];
        // Return null if there is no majority yet and more hashes are still to come, or if these desyncs were already reported.
        if (desynced.Count == hashes.Count && hashes.Count < expected || _desynced.IsSupersetOf(desynced)) return null;
        _desynced.UnionWith(desynced);
        Console.WriteLine($"desync in logic frame {frame}: " + string.Join(", ", hashes.Select(pair => $"{pair.Key.Name} {pair.Value}")) + (isNew ? "" : $", previously {player.Name} {before}"));
        return desynced;
    }

    private static List<Player> FindDesynced(Dictionary<Player, int> hashes)
    {
        var sides = hashes.GroupBy(static pair => pair.Value, static pair => pair.Key).OrderByDescending(static side => side.Count()).ToList();
        int majorities = sides[0].Count() > sides[1].Count() ? 1 : 0;
        return [.. sides.Skip(majorities).SelectMany(static side => side)];
    }
}
