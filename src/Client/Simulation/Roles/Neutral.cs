using System.Collections.Generic;

namespace Game;

/// <summary>A neutral creature. Nobody controls it, so only its passive skills are used. It returns to its pool after its death.</summary>
public sealed class Neutral : Role
{
    /// <summary>The creature's spawn point.</summary>
    public DynamicGeneraterUnit? home;

    /// <summary>Registers the asset files of a neutral creature for loading.</summary>
    public static void LoadRes(Dictionary<string, int> mapNames, RoleItemConfig item) => LoadResByMeta(mapNames, item.metaSkin, false);

    /// <summary>Initializes the creature's own skills. Unlike players and bots, it doesn't get the game mode's passive skills.</summary>
    public override void initSkills(RoleMeta meta)
    {
        initSkill(meta);
        initSkillPassive(meta, false);
    }
}
