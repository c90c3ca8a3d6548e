namespace Game;

/// <summary>Something to eat that lies in the arena.</summary>
public partial class Food : WorldObject
{
    public readonly CatchComponent componentCatch = new();

    public Food() => Type = WorldObjectType.Food;

    public new FoodModel model { get => (FoodModel)base.model; set => base.model = value; }

    public void Remove() { }
}
