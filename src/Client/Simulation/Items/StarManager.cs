using System.Collections.Generic;
using System.Text;

namespace Game;

/// <summary>The stars of the battle.</summary>
public sealed class StarManager : WorldObjectManager<Star>
{
    public readonly CellIndex<Star> gridTable = new();

    public override void Add(Star star)
    {
        base.Add(star);
        gridTable.Set(star.info.gridX, star.info.gridZ, star);
    }

    public override void Remove(Star? star)
    {
        if (star == null) return;
        base.Remove(star);
        gridTable.Remove(star.info.gridX, star.info.gridZ);
    }

    /// <summary>Whether one lies in that square of the dynamic grid.</summary>
    public bool Has(int x, int z) => gridTable.Has(x, z);
    public Star? Get(int x, int z) => gridTable.Get(x, z);

    /// <summary>Appends all of them.</summary>
    public void GetAll(List<Star> stars) => stars.AddRange(list);

    /// <summary>What lies near a point and nobody has taken. How far each is has yet to be measured.</summary>
    public void GetStarAround(FixVec3 coord, Fix catchRadius, List<Star> returned) => gridTable.Around(coord, catchRadius, returned);

    public override StringBuilder GetHashString(StringBuilder sb) => GetHashString(sb, "stars");
}
