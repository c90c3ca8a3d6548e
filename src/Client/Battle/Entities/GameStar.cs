using System.Collections.Generic;

namespace Game;

/// <summary>Makes and removes the stars of the battle.</summary>
public sealed partial class GameStar
{
    public readonly StarPool starPool = new();

    /// <summary>Names the files of all kinds that the scene has.</summary>
    public void LoadRes(Dictionary<string, int> mapNames) { }
    public void Init() { }
    public void Destroy() { }

    /// <param name="x">Its square of the dynamic grid.</param>
    public Star? CreateStar(int metaID, int x, int z, FixVec3 coord, int toY, AreaTerrainType terrain) => null;
}
