using System;
using System.Collections.Generic;
using QVEngine;

namespace Game;

/// <summary>Reads the tables that the scripts define into the records of <see cref="GameConfig"/>.</summary>
/// <param name="scripts">Where the tables are; the client's own scripts when absent.</param>
/// <param name="check">Gets all complaints, in place of the log.</param>
public sealed class ConfigManager(GameConfig config, LuaState? scripts = null, ConfigCheck? check = null)
{
    internal GameConfig Config => config;
    internal ConfigCheck? Check => check;

    /// <summary>
    /// Reads all tables but those of holes and texts. The order matters: skins name roles, and skills name shapes of
    /// aiming.
    /// </summary>
    /// <exception cref="ConfigException">A table is missing or holds something that can't be read.</exception>
    public void Load()
    {
        Load(config.modeMetas.jediModeMetas, "zorva_cfg.jedimode_cfg");
        Load(config.modeMetas.starModeMetas, "zorva_cfg.starmode_cfg");
        Load(config.matchMetas, "zorva_cfg.match_cfg");
        Load(config.generateRuleMetas, "zorva_cfg.gen_rule_cfg");
        LoadGfxPrefabs();
        Load(config.roleMetas, "zorva_cfg.role_cfg");
        Load(config.summonMetas, "zorva_cfg.summon_cfg");
        Load(config.dynamicMetas, "zorva_cfg.dynamic_cfg");
        Load(config.bulletViewMetas, "zorva_cfg.bullet_cfg");
        Load(config.skinMetas, "zorva_cfg.skin_cfg", static skin => skin.role_meta != null);
        Load(config.skillOpMetas, "zorva_cfg.skillop_cfg");
        Load(config.skillOpTexMetas, "zorva_cfg.skillop_tex_cfg");
        Load(config.skillGlobalMetas, "GlobalSkillConfig");
        Load(config.skillPassiveMetas, "PassiveSkillConfig");
        Load(config.skillMetas, "SkillConfig");
        Load(config.skillToolMetas, "ToolSkillConfig");
    }

    /// <summary>Maps with holes need them.</summary>
    public void loadHoleMetas() => Load(config.holeMetas, "zorva_cfg.hole_cfg");

    public void loadKVMetas() => Load(config.kvMetas, "zorva_cfg.kv_cfg");

    /// <summary>What players of one battle must have in common. Replays store it.</summary>
    public int GetHash() =>
        config.roleMetas.GetHash() ^ config.holeMetas.GetHash() ^ config.dynamicMetas.GetHash()
        ^ config.bulletViewMetas.GetHash() ^ config.generateRuleMetas.GetHash()
        ^ config.skillPassiveMetas.GetHash() ^ config.skillMetas.GetHash() ^ config.skillToolMetas.GetHash();

    /// <param name="isWhole">Leaves out records that miss what they are made of, which they have told.</param>
    private void Load<T>(BaseDataManager<T> records, string table, Predicate<T>? isWhole = null) where T : BaseData, IConfigRecord, new()
    {
        foreach (ConfigRow row in Rows(table))
        {
            T record = row.Record<T>();
            if (isWhole != null && !isWhole(record)) continue;
            if (records.Has(record.id)) check?.Add(row.Place, "id: another row has it");
            records.Add(record);
        }
        records.Sort();
    }

    private void LoadGfxPrefabs()
    {
        foreach (ConfigRow row in Rows("zorva_cfg.gfx_cfg"))
        {
            if (row.Text("name") is not { } name) continue;
            if (!row.HasList("prefabs")) row.Refuse("prefabs", "a list of effects", null);
            var prefabs = new List<string?>();
            foreach (ConfigRow prefab in row.Rows("prefabs")) prefabs.Add(prefab.Text("name"));
            config.gfxPrefabMetas.AddGfxPrefabs(name, prefabs);
            Check?.Remember(prefabs, row.Place);
        }
    }

    internal IEnumerable<ConfigRow> Rows(string path)
    {
        using LuaTable table = (scripts ?? EngineSystem.Instance!.LuaScriptManager.LuaState).Get(path) as LuaTable
            ?? throw new ConfigException(path, "there is no such table");
        foreach (ConfigRow row in new ConfigRow(this, null, path, table).Rows()) yield return row;
    }
}
