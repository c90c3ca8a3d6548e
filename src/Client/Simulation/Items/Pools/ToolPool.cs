namespace Game;

public sealed class ToolPool() : ItemPool<Tool>(3)
{
    protected override WorldObjectView NewView() => new ToolView();
    protected override Tool New(ItemCategory category) => new() { category = category, model = new ToolModel() };

    public override void Return(Tool item)
    {
        base.Return(item);
        item.model.catcher = null;
    }
}
