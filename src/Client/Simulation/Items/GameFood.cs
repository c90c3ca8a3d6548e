using System.Collections.Generic;

namespace Game;

/// <summary>Creates and removes food.</summary>
public sealed class GameFood
{
    public readonly FoodPool foodPool = new();

    /// <summary>Collects the asset files to load for the scene's food types.</summary>
    public void LoadRes(Dictionary<string, int> mapNames)
    {
        foreach (FoodItemConfig item in GameMain.s_gameConfig.sceneConfig.foodConfig.listFoodItems)
        {
            if (!foodPool.AddKind(item.cfg_id, GameMain.s_goFoodRoot, mapNames)) return;
        }
        if (GameMain.s_gameConfig.sceneConfig.foodConfig.listFoodItems.Count > 0) FoodUI.LoadRes(mapNames);
    }

    public void Init()
    {
        initFoodPool();
        foreach (Food food in GameLogic.s_foods.All()) food.Init(food.category?.goParent);
    }

    public void initFoodPool() => foodPool.Init();
    public Food? GetFoodFromPool(string name) => foodPool.GetFood(name);
    public void RecoveryFoodToPool(Food food) => foodPool.Recovery(food);

    /// <summary>Creates food. Returns null if its type isn't in the tables or isn't used by the scene.</summary>
    /// <param name="x">The x index of the food's cell in the spawn grid.</param>
    /// <param name="z">The z index of the cell.</param>
    /// <param name="isSpecial">See <see cref="FoodInfo.IsSpecialFood"/>.</param>
    public Food? CreateFood(int metaID, int x, int z, FixVec3 coord, Fix toY, AreaTerrainType terrain, bool isSpecial)
    {
        if (foodPool.Take(metaID) is not { } food) return null;
        food.id = GameIDGen.NextFoodID();
        food.info.Set(food, x, z, coord, toY, terrain);
        food.info.IsSpecialFood = isSpecial;
        GameLogic.s_foods.Add(food);
        return food;
    }

    public void DestroyFood(Food food)
    {
        GameLogic.s_foods.Remove(food);
        RecoveryFoodToPool(food);
    }
}
