using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

public sealed class Bridge(int id)
{
    public readonly int id = id;

    /// <summary>The ids of those who stand on it.</summary>
    public readonly HashSet<int> roles = [];

    /// <summary>Plays while somebody stands on it.</summary>
    public ParticleSystem? pts;
}
