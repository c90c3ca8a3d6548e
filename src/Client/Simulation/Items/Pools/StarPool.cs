using System.Collections.Generic;

namespace Game;

public sealed class StarPool() : ItemPool<Star, StarPool.StarCategory>(20)
{
    public OrderedDictionary<string, StarCategory> mapStarCategory => categories;

    /// <summary>The ids of the star types, grouped by their star power.</summary>
    public readonly Dictionary<int, List<int>> mapStarPower2StarIDs = [];

    public Star? GetStar(string type) => Take(type);

    public override void Init()
    {
        base.Init();
        foreach (StarCategory category in categories.Values)
        {
            int worth = ((DynamicMeta)category.meta).star_power;
            if (!mapStarPower2StarIDs.TryGetValue(worth, out List<int>? kinds)) mapStarPower2StarIDs.Add(worth, kinds = []);
            kinds.Add(category.meta.id);
        }
    }

    public bool HasStarIDByStarPower(int sp) => mapStarPower2StarIDs.ContainsKey(sp);

    /// <summary>Returns the id of a random star type with this star power, or -1 if there is none.</summary>
    public int GetStarIDByStarPower(int sp)
    {
        if (!mapStarPower2StarIDs.TryGetValue(sp, out List<int>? kinds)) return -1;
        return kinds.Count == 1 ? kinds[0] : kinds[MathUtil.Random(0, kinds.Count - 1, RandomType.Star_DropID, WorldObjectType.Star, 0)];
    }

    protected override WorldObjectView NewView() => new StarView();
    protected override Star New(StarCategory category) => new() { category = category, model = new StarModel() };

    protected override Star create(StarCategory category)
    {
        Star star = base.create(category);
        // Only star battles load the visual effects of stars.
        if (GameLogic.s_match.modeType == GameModeType.Star) star.view.Try(static view => view.initGfx());
        return star;
    }

    public sealed class StarCategory : ItemCategory;
}
