using System.Collections.Generic;

namespace Game;

/// <summary>Makes and removes the food of the battle.</summary>
public sealed partial class GameFood
{
    /// <summary>Names the files of all kinds that the scene has.</summary>
    public void LoadRes(Dictionary<string, int> mapNames) { }
    public void Init() { }
    public void Destroy() { }
}
