using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

/// <summary>Keeps holes for use and for reuse, by the name of their kind.</summary>
public sealed class HolePool : EntityPool<string, HolePool.HoleCategory, Hole>
{
    /// <summary>Whether the pictures of holes cast and receive shadows.</summary>
    public static bool s_shadowEnable;

    public readonly Dictionary<string, HoleCategory> mapHoleCategory = [];

    /// <summary>All that were ever made.</summary>
    public readonly List<Hole> listHoles = [];

    public void Init()
    {
        foreach ((string name, HoleCategory category) in mapHoleCategory)
        {
            if (Battle.Current.hasViews) category.asset = GameMain.s_assetsManager.GetAsset(category.meta.prefab_model ?? "") as SceneObject;
            Fill(name, category, category.initCount);
        }
        EnableShadow();
    }

    /// <summary>None when the scene has no holes of that kind.</summary>
    public Hole? GetHole(string type) => mapHoleCategory.TryGetValue(type, out HoleCategory? category) ? Take(type, category) : null;

    public void Recovery(Hole hole) => GiveBack(hole.meta.name, hole);

    protected override void Show(Hole hole, bool shown)
    {
        if (hole.view?.GoHolder is { } holder) holder.Active = shown;
    }

    protected override Hole create(HoleCategory category)
    {
        HoleModel model = new();
        Hole hole = new() { config = category.item, meta = category.meta, model = model };
        model.owner = hole;
        model.SetMeta(category.meta);
        listHoles.Add(hole);
        if (Battle.Current.hasViews) HoleView.Make(hole, category, listHoles.Count);
        return hole;
    }

    public void EnableShadow()
    {
        foreach (Hole hole in listHoles)
        {
            if (hole.view?.GoView?.Get<MeshRenderer>() is not { } mesh) continue;
            mesh.CastsShadow = mesh.ReceivesShadow = s_shadowEnable;
            mesh.UsesLightProbes = mesh.UsesReflectionProbes = false;
        }
    }

    public override void Destroy()
    {
        foreach (HoleCategory category in mapHoleCategory.Values) category.goParent?.Destroy();
        mapHoleCategory.Clear();
        listHoles.Clear();
        base.Destroy();
    }

    /// <summary>A kind of holes that the scene has.</summary>
    public sealed class HoleCategory
    {
        public required HoleItemConfig item;
        public required HoleMeta meta;

        /// <summary>How many are made ahead.</summary>
        public int initCount = 10;

        /// <summary>The template of its picture.</summary>
        public SceneObject? asset;

        public SceneObject? goParent;
    }
}
