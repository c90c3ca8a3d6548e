using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

/// <summary>The object pools for neutral creatures, one for each skin.</summary>
public sealed class NeutralPool : EntityPool<int, NeutralPool.NeutralCategory, Neutral>
{
    public readonly OrderedDictionary<int, NeutralCategory> mapNeutralCategory = [];

    /// <summary>The highest id assigned so far.</summary>
    public int nMaxGenID = RoleManager.c_nNeutralIDStart;

    public void Init()
    {
        nMaxGenID = RoleManager.c_nNeutralIDStart;
        foreach ((int skin, NeutralCategory category) in mapNeutralCategory) Fill(skin, category, category.initCount);
    }

    /// <summary>
    /// Takes a creature from the pool and resets it to its initial state. Returns null if the map has no creatures with this skin.
    /// </summary>
    public Neutral? GetNeutral(int skin_id)
    {
        if (!mapNeutralCategory.TryGetValue(skin_id, out NeutralCategory? category)) return null;
        Neutral neutral = Take(skin_id, category);
        neutral.model.BecomeNew();
        neutral.home = null;
        return neutral;
    }

    public void Recovery(Neutral neutral) => GiveBack(neutral.config.skin_id, neutral);

    protected override Neutral create(NeutralCategory category)
    {
        Neutral neutral = GameRole.Make(new Neutral(), new NeutralModel(), Battle.Current.hasViews ? new NeutralView() : null);
        neutral.AddTag(TagType.Neutral);
        neutral.id = ++nMaxGenID;
        neutral.name = category.item.name;
        neutral.config = category.item.NewRoleItemConfig();
        neutral.config.id = neutral.id;
        neutral.Init(category.goParent);
        neutral.view.Try(static view => view.SetActive(false));
        return neutral;
    }

    protected override void Show(Neutral neutral, bool shown) => neutral.view.Try(shown, static (view, shown) => view.SetActive(shown));

    public void Destroy()
    {
        foreach (Neutral neutral in All()) neutral.Destroy();
    }

    public sealed class NeutralCategory
    {
        public RoleItemConfig item = null!;
        public string name_role = "";

        /// <summary>The number of creatures to create in advance.</summary>
        public int initCount = 1;
        public SceneObject? goParent;
    }
}
