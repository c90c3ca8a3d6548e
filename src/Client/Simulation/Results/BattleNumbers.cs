namespace Game;

/// <summary>The statistics of one battle. Scripts read them through <see cref="GameDataCollect"/>.</summary>
public sealed class BattleNumbers
{
    /// <summary>The number of human players.</summary>
    public int players;
    public int mode;
    public string matchID = "";

    // The battle's start and end, in milliseconds since 1970. The end is 0 until the battle has ended.
    public long start, end;

    /// <summary>The number of times that the client had to catch up after losing its connection.</summary>
    public int catchUps;

    /// <summary>For each of the skills 1 to 3: how often the local player pressed its button.</summary>
    public int[] presses = new int[3];

    /// <summary>For each of the skills 1 to 3: how often the local player only tapped its button, without aiming manually.</summary>
    public int[] taps = new int[3];

    /// <summary>The statistics of each player and bot, indexed by role id minus 1.</summary>
    public readonly GameRoleData[] roles = [new(), new(), new(), new(), new(), new()];
}
