namespace Game;

public sealed class HolePool() : ItemPool<Hole>(3)
{
    public static bool s_shadowEnable;

    protected override bool? HasShadow => s_shadowEnable;

    protected override WorldObjectMeta? GetMeta(int id) => GameMain.s_gameConfig.holeMetas.Get(id);
    protected override string PathOf(WorldObjectMeta meta) => ((HoleMeta)meta).prefab_model ?? "";
    protected override WorldObjectView NewView() => new HoleView();
    protected override Hole New(ItemCategory category) => new() { meta = (HoleMeta)category.meta, model = new HoleModel() };
}
