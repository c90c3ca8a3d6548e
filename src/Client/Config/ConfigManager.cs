using System;
using System.Collections.Generic;
using QVEngine;

namespace Game;

/// <summary>Loads the config tables, which are global variables of the scripts, into the records of <see cref="GameConfig"/>.</summary>
/// <param name="scripts">The Lua state with the tables. Defaults to the client's own.</param>
/// <param name="check">Collects errors in the tables. If null, they are logged or cause an exception.</param>
public sealed class ConfigManager(GameConfig config, LuaState? scripts = null, ConfigCheck? check = null)
{
    internal GameConfig Config => config;
    internal ConfigCheck? Check => check;

    /// <summary>
    /// Loads all tables except those for holes and texts. The order matters: skins refer to roles, and skills to aiming indicators.
    /// </summary>
    /// <exception cref="ConfigException">A table is missing or contains an invalid value.</exception>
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

    /// <summary>Loads the hole types. Only needed for maps with holes.</summary>
    public void loadHoleMetas() => Load(config.holeMetas, "zorva_cfg.hole_cfg");

    public void loadKVMetas() => Load(config.kvMetas, "zorva_cfg.kv_cfg");

    /// <summary>Returns a hash of the tables that must be identical on all clients of a battle. Also stored in replays.</summary>
    public int GetHash() =>
        config.roleMetas.GetHash() ^ config.holeMetas.GetHash() ^ config.dynamicMetas.GetHash()
        ^ config.bulletViewMetas.GetHash() ^ config.generateRuleMetas.GetHash()
        ^ config.skillPassiveMetas.GetHash() ^ config.skillMetas.GetHash() ^ config.skillToolMetas.GetHash();

    /// <param name="isWhole">
    /// Returns whether a record is complete. Incomplete records are skipped. Their errors were already reported when they were read.
    /// </param>
    private void Load<T>(BaseDataManager<T> records, string table, Predicate<T>? isWhole = null) where T : BaseData, IConfigRecord, new()
    {
        foreach (ConfigRow row in Rows(table))
        {
            T record = row.Record<T>();
            if (isWhole != null && !isWhole(record)) continue;
            if (records.Has(record.id)) check?.Add(row.Place, "id: must be unique, but another row has the same id");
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
            Check?.Remember(prefabs, row.Place, []);
        }
    }

    internal IEnumerable<ConfigRow> Rows(string path)
    {
        using LuaTable table = (scripts ?? EngineSystem.Instance!.LuaScriptManager.LuaState).Get(path) as LuaTable
            ?? throw new ConfigException(path, "the table is missing");
        foreach (ConfigRow row in new ConfigRow(this, null, path, table).Rows()) yield return row;
    }
}
