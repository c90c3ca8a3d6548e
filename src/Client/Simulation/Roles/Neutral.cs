using System.Collections.Generic;

namespace Game;

/// <summary>A creature that belongs to nobody. It acts through its passive skills only, and is used again after its death.</summary>
public sealed class Neutral : Role
{
    /// <summary>The square of the schedule that it came to.</summary>
    public DynamicGeneraterUnit? home;

    /// <summary>Names the files that a creature of that kind needs.</summary>
    public static void LoadRes(Dictionary<string, int> mapNames, RoleItemConfig item) => LoadResByMeta(mapNames, item.metaSkin, false);

    /// <summary>The mode's own skills are for those who play it.</summary>
    public override void initSkills(RoleMeta meta)
    {
        initSkill(meta);
        initSkillPassive(meta, false);
    }
}
