using System.Collections.Generic;
using System.Text;

namespace Game;

/// <summary>All stars in the battle.</summary>
public sealed class StarManager : ItemManager<Star>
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

    /// <summary>Returns whether there is a star in a cell of the spawn grid.</summary>
    public bool Has(int x, int z) => gridTable.Has(x, z);
    public Star? Get(int x, int z) => gridTable.Get(x, z);

    /// <summary>Appends all stars to a list.</summary>
    public void GetAll(List<Star> stars) => stars.AddRange(list);

    /// <summary>
    /// Finds the stars in the grid cells near a position, except for those that have already been picked up. The caller must check the exact
    /// distance.
    /// </summary>
    public void GetStarAround(FixVec3 coord, Fix catchRadius, List<Star> returned) => gridTable.Around(coord, catchRadius, returned);

    public override StringBuilder GetHashString(StringBuilder sb) => GetHashString(sb, "stars");
}
