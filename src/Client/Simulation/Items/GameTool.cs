using System.Collections.Generic;

namespace Game;

/// <summary>Makes and removes the tools of the battle.</summary>
public sealed class GameTool
{
    public readonly ToolPool toolPool = new();

    /// <summary>Names the files of all kinds that the scene has.</summary>
    public void LoadRes(Dictionary<string, int> mapNames)
    {
        foreach (ToolItemConfig item in GameMain.s_gameConfig.sceneConfig.toolConfig.listToolItems)
        {
            if (!toolPool.AddKind(item.cfg_id, GameMain.s_goToolRoot, mapNames)) return;
        }
    }

    public void initToolPool() => toolPool.Init();
    public Tool? GetToolFromPool(string name) => toolPool.GetTool(name);
    public void RecoveryToolToPool(Tool tool) => toolPool.Recovery(tool);

    /// <summary>It stands where it is asked for, even in an obstacle.</summary>
    /// <param name="x">Its square of the dynamic grid.</param>
    /// <returns>None when the tables or the scene don't have its kind.</returns>
    public Tool? CreateTool(int metaID, FixVec3 coord, AreaTerrainType terrain, int x, int z)
    {
        if (toolPool.Take(metaID) is not { } tool) return null;
        tool.id = GameIDGen.NextToolID();
        tool.info.Set(tool, x, z, coord);
        GameLogic.s_tools.Add(x, z);
        GameLogic.s_tools.Add(tool);
        return tool;
    }

    public void DestroyTool(Tool tool)
    {
        GameLogic.s_tools.Remove(tool);
        RecoveryToolToPool(tool);
    }
}
