/*
 * Pools holes by type name, three per type created in advance, and gives the shared pool code the
 * holes' own config table, prefab paths and views.
 */
using System.Collections.Generic;

namespace Game;

public sealed class HolePool() : ItemPool<Hole, HolePool.HoleCategory>(3)
{
    /// <summary>Whether holes cast and receive shadows. Applied by <see cref="ItemPool{T, TCategory}.EnableShadow()"/>.</summary>
    public static bool s_shadowEnable;

    public OrderedDictionary<string, HoleCategory> mapHoleCategory => categories;

    public Hole? GetHole(string type) => Take(type);

    /// <summary>
    /// Read when a hole is created and when EnableShadow() runs, so changing the field alone leaves
    /// existing holes as they are.
    /// </summary>
    protected override bool? HasShadow => s_shadowEnable;

    protected override WorldObjectMeta? GetMeta(int id) => GameMain.s_gameConfig.holeMetas.Get(id);
    protected override string PathOf(WorldObjectMeta meta) => ((HoleMeta)meta).prefab_model ?? "";
    protected override WorldObjectView NewView() => new HoleView();
    protected override Hole New(HoleCategory category) => new() { meta = (HoleMeta)category.meta, model = new HoleModel() };

    public sealed class HoleCategory : ItemCategory;
}
