using System.Collections.Generic;

namespace Game;

public sealed class ToolPool() : ItemPool<Tool>(3)
{
    public OrderedDictionary<string, ItemCategory> mapToolCategory => categories;

    public Tool? GetTool(string type) => Take(type);

    protected override WorldObjectView NewView() => new ToolView();
    protected override Tool New(ItemCategory category) => new() { category = category, model = new ToolModel() };

    public override void Recovery(Tool item)
    {
        base.Recovery(item);
        item.model.catcher = null;
    }
}
