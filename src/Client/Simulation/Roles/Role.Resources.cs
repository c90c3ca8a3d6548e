/*
 * Collects asset paths into the caller's mapNames by walking from a skin to its materials,
 * components and summons, then through its role meta to the active and passive skills. LoadRes
 * adds the game mode's passives on top. Missing skins, metas and table entries are skipped without
 * an error.
 */
using System.Collections.Generic;

namespace Game;

// Finds out which asset files a role needs, so that they can be loaded before the battle.
public partial class Role
{
    /// <summary>
    /// Needs config to be set first, since both the skin and IsPlayer() are read from it.
    /// </summary>
    public void LoadRes(Dictionary<string, int> mapNames)
    {
        LoadResByMeta(mapNames, config.metaSkin, IsPlayer());
        if (config.metaSkin is not { } skin) return;
        // Mirrors initSkillPassive, which gives these mode passives to players and bots; neutral
        // creatures call LoadResByMeta directly and so skip them.
        foreach (int skillID in GameLogic.s_match.modeMeta?.passives ?? []) LoadPassiveRes(mapNames, skillID, skin, false);
    }

    public static void LoadResByMeta(Dictionary<string, int> mapNames, SkinMeta? skin, bool isPlayer)
    {
        if (skin == null) return;
        GameMain.AddRes(mapNames, skin.path_role_prefab);
        Add(skin.path_role_mats);
        // A component without an entry yields null, which Add treats as an empty list.
        foreach (string component in skin.name_components) Add(skin.path_components_mats.GetValueOrDefault(component));
        foreach (string summon in skin.name_summons)
        {
            GameMain.AddRes(mapNames, skin.path_summons_prefabs.GetValueOrDefault(summon));
            Add(skin.path_summons_mats.GetValueOrDefault(summon));
        }
        GfxScriptObjectManager.LoadRes_RoleGSO(mapNames, skin.name_role);

        if (skin.role_meta is { } meta) LoadSkillRes(mapNames, meta, skin, isPlayer, false);

        void Add(IEnumerable<string>? paths)
        {
            foreach (string path in paths ?? []) GameMain.AddRes(mapNames, path);
        }
    }

    protected static void LoadSkillRes(Dictionary<string, int> mapNames, RoleMeta meta, SkinMeta skin, bool isPlayer, bool isSummon)
    {
        GameConfig config = GameMain.s_gameConfig;
        foreach (int skillID in meta.skill)
        {
            if (config.skillMetas.Get(skillID) is { } skill) RoleSkill.LoadResByMeta(mapNames, skill, skin, isPlayer, isSummon);
        }
        foreach (int skillID in meta.passive_skill) LoadPassiveRes(mapNames, skillID, skin, isSummon);
    }

    private static void LoadPassiveRes(Dictionary<string, int> mapNames, int skillID, SkinMeta skin, bool isSummon)
    {
        if (GameMain.s_gameConfig.skillPassiveMetas.Get(skillID) is { } skill) RoleSkillBase.LoadResByMeta(mapNames, skill, skin, isSummon);
    }
}
