using System.Collections.Generic;

namespace Game;

/// <summary>A neutral creature. It only uses passive skills, and is pooled after its death.</summary>
public sealed class Neutral : Role
{
    /// <summary>The spawn point where the creature appeared.</summary>
    public DynamicGeneraterUnit? home;

    /// <summary>Adds the asset files that creatures of this type need.</summary>
    public static void LoadRes(Dictionary<string, int> mapNames, RoleItemConfig item) => LoadResByMeta(mapNames, item.metaSkin, false);

    /// <summary>Initializes the creature's skills, without those that the game mode gives to players and bots.</summary>
    public override void initSkills(RoleMeta meta)
    {
        initSkill(meta);
        initSkillPassive(meta, false);
    }
}
