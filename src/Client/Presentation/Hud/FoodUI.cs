namespace Game;

/// <summary>What hovers over food. Nothing attaches one: it is there for scripts.</summary>
public class FoodUI(FoodView view) : WorldObjectUI
{
    public FoodView view = view;

    public override void Simulate() { }
    public override void Render(float dt) { }
}
