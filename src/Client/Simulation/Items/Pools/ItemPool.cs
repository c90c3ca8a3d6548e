using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

/// <summary>An object pool for one kind of item, such as food. The items are grouped by the name of their type.</summary>
/// <param name="initCount">The number of items of each type that are created in advance.</param>
public abstract class ItemPool<T, TCategory>(int initCount) : EntityPool<string, TCategory, T> where T : WorldObject where TCategory : ItemCategory, new()
{
    private static readonly string s_sort = typeof(T).Name;

    /// <summary>The item types that the scene uses. Random selections depend on their order, so it must be the same on all clients.</summary>
    public readonly OrderedDictionary<string, TCategory> categories = [];

    /// <summary>The number of items that have been created so far.</summary>
    public int nMaxGenID;

    protected virtual WorldObjectMeta? GetMeta(int id) => GameMain.s_gameConfig.dynamicMetas.Get(id);
    protected virtual string PathOf(WorldObjectMeta meta) => GamePath.GetDynamicPrefabPath(meta.name_res ?? "");
    protected virtual int CountOf(TCategory category) => category.initCount;
    protected virtual WorldObjectView NewView() => new();

    /// <summary>Whether the items cast and receive shadows, or null to keep the settings of their templates.</summary>
    protected virtual bool? HasShadow => null;

    protected abstract T New(TCategory category);

    /// <summary>Registers a type of item. Returns false if the type isn't in the tables.</summary>
    /// <param name="mapNames">The assets to load. The path of the type's template is added to them.</param>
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

    /// <summary>
    /// Takes an item from the pool, given its configuration id. Returns null if the type isn't in the tables or isn't used by the scene.
    /// </summary>
    public T? Take(int id)
    {
        if (GetMeta(id) is { } meta) return Take(meta.name);
        GameUtil.LogError($"Game{s_sort}.Create{s_sort}: Can not find {s_sort.ToLowerInvariant()} meta id: {id} from meta datas !", GameUtil.CHANNEL_COMMON, true);
        return null;
    }

    /// <summary>Takes an item from the pool, given its type's name. Returns null if the scene doesn't use this type.</summary>
    protected T? Take(string kind) => categories.TryGetValue(kind, out TCategory? category) ? Take(kind, category) : null;

    /// <summary>Returns an item to the pool. Removes its components without calling <see cref="BaseComponent.OnRemove"/>.</summary>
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

    /// <summary>Applies the current shadow setting to all items.</summary>
    public void EnableShadow()
    {
        foreach (T item in All()) EnableShadow(item);
    }

    private void EnableShadow(T item)
    {
        if (HasShadow is { } shadow) item.view.Try(shadow, static (view, shadow) => view.EnableShadow(shadow));
    }
}
