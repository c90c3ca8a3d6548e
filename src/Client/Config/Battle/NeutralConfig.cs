using System.Collections.Generic;

namespace Game;

/// <summary>A type of neutral creature. <see cref="count"/> of them are created in advance.</summary>
public sealed class NeutralItemConfig
{
    public int skin_id;
    public int cfg_id;
    public int count;
}

/// <summary>The types of neutral creatures in the current battle, one type for each skin.</summary>
public sealed class NeutralConfig
{
    public List<RoleItemConfig> listRoleItems = [];
    public Dictionary<int, NeutralItemConfig> mapNeutral2Count = [];

    /// <summary>Adds one to the number of creatures with this skin that are created in advance.</summary>
    public void AddNeutralItem(int skin_id)
    {
        if (mapNeutral2Count.TryGetValue(skin_id, out NeutralItemConfig? known))
        {
            known.count++;
            return;
        }
        if (GameMain.s_gameConfig.skinMetas.Get(skin_id) is not { } skin)
        {
            GameUtil.LogError($"NeutralConfig.AddNeutralItem: Can not find skin meta id: [{skin_id}] from meta datas !", GameUtil.CHANNEL_COMMON, true);
            return;
        }
        mapNeutral2Count.Add(skin_id, new() { skin_id = skin_id, cfg_id = skin.role_id, count = 1 });
        listRoleItems.Add(new() { cfg_id = skin.role_id, skin_id = skin_id, name = skin.role_char ?? "", roleType = RoleType.Neutral });
    }

    public int GetNeutralCount(int skin_id) => mapNeutral2Count.GetValueOrDefault(skin_id)?.count ?? 0;

    public void Clear()
    {
        listRoleItems.Clear();
        mapNeutral2Count.Clear();
    }
}
