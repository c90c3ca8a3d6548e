namespace Game;

public class FoodView : ItemView
{
    public new FoodModel model => (FoodModel)base.model;

    /// <summary>An optional label, which scripts can add.</summary>
    public new FoodUI? ui { get => (FoodUI?)base.ui; set => base.ui = value; }

    public override void Render(float dt)
    {
        base.Render(dt);
        ui?.Render(dt);
    }
}
