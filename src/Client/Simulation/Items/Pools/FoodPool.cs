using System.Collections.Generic;

namespace Game;

public sealed class FoodPool() : ItemPool<Food, FoodPool.FoodCategory>(15)
{
    /// <summary>
    /// Number of extra food objects in the pool, beyond one per spawn point. They are needed because new food may spawn while picked-up food
    /// is still flying to a role.
    /// </summary>
    private const int Spare = 5;

    /// <summary>Whether food casts and receives shadows. Applied by <see cref="ItemPool{T, TCategory}.EnableShadow()"/>.</summary>
    public static bool s_shadowEnable;

    public OrderedDictionary<string, FoodCategory> mapFoodCategory => categories;

    public Food? GetFood(string type) => Take(type);

    protected override bool? HasShadow => s_shadowEnable;

    protected override int CountOf(FoodCategory category)
    {
        int places = 0;
        foreach (DynamicConfig_Fix entry in GameMain.s_gameConfig.listDynamics)
        {
            if (entry.dc.genID == category.meta.id) places += Places(entry.dc.gridNumX, entry.gridGap) * Places(entry.dc.gridNumZ, entry.gridGap);
        }
        return places > 0 ? places + Spare : base.CountOf(category);
    }

    private static int Places(int length, int gap) => gap < length ? length / gap + 1 : 1;

    protected override WorldObjectView NewView() => new FoodView();
    protected override Food New(FoodCategory category) => new() { category = category, model = new FoodModel() };

    public sealed class FoodCategory : ItemCategory;
}
