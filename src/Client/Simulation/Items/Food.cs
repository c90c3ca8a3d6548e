namespace Game;

/// <summary>Something to eat that lies in the arena.</summary>
public partial class Food : WorldObject
{
    public Food() => Type = WorldObjectType.Food;
}
