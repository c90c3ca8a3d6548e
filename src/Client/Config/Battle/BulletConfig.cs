using System;
using System.Collections.Generic;

namespace Game;

/// <summary>A kind of bullet, and how many of it are made ready before the battle.</summary>
public sealed class BulletItemConfig
{
    public int cfg_id;

    /// <summary>Of the role that was the first to name it.</summary>
    public SkinMeta? skin;

    public int initCount;
}

/// <summary>What the skills of the roles shoot.</summary>
public sealed class BulletConfig
{
    private const int MostAtFirst = 10;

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
        item.initCount = Math.Min(item.initCount + count, MostAtFirst);
    }

    public void Clear()
    {
        listBulletItems.Clear();
        mapBulletItems.Clear();
    }
}
