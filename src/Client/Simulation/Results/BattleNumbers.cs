namespace Game;

/// <summary>What is counted in one battle. Scripts read it as <see cref="GameDataCollect"/>.</summary>
public sealed class BattleNumbers
{
    /// <summary>Players, without bots.</summary>
    public int players;
    public int mode;
    public string matchID = "";

    // Milliseconds since 1970; the end is 0 until then.
    public long start, end;

    /// <summary>How often the battle was caught up with.</summary>
    public int catchUps;

    /// <summary>How often the buttons of skills 1 to 3 were pressed.</summary>
    public int[] presses = new int[3];

    /// <summary>How often they were only tapped, so that the skill aimed by itself.</summary>
    public int[] taps = new int[3];

    /// <summary>The role with id n is at n - 1.</summary>
    public readonly GameRoleData[] roles = [new(), new(), new(), new(), new(), new()];
}
