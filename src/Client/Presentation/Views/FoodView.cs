namespace Game;

/// <summary>Shows food.</summary>
public class FoodView : ItemView
{
    public new FoodModel model => (FoodModel)base.model;

    /// <summary>Scripts may attach one.</summary>
    public new FoodUI? ui { get => (FoodUI?)base.ui; set => base.ui = value; }

    public override void Render(float dt)
    {
        base.Render(dt);
        ui?.Render(dt);
    }
}
