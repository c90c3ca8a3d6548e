namespace Game;

/// <summary>The food of the battle.</summary>
public partial class FoodManager : WorldObjectManager<Food>;
