using System;

namespace Game;

/// <summary>Counts what each player does in the battle. The numbers stay until the next one begins.</summary>
public static class GameDataCollect
{
    private const int MostRoles = 6;

    /// <summary>Players, without bots.</summary>
    public static int role_number;
    public static int mode;
    public static string match_id = "";

    // Milliseconds since 1970; the end is 0 until then.
    public static long start_time;
    public static long end_time;

    /// <summary>How often the battle was caught up with.</summary>
    public static int offline;

    /// <summary>How often the buttons of skills 1 to 3 were pressed.</summary>
    public static int[] skill_joystick = new int[3];

    /// <summary>How often they were only tapped, so that the skill aimed by itself.</summary>
    public static int[] skill_joystick_fast = new int[3];

    /// <summary>The role with id n is at n - 1.</summary>
    public static readonly GameRoleData[] player_data = [new(), new(), new(), new(), new(), new()];

    private static long Now => DateTimeOffset.UtcNow.ToUnixTimeMilliseconds();

    public static void StartDataCollect()
    {
        role_number = offline = 0;
        mode = (int)GameLogic.s_match.modeType;
        match_id = GameConst.matchId;
        start_time = Now;
        end_time = 0;
        Array.Clear(skill_joystick);
        Array.Clear(skill_joystick_fast);
        foreach (GameRoleData data in player_data) data.Clear();
        for (int i = 0; i < GameLogic.s_roles.RoleCount; i++)
        {
            Role role = GameLogic.s_roles.GetByIndex(i)!;
            if (Find(role.id) is not { } data) continue;
            data.is_ai = role.IsAI();
            if (!data.is_ai) role_number++;
            data.role_id = role.config.cfg_id;
            data.role_index = role.id;
            data.group_index = role.model.TeamID;
        }
    }

    public static void EndDataCollect() => end_time = Now;

    public static GameRoleData GetPlayerDataByIndex(int index) => player_data[index];

    // Creatures are nobody.
    private static GameRoleData? Find(int id) => id is >= 1 and <= MostRoles ? player_data[id - 1] : null;
    private static GameRoleData? Find(int id, int skill) => skill is >= 0 and < 3 ? Find(id) : null;

    public static void AddKill(int id)
    {
        if (Find(id) is { } data) data.kill++;
    }

    public static void AddDeath(int id)
    {
        if (Find(id) is { } data) data.death++;
    }

    public static void AddStarCommit(int id)
    {
        if (Find(id) is { } data) data.star_commit++;
    }

    public static void AddClimb(int id)
    {
        if (Find(id) is { } data) data.climb++;
    }

    public static void AddDive(int id)
    {
        if (Find(id) is { } data) data.dive++;
    }

    public static void AddStarPowerData(int id, int value)
    {
        if (Find(id) is not { } data) return;
        if (value > 0) data.star_power_collect += value;
        else data.star_power_lose += value;
    }

    public static void AddSkillTimes(int id, int skillIndex)
    {
        if (Find(id, skillIndex) is { } data) data.skill_times[skillIndex]++;
    }

    public static void BeginSkill(int id, int sequenceID, int index)
    {
        if (Find(id, index)?.skill_record[index] is { } record) (record.seqenceID, record.isHit) = (sequenceID, false);
    }

    /// <summary>The skill has hurt somebody; further hits of the same use don't count.</summary>
    /// <param name="index">Its slot.</param>
    public static void AddSkillHit(int id, int sequenceID, int index)
    {
        if (Find(id, index) is not { } data || data.skill_record[index] is not { isHit: false } record || record.seqenceID != sequenceID) return;
        record.isHit = true;
        data.skill_hit[index]++;
    }
}
