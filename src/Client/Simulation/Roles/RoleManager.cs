using System;
using System.Collections.Generic;
using System.Text;

namespace Game;

/// <summary>
/// All roles in the battle, in this order: players, bots, creatures.
/// </summary>
public partial class RoleManager : WorldObjectManager<Role>
{
    // Ids of creatures are counted up from these values: the first neutral creature has the id 1001, the first summon 2001.
    public const int c_nNeutralIDStart = 1000;
    public const int c_nSummonIDStart = 2000;

    // Temporary lists, reused to avoid allocations.
    private static readonly List<Neutral> s_tempNeutrals = [];
    private static readonly List<Summon> s_tempSummons = [];

    /// <summary>The local player's role, or the first bot if only bots take part in the battle.</summary>
    public Role? player;
    public int playerId;

    /// <summary>The winner of a "Last one standing" battle. Read by scripts.</summary>
    public Role? winner;

    /// <summary>The number of players and bots.</summary>
    public int RoleCount { get; set; }

    public int NeutralCount => CountOf<Neutral>();
    public int SummonCount => CountOf<Summon>();

    /// <summary>The number of players and bots with lives left, including dead ones that will respawn.</summary>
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

    public override void Remove(Role? role)
    {
        if (role != null && Has(role.id)) role.model.LeaveBattle();
        base.Remove(role);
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

    /// <summary>Sets the winner: the first player or bot that still has lives.</summary>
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

    public override void AfterReconnect()
    {
        foreach (Role role in walk.Backward(list)) role.view.Try(static view => view.AfterReconnect());
    }

    /// <summary>Returns the combined state hash of all players and bots.</summary>
    /// <param name="l">Receives two entries for each role: its id and its hash.</param>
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

    /// <summary>Appends the state of all players and bots, to help find the cause of a desync.</summary>
    internal StringBuilder GetFightString(StringBuilder sb)
    {
        sb.Append("{fight=");
        for (int i = 0; i < Fighters; i++) list[i].GetFightString(sb.Append('{')).Append("},");
        return sb.Append('}');
    }
}
