namespace Game;

/// <summary>Counts what each player did in the battle.</summary>
public static partial class GameDataCollect
{
    /// <summary>How often the buttons of skills 1 to 3 were pressed.</summary>
    public static int[] skill_joystick = new int[3];

    /// <summary>How often they were only tapped, so that the skill aimed by itself.</summary>
    public static int[] skill_joystick_fast = new int[3];

    /// <summary>How often the battle was caught up with.</summary>
    public static int offline;

    public static void StartDataCollect() { }
    public static void EndDataCollect() { }
    public static void BeginSkill(int id, int sequenceID, int index) { }
    public static void AddClimb(int id) { }
    public static void AddDive(int id) { }
    public static void AddSkillTimes(int id, int skillIndex) { }

    /// <summary>The skill has hurt somebody; further hits of the same use don't count.</summary>
    /// <param name="index">Its slot.</param>
    public static void AddSkillHit(int id, int sequenceID, int index) { }
    public static void AddKill(int id) { }
    public static void AddDeath(int id) { }
    public static void AddStarCommit(int id) { }
    public static void AddStarPowerData(int id, int value) { }
}
