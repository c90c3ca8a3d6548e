using System;
using System.Collections.Generic;
using System.Linq;

namespace Zorva.Relay;

/// <summary>Compares the states that the clients reached, whenever they report them.</summary>
internal sealed class HashBook
{
    private readonly Dictionary<int, Dictionary<Player, int>> _frames = [];
    private readonly HashSet<int> _different = [];

    /// <summary>Who was told of: a battle that has parted stays so, and nobody needs to hear it every hundred frames.</summary>
    private readonly HashSet<Player> _parted = [];

    /// <summary>Frames that at least two clients reported, and those of them on which they disagreed.</summary>
    public int Compared { get; private set; }

    public int Different { get; private set; }

    public string Summary => $"{Compared} frames compared, " + (Different > 0 ? $"{Different} with different hashes" : Compared > 0 ? "all hashes equal" : "no hashes");

    public void Add(HashBook other)
    {
        Compared += other.Compared;
        Different += other.Different;
    }

    /// <summary>Who has parted from the others on this frame, when that is new. Of as many on either side it is all of them.</summary>
    /// <param name="expected">How many report each frame.</param>
    public IReadOnlyCollection<Player>? Note(int frame, Player player, int hash, int expected)
    {
        if (!_frames.TryGetValue(frame, out Dictionary<Player, int>? hashes)) _frames.Add(frame, hashes = []);
        // Who catches up reports again.
        bool isNew = !hashes.TryGetValue(player, out int before);
        if (!isNew && before == hash) return null;
        hashes[player] = hash;
        if (isNew && hashes.Count == 2) Compared++;
        if (isNew && hashes.Values.Distinct().Count() < 2) return null;
        if (_different.Add(frame)) Different++;

        List<Player> parted = isNew ? FindParted(hashes) : [player];
        // One more may tell which of them is right.
        if (parted.Count == hashes.Count && hashes.Count < expected || _parted.IsSupersetOf(parted)) return null;
        _parted.UnionWith(parted);
        Console.WriteLine($"frame {frame} differs: " + string.Join(", ", hashes.Select(pair => $"{pair.Key.Name} {pair.Value}")) + (isNew ? "" : $", {player.Name} before {before}"));
        return parted;
    }

    private static List<Player> FindParted(Dictionary<Player, int> hashes)
    {
        var sides = hashes.GroupBy(static pair => pair.Value, static pair => pair.Key).OrderByDescending(static side => side.Count()).ToList();
        int right = sides[0].Count() > sides[1].Count() ? 1 : 0;
        return [.. sides.Skip(right).SelectMany(static side => side)];
    }
}
