using System;

namespace Game;

/// <summary>A role's statistics for the battle.</summary>
public sealed class GameRoleData
{
    /// <summary>The last use of a skill, and whether it has hit. Needed to count only the first hit of each use.</summary>
    public sealed class SkillRecord
    {
        public int seqenceID;
        public bool isHit;
    }

    public int role_id;
    public int role_index;
    public int group_index;
    public bool is_ai;
    public int kill;
    public int death;

    // One entry per skill, for skills 1 to 3.
    public readonly int[] skill_times = new int[3];
    public readonly int[] skill_hit = new int[3];
    public readonly SkillRecord[] skill_record = [new(), new(), new()];

    public int star_power_collect;

    /// <summary>Lost star power, as a negative number.</summary>
    public int star_power_lose;
    public int star_commit;
    public int climb;
    public int dive;

    /// <summary>Resets everything except for the team (<see cref="group_index"/>). Called by scripts.</summary>
    public void Clear()
    {
        role_id = role_index = kill = death = star_power_collect = star_power_lose = star_commit = climb = dive = 0;
        is_ai = false;
        Array.Clear(skill_times);
        Array.Clear(skill_hit);
        foreach (SkillRecord record in skill_record) (record.seqenceID, record.isHit) = (0, false);
    }
}
