namespace Game;

/// <summary>Makes and removes the stars of the battle.</summary>
public sealed partial class GameStar
{
    public readonly StarPool starPool = new();

    /// <param name="x">Its square of the dynamic grid.</param>
    public Star? CreateStar(int metaID, int x, int z, FixVec3 coord, int toY, AreaTerrainType terrain) => null;
}
