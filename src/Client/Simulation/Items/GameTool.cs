using System.Collections.Generic;

namespace Game;

/// <summary>Creates and removes tools: items that a role gets by staying next to them for some time.</summary>
public sealed class GameTool
{
    public readonly ToolPool toolPool = new();

    /// <summary>Registers the scene's tool types with the pool, and adds the required assets to <paramref name="mapNames"/>.</summary>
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

    /// <summary>
    /// Creates a tool exactly at the given position, even inside an obstacle. Returns null if its type isn't in the tables or isn't used
    /// by the scene.
    /// </summary>
    /// <param name="x">The x index of the tool's cell in the spawn grid.</param>
    /// <param name="z">The z index of the cell.</param>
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
