using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

/// <summary>The object pools for summons, one for each configuration id.</summary>
public sealed class SummonPool : EntityPool<int, SummonPool.SummonCategory, Summon>
{
    public readonly OrderedDictionary<int, SummonCategory> mapSummonCategory = [];

    /// <summary>The highest id assigned so far.</summary>
    public int nMaxGenID = RoleManager.c_nSummonIDStart;

    public void Init()
    {
        nMaxGenID = RoleManager.c_nSummonIDStart;
        foreach ((int kind, SummonCategory category) in mapSummonCategory) Fill(kind, category, category.initCount);
    }

    public int nextGenID() => ++nMaxGenID;

    /// <summary>
    /// Takes a summon that doesn't belong to any role from the pool. Returns null if no role in the battle can summon this type.
    /// </summary>
    public Summon? GetSummon(int skin_id) => mapSummonCategory.TryGetValue(skin_id, out SummonCategory? category) ? Take(skin_id, category) : null;

    // A dead creature returns to the pool, but its role may summon it again.
    protected override bool IsAvailable(Summon summon) => summon.triggerRole == null;

    /// <summary>
    /// Takes a specific creature out of the pool. Used if a role summons the same creature again after it has died and returned to the
    /// pool.
    /// </summary>
    public void Use(Summon summon) => Use(summon.config.cfg_id, summon);

    public void Recovery(Summon summon) => GiveBack(summon.config.cfg_id, summon);

    protected override Summon create(SummonCategory category)
    {
        Summon summon = GameRole.Make(new Summon(), new SummonModel(), Battle.Current.hasViews ? new SummonView() : null);
        summon.AddTag(TagType.Summon);
        summon.id = nextGenID();
        summon.name = category.item.name;
        summon.config = category.item.NewRoleItemConfig();
        summon.config.id = summon.id;
        summon.name_summon = category.name_role;
        summon.Init(category.goParent);
        return summon;
    }

    protected override void Show(Summon summon, bool shown) => summon.view.Try(shown, static (view, shown) => view.SetActive(shown));

    public void Destroy()
    {
        // Some effects aren't children of their summon's scene object, so they must be destroyed separately.
        foreach (Summon summon in All()) summon.view?.gfx.Try(static gfx => gfx.Destroy());
    }

    public sealed class SummonCategory
    {
        public RoleItemConfig item = null!;
        public string name_role = "";

        /// <summary>The number of creatures to create in advance.</summary>
        public int initCount = 1;
        public SceneObject? goParent;
    }
}
