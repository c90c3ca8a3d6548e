using System.Collections.Generic;

namespace Game;

/// <summary>A type of summoned creature and the number of instances that the battle needs.</summary>
public sealed class SummonItemConfig
{
    public int cfg_id;

    /// <summary>Config ID of the role that can summon this creature. If there are several such roles, this is the first one.</summary>
    public int role_cfg_id;

    public int count;
    public SummonMeta? meta;
    public RoleItemConfig? config;
}

/// <summary>The creatures that the skills of the current battle's roles can summon.</summary>
public sealed class SummonConfig
{
    public List<SummonItemConfig> listSummonItems = [];
    public Dictionary<int, SummonItemConfig> mapSummonItems = [];

    /// <summary>The creatures that each role can summon. The keys are the config IDs of the roles.</summary>
    public Dictionary<int, List<SummonItemConfig>> mapRole2SummonItems = [];

    /// <param name="skin">Skin of the summoning role.</param>
    public void AddSummonItem(int summonCfgID, int count, SkinMeta skin)
    {
        if (!mapSummonItems.TryGetValue(summonCfgID, out SummonItemConfig? item))
        {
            if (GameMain.s_gameConfig.summonMetas.Get(summonCfgID) is not { } meta)
            {
                GameUtil.LogError($"SummonConfig.AddSummonItem: Can not find summon cfg id: [{summonCfgID}] from meta datas !", GameUtil.CHANNEL_COMMON, true);
                return;
            }
            item = new()
            {
                cfg_id = summonCfgID,
                role_cfg_id = skin.role_id,
                meta = meta,
                config = new() { name = meta.name, skin_id = skin.id, cfg_id = summonCfgID, roleType = RoleType.Summon },
            };
            item.config.Init();
            item.config.metaSkin = skin.OfSummon(meta);
            listSummonItems.Add(item);
            mapSummonItems.Add(summonCfgID, item);
        }
        item.count += count;
        if (!mapRole2SummonItems.TryGetValue(skin.role_id, out List<SummonItemConfig>? called)) mapRole2SummonItems.Add(skin.role_id, called = []);
        if (!called.Contains(item)) called.Add(item);
    }

    public void Clear()
    {
        listSummonItems.Clear();
        mapSummonItems.Clear();
        mapRole2SummonItems.Clear();
    }
}
