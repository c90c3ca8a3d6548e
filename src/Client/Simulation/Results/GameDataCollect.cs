namespace Game;

/// <summary>Collects statistics about each player and bot, and keeps them until the next battle starts.</summary>
public static class GameDataCollect
{
    // Scripts access the statistics under these names.
    public static ref int role_number => ref Numbers.players;
    public static ref int mode => ref Numbers.mode;
    public static ref string match_id => ref Numbers.matchID;
    public static ref long start_time => ref Numbers.start;
    public static ref long end_time => ref Numbers.end;
    public static ref int offline => ref Numbers.catchUps;
    public static ref int[] skill_joystick => ref Numbers.presses;
    public static ref int[] skill_joystick_fast => ref Numbers.taps;
    public static GameRoleData[] player_data => Numbers.roles;

    private static BattleNumbers Numbers => Battle.Current.numbers;

#pragma warning disable RS0030 // Only for the statistics, which don't affect the battle.
    private static long Now => TimeUtil.GetTimeMilliSecondL();
#pragma warning restore RS0030

    public static void StartDataCollect()
    {
        Battle.Current.numbers = new() { mode = (int)GameLogic.s_match.modeType, matchID = GameConst.matchId, start = Now };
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

    // Both methods return null if there are no statistics: for summoned and neutral creatures, and for skill slots other than 0 to 2.
    private static GameRoleData? Find(int id) => id >= 1 && id <= player_data.Length ? player_data[id - 1] : null;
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

    /// <summary>Adds a hit to the statistics of a skill. Each use of the skill counts as at most one hit.</summary>
    /// <param name="sequenceID">Identifies the use of the skill.</param>
    /// <param name="index">The skill's slot.</param>
    public static void AddSkillHit(int id, int sequenceID, int index)
    {
        if (Find(id, index) is not { } data || data.skill_record[index] is not { isHit: false } record || record.seqenceID != sequenceID) return;
        record.isHit = true;
        data.skill_hit[index]++;
    }
}
