using System.Collections.Generic;

namespace Game;

/// <summary>The header of a replay. Contains everything that is needed to set up the same battle again.</summary>
public sealed class ReplayInfo
{
    public int configHash;
    /// <summary>The <see cref="BattleVersion"/> of the recording client. 0 in old replays, which don't contain it.</summary>
    public int battleVersion;
    public string playerName = "";
    public string sceneName = "";
    public string serverName = "";
    public string netType = "";
    public long seed;
    public int aiStillNum;
    public int aiAttackNum;
    public int aiGreedyNum;
    public int aiTimidNum;
    public int matchID;
    public string fightID = "";

    // Set by scripts after a desync.
    public int errorFrame;
    public string errorRoleSort = "";

    /// <summary>The URL to which the replay is uploaded after a desync.</summary>
    public string errorLogUrl = "";

    public readonly List<ReplayPlayer> list = [];

    public void Clear()
    {
        configHash = battleVersion = aiStillNum = aiAttackNum = aiGreedyNum = aiTimidNum = matchID = errorFrame = 0;
        seed = 0;
        playerName = sceneName = serverName = netType = fightID = errorRoleSort = errorLogUrl = "";
        list.Clear();
    }

    public void AddPlayer(int id, int cfgID, string name, int teamID, bool isPlayer)
    {
        list.Add(new() { id = id, cfg_id = cfgID, name = name, team_id = teamID, isPlayer = isPlayer });
        if (isPlayer) playerName = name;
    }

    public int GetPlayerCount() => list.Count;
    public ReplayPlayer GetPlayerByIndex(int index) => list[index];
}

public sealed class ReplayPlayer
{
    public int id;
    public int cfg_id;
    public string name = "";
    public int team_id;

    /// <summary>Whether this is the player whose client recorded the battle.</summary>
    public bool isPlayer;
}
