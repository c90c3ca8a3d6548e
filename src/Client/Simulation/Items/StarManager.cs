using System.Collections.Generic;

namespace Game;

/// <summary>The stars of the battle.</summary>
public partial class StarManager : WorldObjectManager<Star>
{
    /// <summary>Whether one lies in that square of the dynamic grid.</summary>
    public bool Has(int x, int z) => false;

    /// <summary>Gives those in the squares around a place that nobody has taken yet. Some of them lie farther away.</summary>
    public void GetStarAround(FixVec3 coord, Fix catchRadius, List<Star> returned) => returned.Clear();
}
