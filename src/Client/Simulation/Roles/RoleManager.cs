using System.Collections.Generic;

namespace Game;

/// <summary>The roles of the battle: players and bots first, then creatures and whoever was called.</summary>
public partial class RoleManager : WorldObjectManager<Role>
{
    /// <summary>The role of whoever plays on this machine.</summary>
    public Role? player;
    public int playerId;

    /// <summary>How many players and bots there are.</summary>
    public int RoleCount;

    /// <summary>Of players and bots; lists the id and the hash of each.</summary>
    public int GetHash(List<int> hashes)
    {
        int all = 0;
        for (int i = 0; i < RoleCount && i < list.Count; i++)
        {
            int hash = list[i].GetHash();
            hashes.Add(list[i].id);
            hashes.Add(hash);
            all ^= hash;
        }
        return all;
    }
}
