using System.Collections.Generic;

namespace Game;

/// <summary>The kinds of stars that the battle has.</summary>
public sealed class StarPool
{
    public readonly Dictionary<int, List<int>> mapStarPower2StarIDs = [];

    public bool HasStarIDByStarPower(int sp) => mapStarPower2StarIDs.ContainsKey(sp);
}
