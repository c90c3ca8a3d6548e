namespace Game;

/// <summary>Which fight it is, and on which server.</summary>
public sealed class CommonConfig
{
    public string serverName = "";
    public string netType = "";
    public int matchID;
    public string fightID = "";

    /// <summary>Every client draws the battle's random numbers from it.</summary>
    public long seed;

    public void Clear()
    {
        serverName = netType = fightID = "";
        matchID = 0;
        seed = 0;
    }
}
