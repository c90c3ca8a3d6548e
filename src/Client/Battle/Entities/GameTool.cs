using System.Collections.Generic;

namespace Game;

/// <summary>Makes and removes the tools of the battle.</summary>
public sealed partial class GameTool
{
    /// <summary>Names the files of all kinds that the scene has.</summary>
    public void LoadRes(Dictionary<string, int> mapNames) { }
    public void initToolPool() { }
    public void Destroy() { }
}
