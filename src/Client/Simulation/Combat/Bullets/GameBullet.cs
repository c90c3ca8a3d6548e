/*
 * Links the scene's bullet configuration, the pool and the list of live bullets in GameLogic.
 * LoadRes must run first, because it registers the categories that Init fills with bullets. If the
 * battle has views, the collected assets must also be loaded before Init, which fetches them by
 * path. After that, CreateBullet and DestroyBullet move bullets between the pool and the live
 * list.
 */
using System.Collections.Generic;

namespace Game;

/// <summary>Creates and removes bullets.</summary>
public sealed class GameBullet
{
    public readonly BulletPool bulletPool = new();

    /// <summary>Collects the asset files to load for the scene's bullet types.</summary>
    public void LoadRes(Dictionary<string, int> mapNames)
    {
        foreach (BulletItemConfig item in GameMain.s_gameConfig.sceneConfig.bulletConfig.listBulletItems)
        {
            if (GameMain.s_gameConfig.bulletViewMetas.Get(item.cfg_id) is not { } meta)
            {
                GameUtil.LogError($"GameBullet.LoadRes: Can not find bullet cfg id: {item.cfg_id} from meta datas !", GameUtil.CHANNEL_COMMON, true);
                // Ends the whole loop, not just this item. Categories registered so far remain,
                // but those of later items are missing, and CreateBullet returns null for them.
                return;
            }
            if (NameOf(meta, item.skin) is not { } name)
            {
                GameUtil.LogError("GameBullet.LoadRes: Wrong bullet res type !", GameUtil.CHANNEL_COMMON, true);
                return;
            }
            string path = GamePath.GetBulletPrefabPath(name);
            GameMain.AddRes(mapNames, path);
            GfxScriptObjectManager.LoadRes_BulletGSO(mapNames, name);
            // The key is meta.name, not the resource name, because CreateBullet and the pool's
            // Recovery look bullets up by it. If two items share a meta name, the later one
            // replaces the earlier.
            bulletPool.mapBulletCategory[meta.name] = new()
            {
                item = item,
                meta = meta,
                name_bullet = name,
                path = path,
                initCount = item.initCount,
                goParent = Battle.Current.MakePlace(meta.name, GameMain.s_goBulletRoot),
            };
        }
    }

    /// <summary>
    /// A Role bullet without a skin falls through to the default case and gives null, just like an
    /// unknown type.
    /// </summary>
    private static string? NameOf(BulletViewMeta meta, SkinMeta? skin)
    {
        switch (meta.type)
        {
            case BulletResType.Common: return GamePath.GetBulletCommonPrefixName() + meta.name_res;
            case BulletResType.Role when skin != null: return GamePath.GetBulletPrefixName() + GamePath.GetRoleResName(skin, meta.name_res);
            default: return null;
        }
    }

    public void Init()
    {
        // Comes before the pool is filled, since filling it already creates the views.
        if (Battle.Current.hasViews) BulletAnimator.InitAnimHash();
        initBulletPool();
    }

    public void initBulletPool() => bulletPool.Init();
    public Bullet? GetBulletFromPool(string name) => bulletPool.GetBullet(name);
    public void RecoveryBulletToPool(Bullet bullet) => bulletPool.Recovery(bullet);

    /// <summary>Creates a bullet. The caller must set its owner, configuration and position, and start its flight.</summary>
    public Bullet? CreateBullet(int metaID)
    {
        if (GameMain.s_gameConfig.bulletViewMetas.Get(metaID) is not { } meta)
        {
            GameUtil.LogError($"GameBullet.CreateBullet: Can not find bullet meta id: {metaID} from meta datas !", GameUtil.CHANNEL_COMMON, true);
            return null;
        }
        if (GetBulletFromPool(meta.name) is not { } bullet) return null;
        // Assigned on each use, because a pooled object is reused for many bullets. Its id_gen, in
        // contrast, stays the same.
        bullet.id = GameIDGen.NextBulletID();
        GameLogic.s_bullets.Add(bullet);
        return bullet;
    }

    public void DestroyBullet(Bullet bullet)
    {
        // The bullet must leave the live list when it returns to the pool. Otherwise, the next
        // CreateBullet that reuses it would add it a second time.
        GameLogic.s_bullets.Remove(bullet);
        RecoveryBulletToPool(bullet);
    }
}
