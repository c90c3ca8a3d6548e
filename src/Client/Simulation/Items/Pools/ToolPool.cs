using System.Collections.Generic;

namespace Game;

public sealed class ToolPool() : ItemPool<Tool, ToolPool.ToolCategory>(3)
{
    public OrderedDictionary<string, ToolCategory> mapToolCategory => categories;

    public Tool? GetTool(string type) => Take(type);

    protected override WorldObjectView NewView() => new ToolView();
    protected override Tool New(ToolCategory category) => new() { category = category, model = new ToolModel() };

    public override void Recovery(Tool item)
    {
        base.Recovery(item);
        item.model.catcher = null;
        // The tool may have been removed on its way to a role. As long as it is on the way to one, no role can pick it up.
        item.componentCatch.Release();
    }

    public sealed class ToolCategory : ItemCategory;
}
