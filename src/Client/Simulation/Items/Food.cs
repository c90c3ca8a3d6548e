/*
 * Defines the food item, which narrows Item's info and model to the food types and leaves its
 * removal to GameScene.s_gameFood.
 */
using System.Text;

namespace Game;

public sealed class Food() : Item(WorldObjectType.Food, TagType.Food, new FoodInfo())
{
    public readonly DynamicBornComponent componentFoodBorn = new(ComponentType.FoodBorn);
    public readonly DynamicDropComponent componentFoodDrop = new(ComponentType.FoodDrop);

    /// <summary>
    /// The cast holds for the FoodInfo that the constructor passes to Item.
    /// </summary>
    public new FoodInfo info => (FoodInfo)base.info;
    public new FoodModel model { get => (FoodModel)base.model; set => base.model = value; }

    protected override void Leave() => GameScene.s_gameFood.DestroyFood(this);

    public override int GetHash() => base.GetHash() ^ model.coord.y.Raw;
    public override StringBuilder GetHashString(StringBuilder sb) => base.GetHashString(sb.Append("f=").Append(id));
}
