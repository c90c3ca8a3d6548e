using System.Collections.Generic;

namespace Game;

/// <summary>Makes and removes the food of the battle.</summary>
public sealed class GameFood
{
    public readonly FoodPool foodPool = new();

    /// <summary>Names the files of all kinds that the scene has.</summary>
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

    /// <param name="x">Its square of the dynamic grid.</param>
    /// <param name="isSpecial">It lies in no square, and every role looks for it.</param>
    /// <returns>None when the tables or the scene don't have its kind.</returns>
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
