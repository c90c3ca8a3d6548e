using System;
using System.Collections.Generic;

namespace Game;

/// <summary>A bullet type and the number of instances to create before the battle.</summary>
public sealed class BulletItemConfig
{
    public int cfg_id;

    /// <summary>Skin of the role that uses the bullet. If several roles use it, this is the skin of the first one.</summary>
    public SkinMeta? skin;

    public int initCount;
}

/// <summary>All types of bullets that can be fired in the current battle.</summary>
public sealed class BulletConfig
{
    private const int MaxInitialCount = 10;

    public List<BulletItemConfig> listBulletItems = [];
    public Dictionary<int, BulletItemConfig> mapBulletItems = [];

    public void AddBulletItem(int bulletID, SkinMeta skin, int count)
    {
        if (!mapBulletItems.TryGetValue(bulletID, out BulletItemConfig? item))
        {
            item = new() { cfg_id = bulletID, skin = skin };
            listBulletItems.Add(item);
            mapBulletItems.Add(bulletID, item);
        }
        item.initCount = Math.Min(item.initCount + count, MaxInitialCount);
    }

    public void Clear()
    {
        listBulletItems.Clear();
        mapBulletItems.Clear();
    }
}
