using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

/// <summary>An object pool for bullets, grouped by the name of their type.</summary>
public sealed class BulletPool : EntityPool<string, BulletPool.BulletCategory, Bullet>
{
    public readonly Dictionary<string, BulletCategory> mapBulletCategory = [];

    public void Init()
    {
        foreach ((string name, BulletCategory category) in mapBulletCategory)
        {
            if (Battle.Current.hasViews) category.asset_model = GameMain.s_assetsManager.GetAsset(category.path) as SceneObject;
            Fill(name, category, category.initCount);
        }
    }

    /// <summary>Takes a bullet from the pool. Returns null if the pool wasn't set up for this type.</summary>
    public Bullet? GetBullet(string type) => mapBulletCategory.TryGetValue(type, out BulletCategory? category) ? Take(type, category) : null;

    public void Recovery(Bullet bullet)
    {
        GiveBack(bullet.metaView.name, bullet);
        bullet.ChangeRotYOnlyInRenderAngle(0);
    }

    protected override Bullet create(BulletCategory category)
    {
        BulletModel model = new();
        Bullet bullet = new()
        {
            category = category,
            metaView = category.meta,
            id_gen = category.nextGenID(),
            name_bullet = category.name_bullet,
            model = model,
        };
        model.owner = bullet;
        if (Battle.Current.hasViews) bullet.Try(static bullet => BulletView.Make(bullet));
        bullet.Init(category.goParent);
        Show(bullet, false);
        return bullet;
    }

    protected override void Show(Bullet bullet, bool shown) => bullet.view.Try(shown, static (view, shown) => view.SetActive(shown));

    /// <summary>A type of bullet that the scene uses.</summary>
    public sealed class BulletCategory
    {
        public required BulletItemConfig item;
        public required BulletViewMeta meta;
        public required string name_bullet;

        /// <summary>The asset path of <see cref="asset_model"/>.</summary>
        public required string path;

        /// <summary>The template that is copied for the view of each bullet.</summary>
        public SceneObject? asset_model;

        /// <summary>The number of bullets of this type that the pool creates in advance.</summary>
        public int initCount = 10;

        public SceneObject? goParent;

        /// <summary>The number of bullets of this type that have been created so far.</summary>
        public int nMaxGenID;

        public int nextGenID() => ++nMaxGenID;
    }
}
