using System;
using System.Collections.Generic;
using System.Linq;
using QVEngine;

namespace Game;

/// <summary>
/// Validates the config tables for modders. Reports all errors at once: values that can't be loaded, unknown keys, and IDs and
/// numbers that would cause problems in a battle.
/// </summary>
public sealed partial class ConfigCheck
{
    private readonly List<string> _problems = [];
    private readonly List<string> _warnings = [];
    private readonly Dictionary<object, string> _places = [];

    /// <summary>The keys that each record has in its table. The values are null if they aren't numbers.</summary>
    private readonly Dictionary<object, Dictionary<string, double?>> _values = [];

    private ConfigCheck() { }

    /// <summary>Loads and checks the config tables. Returns one line per error, with file, row and key.</summary>
    /// <param name="config">Receives the loaded tables.</param>
    /// <param name="assetExists">Returns whether an asset exists. If null, assets aren't checked.</param>
    /// <param name="warnings">Receives one line for each setting that is valid, but probably not what the modder intended.</param>
    public static List<string> Run(LuaState scripts, GameConfig config, Predicate<string>? assetExists = null, List<string>? warnings = null)
    {
        var check = new ConfigCheck();
        var tables = new ConfigManager(config, scripts, check);
        try
        {
            tables.Load();
            tables.loadHoleMetas();
            check.CheckWorld(config);
            check.CheckModes(config);
            check.CheckSkills(config);
            if (assetExists != null) check.CheckAssets(config, assetExists);
        }
        catch (ConfigException e)
        {
            check._problems.Add(e.Message);
        }
        warnings?.AddRange(check._warnings);
        return check._problems;
    }

    /// <summary>Adds an error. Ignores repeated errors, and errors that only result from a misspelt key that was already reported.</summary>
    internal void Add(string place, string problem)
    {
        string line = $"{place}: {problem}";
        if (!_problems.Contains(line) && !IsMisspelt(place, problem)) _problems.Add(line);
    }

    internal void AddWarning(string place, string problem) => _warnings.Add($"{place}: {problem}");

    internal void Remember(object record, string place, Dictionary<string, double?> values) => (_places[record], _values[record]) = (place, values);

    private void Expect(bool right, object record, string problem)
    {
        if (!right) Add(_places[record], problem);
    }

    private void Warn(bool doubtful, object record, string problem)
    {
        string line = $"{_places[record]}: {problem}";
        // If the value is in units, that is the cause of its other problems, too.
        if (doubtful && !IsMisspelt(_places[record], problem) && !_inUnits.Exists(line.StartsWith)) _warnings.Add(line);
    }

    /// <summary>Returns whether the problem results from a misspelt key that has already been reported.</summary>
    private bool IsMisspelt(string place, string problem)
    {
        string meant = $": did you mean \"{problem.Split(':')[0]}\"?";
        return _problems.Exists(known => known.StartsWith(place + ": ", StringComparison.Ordinal) && known.EndsWith(meant, StringComparison.Ordinal));
    }

    private void ExpectIds<T>(BaseDataManager<T> records, IEnumerable<int> ids, object record, string key) where T : BaseData
    {
        foreach (int id in ids) Expect(records.Has(id), record, $"{key}: unknown id {id}");
    }

    /// <summary>
    /// Checks that the IDs in a list are unique. Lists are sorted by ID, so duplicates would be in an unpredictable order.
    /// </summary>
    private void ExpectOwnIds<T>(List<T> records) where T : BaseData
    {
        for (int i = 1; i < records.Count; i++) Expect(records[i].id != records[i - 1].id, records[i], "id: must be unique within the list");
    }

    /// <summary>Checks that names are unique, because object pools are keyed by name.</summary>
    private void ExpectOwnNames<T>(BaseDataManager<T> records) where T : BaseData
    {
        var names = new HashSet<string>();
        foreach (T record in records.All()) Expect(names.Add(record.name), record, $"name: must be unique, but another row is also named \"{record.name}\"");
    }

    private void CheckWorld(GameConfig config)
    {
        ExpectOwnNames(config.dynamicMetas);
        ExpectOwnNames(config.holeMetas);
        ExpectOwnNames(config.bulletViewMetas);

        foreach (RoleMeta role in config.roleMetas.All().Concat(config.summonMetas.All()))
        {
            ExpectIds(config.skillMetas, role.skill, role, "skill");
            ExpectIds(config.skillPassiveMetas, role.passive_skill, role, "passive_skill");
            Expect(role.skill.Count <= 3, role, "skill: must be at most 3 skills, one for each button");
            Expect(role.hp_max is > 0 and <= 100000, role, "hp_max: must be from 1 to 100000");
            Expect(role.radius > 0 && role.radius <= 1, role, "radius: must be from 1 to 100 (hundredths of a unit), or the role can walk through walls");
        }

        foreach (WorldObjectMeta thing in (WorldObjectMeta[])[.. config.roleMetas.All(), .. config.summonMetas.All(), .. config.dynamicMetas.All(), .. config.holeMetas.All()])
        {
            if (_values[thing].GetValueOrDefault("scale") is > 0 and < 10 and var scale) Warn(true, thing, $"scale: is in percent: write {scale * 100:0} for {scale} times the size");
        }

        foreach (DynamicMeta item in config.dynamicMetas.All())
        {
            if (item.type == DynamicItemType.Role) ExpectIds(config.skinMetas, [item.skin_id], item, "skin_id");
            if (item.type == DynamicItemType.Star) Expect(item.star_power > 0, item, "star_power: must be above 0");
        }
    }
}
