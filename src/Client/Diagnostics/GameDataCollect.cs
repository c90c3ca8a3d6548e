namespace Game;

/// <summary>Counts what each player did in the battle.</summary>
public static partial class GameDataCollect
{
    public static void AddKill(int id) { }
    public static void AddDeath(int id) { }
    public static void AddStarCommit(int id) { }
    public static void AddStarPowerData(int id, int value) { }
}
