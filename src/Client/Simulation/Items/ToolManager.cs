using System.Collections.Generic;
using System.Text;

namespace Game;

/// <summary>All tools in the battle.</summary>
public sealed class ToolManager : ItemManager<Tool>
{
    /// <summary>
    /// The cells of the spawn grid in which no new tool can spawn: those that contain a tool, and those where one was picked up. The cells
    /// are stored as keys from <see cref="CellIndex{T}.Key"/>.
    /// </summary>
    public readonly HashSet<int> hashGrid = [];

    public void Add(int x, int z) => hashGrid.Add(CellIndex<Tool>.Key(x, z));
    public void Remove(int x, int z) => hashGrid.Remove(CellIndex<Tool>.Key(x, z));
    public bool Has(int x, int z) => hashGrid.Contains(CellIndex<Tool>.Key(x, z));

    public override void Remove(Tool? tool)
    {
        if (tool == null) return;
        base.Remove(tool);
        Remove(tool.info.gridX, tool.info.gridZ);
    }

    public override void Destroy()
    {
        base.Destroy();
        hashGrid.Clear();
    }

    public override StringBuilder GetHashString(StringBuilder sb) => GetHashString(sb, "tools");
}
