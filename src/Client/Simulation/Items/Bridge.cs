using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

public sealed class Bridge(int id)
{
    public readonly int id = id;

    /// <summary>The ids of the roles on the bridge.</summary>
    public readonly HashSet<int> roles = [];

    /// <summary>The particle effect that plays while there are roles on the bridge.</summary>
    public ParticleSystem? pts;
}
