namespace Game;

// Picking up food, stars and tools.
public partial class Role
{
    public bool CanEatFood(Food food) => CanReach(model.EnableFood, food.model) && SameGround(food.model);
    public bool CanEatStar(Star star) => CanReach(model.EnableStar, star.model);
    public bool CanCatchTool(Tool tool) => model.Alive && model.EnableTool && SameGround(tool.model);

    private bool CanReach(bool enabled, WorldObjectModel item) =>
        model.CatchRadius > 0 && model.Alive && enabled && item.EnableCollect && !model.HasState(StateType.Fly);

    private bool SameGround(WorldObjectModel item) =>
        model.HasState(StateType.HighLand) == item.HasState(StateType.HighLand) && model.HasState(StateType.Water) == item.HasState(StateType.Water);

    /// <summary>Makes the food fly to the role and disappear. The food's effects are applied by passive skills that react to the pickup.</summary>
    public void EatFood(Food food) => Draw(food);

    public void EatStar(Star star)
    {
        model.AddStar(star);
        Draw(star);
    }

    private void Draw(Item item)
    {
        item.componentCatch.role = this;
        item.componentCatch.callback = item.remove;
        item.AddComponent(item.componentCatch, true);
    }
}
