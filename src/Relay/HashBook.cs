using System;
using System.Collections.Generic;
using System.Linq;

namespace Zorva.Relay;

/// <summary>Compares the states that the clients reached, whenever they report them.</summary>
internal sealed class HashBook
{
    private readonly Dictionary<int, Dictionary<Player, int>> _frames = [];

    /// <summary>Frames that at least two clients reported, and those of them on which they disagreed.</summary>
    public int Compared { get; private set; }

    public int Different { get; private set; }

    public string Summary => $"{Compared} frames compared, " + (Different > 0 ? $"{Different} with different hashes" : Compared > 0 ? "all hashes equal" : "no hashes");

    public void Add(HashBook other)
    {
        Compared += other.Compared;
        Different += other.Different;
    }

    /// <summary>Whose clients disagree on this frame, if they do.</summary>
    public IReadOnlyCollection<Player>? Note(int frame, Player player, int hash)
    {
        if (!_frames.TryGetValue(frame, out Dictionary<Player, int>? hashes)) _frames.Add(frame, hashes = []);
        bool wasEqual = hashes.Values.Distinct().Count() < 2;
        bool isNew = !hashes.TryGetValue(player, out int before);
        // Who catches up reports again.
        if (!isNew && before == hash) return null;
        hashes[player] = hash;
        if (isNew && hashes.Count == 2) Compared++;
        if (isNew && hashes.Values.Distinct().Count() < 2) return null;
        if (wasEqual) Different++;
        Console.WriteLine($"frame {frame} differs: " + string.Join(", ", hashes.Select(pair => $"{pair.Key.Name} {pair.Value}")) + (isNew ? "" : $", {player.Name} before {before}"));
        return hashes.Keys;
    }
}
