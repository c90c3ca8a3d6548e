using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

/// <summary>Keeps things of one sort for use and for reuse, by the name of their kind.</summary>
/// <param name="initCount">How many of each kind are made ahead.</param>
public abstract class ItemPool<T, TCategory>(int initCount) : EntityPool<string, TCategory, T> where T : WorldObject where TCategory : ItemCategory, new()
{
    private static readonly string s_sort = typeof(T).Name;

    /// <summary>In the order in which the scene lists them: what is drawn from them depends on it.</summary>
    public readonly OrderedDictionary<string, TCategory> categories = [];

    /// <summary>How many were ever made.</summary>
    public int nMaxGenID;

    protected virtual WorldObjectMeta? GetMeta(int id) => GameMain.s_gameConfig.dynamicMetas.Get(id);
    protected virtual string PathOf(WorldObjectMeta meta) => GamePath.GetDynamicPrefabPath(meta.name_res ?? "");
    protected virtual int CountOf(TCategory category) => category.initCount;
    protected virtual WorldObjectView NewView() => new();

    /// <summary>Whether their pictures cast and receive shadows; undecided leaves it to their files.</summary>
    protected virtual bool? HasShadow => null;

    protected abstract T New(TCategory category);

    /// <summary>Adds a kind and names its file. False when the tables don't have it.</summary>
    public bool AddKind(int id, SceneObject? root, Dictionary<string, int> mapNames)
    {
        if (GetMeta(id) is not { } meta)
        {
            GameUtil.LogError($"Game{s_sort}.LoadRes: Can not find {s_sort.ToLowerInvariant()} cfg id: {id} from meta datas !", GameUtil.CHANNEL_COMMON, true);
            return false;
        }
        string path = PathOf(meta);
        GameMain.AddRes(mapNames, path);
        categories[meta.name] = new()
        {
            meta = meta,
            initCount = initCount,
            template_path = path,
            goParent = Battle.Current.MakePlace(meta.name, root),
        };
        return true;
    }

    public virtual void Init()
    {
        nMaxGenID = 0;
        foreach ((string kind, TCategory category) in categories)
        {
            if (Battle.Current.hasViews) category.asset = GameMain.s_assetsManager.GetAsset(category.template_path) as SceneObject;
            Fill(kind, category, CountOf(category));
        }
    }

    /// <summary>Takes one by the row of its kind, for a new thing in the arena. None when the tables or the scene don't have it.</summary>
    public T? Take(int id)
    {
        if (GetMeta(id) is { } meta) return Take(meta.name);
        GameUtil.LogError($"Game{s_sort}.Create{s_sort}: Can not find {s_sort.ToLowerInvariant()} meta id: {id} from meta datas !", GameUtil.CHANNEL_COMMON, true);
        return null;
    }

    /// <summary>None when the scene has no such kind.</summary>
    protected T? Take(string kind) => categories.TryGetValue(kind, out TCategory? category) ? Take(kind, category) : null;

    /// <summary>What it was just doing is over, and nobody hears of it.</summary>
    public virtual void Recovery(T item)
    {
        for (int i = item.Components.Count - 1; i >= 0; i--) item.Drop(item.Components[i]);
        GiveBack(item.model.meta.name, item);
    }

    protected override void Show(T item, bool shown) => item.view?.GoHolder.Try(shown, static (holder, shown) => holder.Active = shown);

    protected override T create(TCategory category)
    {
        T item = New(category);
        item.name = $"{s_sort}_{++nMaxGenID}";
        item.model.owner = item;
        item.model.SetMeta(category.meta);
        if (Battle.Current.hasViews) NewView().Try((item, category, id: nMaxGenID), static (view, made) => view.Represent(made.item, made.category, made.id));
        EnableShadow(item);
        return item;
    }

    /// <summary>Gives the pictures of all of them the shadows that the pool's switch says now.</summary>
    public void EnableShadow()
    {
        foreach (T item in All()) EnableShadow(item);
    }

    private void EnableShadow(T item)
    {
        if (HasShadow is { } shadow) item.view.Try(shadow, static (view, shadow) => view.EnableShadow(shadow));
    }
}
