namespace Game;

/// <summary>Identifies the current battle and its server.</summary>
public sealed class CommonConfig
{
    public string serverName = "";
    public string netType = "";
    public int matchID;
    public string fightID = "";

    /// <summary>Seed of the battle's random numbers, the same for all clients.</summary>
    public long seed;

    public void Clear()
    {
        serverName = netType = fightID = "";
        matchID = 0;
        seed = 0;
    }
}
