using System.Collections.Generic;

namespace Game;

/// <summary>What a replay says about its battle: enough to build it again.</summary>
public sealed class ReplayInfo
{
    public int configHash;
    /// <summary>The <see cref="BattleVersion"/>; 0 in replays from before there was one.</summary>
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

    // Set by scripts, after clients disagreed.
    public int errorFrame;
    public string errorRoleSort = "";

    /// <summary>Where the replay of such a battle goes.</summary>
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

    /// <summary>Played on the machine that recorded the battle.</summary>
    public bool isPlayer;
}
