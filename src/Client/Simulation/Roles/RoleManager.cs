using System;
using System.Collections.Generic;
using System.Text;

namespace Game;

/// <summary>
/// The roles of the battle. Those who fight for the result come first: players, then bots. Creatures follow them, as they
/// come and go.
/// </summary>
public partial class RoleManager : WorldObjectManager<Role>
{
    // Their creatures count up from here.
    public const int c_nNeutralIDStart = 1000;
    public const int c_nSummonIDStart = 2000;

    // Filled and emptied within one call.
    private static readonly List<Neutral> s_tempNeutrals = [];
    private static readonly List<Summon> s_tempSummons = [];

    /// <summary>The role of whoever plays on this machine.</summary>
    public Role? player;
    public int playerId;

    /// <summary>For the scripts, once only one is left.</summary>
    public Role? winner;

    /// <summary>How many players and bots there are.</summary>
    public int RoleCount { get; set; }

    public int NeutralCount => CountOf<Neutral>();
    public int SummonCount => CountOf<Summon>();

    /// <summary>How many of them have lives left; the dead who come back count.</summary>
    public int AliveCount
    {
        get
        {
            int alive = 0;
            for (int i = 0; i < Fighters; i++)
            {
                if (list[i].model.Life > 0) alive++;
            }
            return alive;
        }
    }

    private int Fighters => Math.Min(RoleCount, list.Count);

    private int CountOf<T>() where T : Role
    {
        int count = 0;
        for (int i = RoleCount; i < list.Count; i++)
        {
            if (list[i] is T) count++;
        }
        return count;
    }

    public bool IsPlayer(int id) => id == playerId;
    public bool IsTeammate(int teamID) => player != null && player.model.TeamID == teamID;

    public override void Add(Role role)
    {
        base.Add(role);
        if (!role.IsPlayer()) return;
        player = role;
        playerId = role.id;
    }

    public void RemoveAllNeutrals()
    {
        Collect(s_tempNeutrals);
        foreach (Neutral neutral in s_tempNeutrals) GameMain.s_gameRole.DestroyNeutral(neutral);
        s_tempNeutrals.Clear();
    }

    public void RemoveAllSummons()
    {
        Collect(s_tempSummons);
        foreach (Summon summon in s_tempSummons)
        {
            summon.view.Try(static view => view.SetActive(false));
            Remove(summon);
        }
        s_tempSummons.Clear();
    }

    private void Collect<T>(List<T> found) where T : Role
    {
        found.Clear();
        foreach (Role role in list)
        {
            if (role is T creature) found.Add(creature);
        }
    }

    /// <summary>The first who has lives left has won.</summary>
    public void SetWinner()
    {
        for (int i = 0; i < Fighters; i++)
        {
            if (list[i].model.Life <= 0) continue;
            winner = list[i];
            winner.Rank = 1;
            return;
        }
    }

    public override void Simulate()
    {
        foreach (Role role in walk.Backward(list))
        {
            role.Try(static role => role.Simulate());
            role.view.Try(static view => view.CheckActive());
        }
    }

    public override void AfterReconnect()
    {
        foreach (Role role in walk.Backward(list)) role.view.Try(static view => view.AfterReconnect());
    }

    /// <summary>Of players and bots; lists the id and the hash of each.</summary>
    public int GetHash(List<int> l)
    {
        int all = 0;
        for (int i = 0; i < Fighters; i++)
        {
            int hash = list[i].GetHash();
            l.Add(list[i].id);
            l.Add(hash);
            all ^= hash;
        }
        return all;
    }

    public override StringBuilder GetHashString(StringBuilder sb)
    {
        sb.Append("{roles=");
        for (int i = 0; i < Fighters; i++) list[i].GetHashString(sb.Append('{')).Append("},");
        return sb.Append('}');
    }

    /// <summary>Appends how the fight stands for players and bots.</summary>
    internal StringBuilder GetFightString(StringBuilder sb)
    {
        sb.Append("{fight=");
        for (int i = 0; i < Fighters; i++) list[i].GetFightString(sb.Append('{')).Append("},");
        return sb.Append('}');
    }
}
