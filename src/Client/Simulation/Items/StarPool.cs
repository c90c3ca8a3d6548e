using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

/// <summary>The kinds of stars that the battle has.</summary>
public sealed class StarPool
{
    public readonly Dictionary<int, List<int>> mapStarPower2StarIDs = [];

    public sealed class StarCategory
    {
        /// <summary>Where the stars of the kind hang.</summary>
        public SceneObject? goParent;
    }

    /// <summary>A kind of that star power; -1 when there is none.</summary>
    public int GetStarIDByStarPower(int sp) => -1;

    public bool HasStarIDByStarPower(int sp) => mapStarPower2StarIDs.ContainsKey(sp);
}
