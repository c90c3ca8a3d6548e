using System.Collections.Generic;
using System.Linq;

namespace Zorva.ContentTool;

/// <summary>A rectangle on the ground, in hundredths of a unit.</summary>
internal readonly record struct Area(int X1, int Z1, int X2, int Z2)
{
    public int X => (X1 + X2) / 2;
    public int Z => (Z1 + Z2) / 2;
    public int Width => X2 - X1;
    public int Depth => Z2 - Z1;

    /// <summary>True if all edges are at whole units.</summary>
    public bool IsWhole => X1 % 100 == 0 && Z1 % 100 == 0 && X2 % 100 == 0 && Z2 % 100 == 0;

    public static Area Around(int x, int z, int halfWidth, int halfDepth) => new(x - halfWidth, z - halfDepth, x + halfWidth, z + halfDepth);

    public Area Grown(int by) => new(X1 - by, Z1 - by, X2 + by, Z2 + by);

    public Area Within(Area other) => new(int.Max(X1, other.X1), int.Max(Z1, other.Z1), int.Min(X2, other.X2), int.Min(Z2, other.Z2));

    /// <summary>Returns whether the areas overlap. Areas that only touch don't.</summary>
    public bool Overlaps(Area other) => X1 < other.X2 && other.X1 < X2 && Z1 < other.Z2 && other.Z1 < Z2;

    public bool Contains(Area other) => X1 <= other.X1 && other.X2 <= X2 && Z1 <= other.Z1 && other.Z2 <= Z2;

    /// <summary>Returns the parts of this area that aren't covered by others.</summary>
    public IEnumerable<Area> Without(IEnumerable<Area> others) =>
        others.Aggregate((IEnumerable<Area>)[this], (parts, other) => parts.SelectMany(part => part.Without(other)).ToList());

    private IEnumerable<Area> Without(Area other)
    {
        if (!Overlaps(other))
        {
            yield return this;
            yield break;
        }
        if (X1 < other.X1) yield return this with { X2 = other.X1 };
        if (other.X2 < X2) yield return this with { X1 = other.X2 };
        Area middle = this with { X1 = int.Max(X1, other.X1), X2 = int.Min(X2, other.X2) };
        if (Z1 < other.Z1) yield return middle with { Z2 = other.Z1 };
        if (other.Z2 < Z2) yield return middle with { Z1 = other.Z2 };
    }
}
