using System;
using System.Collections.Generic;
using QVEngine;
using Zorva.Engine;

namespace Game;

/// <summary>
/// A table of the scripts as records read it: by key, with a default for what is absent. A value of the wrong kind ends
/// the loading.
/// </summary>
public sealed class ConfigRow(ConfigManager tables, ConfigRow? parent, object name, LuaTable values)
{
    // Only noted while the tables are checked.
    private readonly HashSet<string>? _keysRead = tables.Check == null ? null : ["file"];

    /// <summary>For records that refer to others: those must be loaded by then.</summary>
    public GameConfig Config => tables.Config;

    /// <summary>Where the row stands, such as Config/Roles/Blade.lua: SkillConfig[id 1101].actions[id 1].</summary>
    public string Place
    {
        get
        {
            if (parent == null) return $"{name}";
            string place = parent.Place + (name is string ? $".{name}" : values["id"] is double id ? $"[id {id}]" : $"[{name}]");
            return values["file"] is string file ? $"{file}: {place}" : place;
        }
    }

    public bool Has(string key)
    {
        object? value = Value(key);
        (value as LuaTable)?.Dispose();
        return value != null;
    }

    public int Int(string key, int absent = 0) => Number(key) is { } number ? (int)number : absent;

    public float Float(string key, float absent = 0) => Number(key) is { } number ? (float)number : absent;

    /// <summary>A length or speed, which the row gives in hundredths.</summary>
    public Fix Hundredths(string key, Fix absent = default)
    {
        if (Number(key) is not { } number) return absent;
        if (tables.Check != null && number is < -32767 or > 32767) throw Wrong(key, "from -32767 to 32767");
        return (int)number / Fix.R;
    }

    /// <summary>Only for what is drawn.</summary>
    public float FloatHundredths(string key, float absent = 0) => Float(key, absent) / Fix.IR;

    public bool Bool(string key, bool absent) => Value(key) switch
    {
        null => absent,
        bool flag => flag,
        _ => throw Wrong(key, "true or false"),
    };

    public string? Text(string key) => Value(key) switch
    {
        null => null,
        string text => text,
        _ => throw Wrong(key, "a text"),
    };

    public string Text(string key, string absent) => Text(key) ?? absent;

    /// <summary>RRGGBBAA in hexadecimal digits.</summary>
    public Color Colour(string key, Color absent)
    {
        string? text = Text(key);
        if (text == null) return absent;
        return text.Length >= 8 && Color.TryParse(text.AsSpan(0, 8), out Color colour) ? colour : throw Wrong(key, "a colour like FF8000FF");
    }

    /// <summary>The formula that may stand in place of a number, under its key with exp_ in front.</summary>
    public ExpressionNode? Formula(string key)
    {
        key = "exp_" + key;
        try
        {
            return ExpressionParser.Parse(Text(key));
        }
        catch (FormatException e)
        {
            throw new ConfigException($"{Place}.{key}", e.Message, e);
        }
    }

    public List<int> Ints(string key) => Items(key, "a number", static (double number) => (int)number);

    public List<float> Floats(string key) => Items(key, "a number", static (double number) => (float)number);

    public List<string> Texts(string key) => Items(key, "a text", static (string text) => text);

    /// <summary>The rows of a list. There are none when the key is absent or holds no table.</summary>
    public IEnumerable<ConfigRow> Rows(string key)
    {
        if (List(key) is not { } table) yield break;
        using (table)
        {
            var list = new ConfigRow(tables, this, key, table);
            for (int i = 1, count = table.Length; i <= count; i++)
            {
                using LuaTable row = list.AsTable(i, table[i]);
                yield return new ConfigRow(tables, list, i, row);
            }
        }
    }

    /// <summary>The rows of this table, in the order of Lua's <c>next</c>, whatever their keys.</summary>
    public IEnumerable<ConfigRow> Rows()
    {
        foreach ((object key, object? value) in values)
        {
            using LuaTable row = AsTable(key, value);
            yield return new ConfigRow(tables, this, key, row);
        }
    }

    /// <summary>Nothing when the key is absent.</summary>
    public T? Record<T>(string key) where T : class, IConfigRecord, new()
    {
        object? value = Value(key);
        if (value == null) return null;
        using LuaTable table = AsTable(key, value);
        return new ConfigRow(tables, this, key, table).Record<T>();
    }

    public T Record<T>() where T : IConfigRecord, new() => Fill(new T());

    public T Fill<T>(T record) where T : IConfigRecord
    {
        record.Read(this);
        if (tables.Check is { } check) Check(check, record);
        return record;
    }

    /// <summary>The records of a list, by ascending id.</summary>
    public List<T> Records<T>(string key) where T : BaseData, IConfigRecord, new() => RecordsBy<T>(key, static record => record.id);

    public List<T> RecordsBy<T>(string key, Func<T, int> order) where T : IConfigRecord, new()
    {
        var records = new List<T>();
        foreach (ConfigRow row in Rows(key)) records.Add(row.Record<T>());
        RecordSort.By(records, order);
        return records;
    }

    /// <summary>The records of a table, whatever its keys, in the order of Lua's <c>next</c>.</summary>
    public List<T> RecordsInOrder<T>(string key) where T : IConfigRecord, new()
    {
        var records = new List<T>();
        object? value = Value(key);
        if (value == null) return records;
        using LuaTable table = AsTable(key, value);
        foreach (ConfigRow row in new ConfigRow(tables, this, key, table).Rows()) records.Add(row.Record<T>());
        return records;
    }

    /// <summary>Pairs of an id and a weight, in the order of Lua's <c>next</c>. The key must hold a table.</summary>
    public IEnumerable<(int Id, int Weight)> Weights(string key)
    {
        using LuaTable table = AsTable(key, Value(key));
        foreach ((object id, object? weight) in table)
        {
            if (id is not double number || weight is not double share) throw Wrong(key, "a table from ids to weights");
            yield return ((int)number, (int)share);
        }
    }

    /// <summary>A kind by its name. One that there isn't is told and counts as the last kind.</summary>
    public T Kind<T>(string key, string unknown) where T : struct, Enum
    {
        string? name = Text(key);
        // The last name is Count, which is no kind.
        ReadOnlySpan<string> names = Enum.GetNames<T>().AsSpan()[..^1];
        int kind = names.IndexOf(name);
        if (kind < 0)
        {
            Complain(unknown + name, GameUtil.CHANNEL_COMMON);
            kind = names.Length - 1;
        }
        return Enum.GetValues<T>()[kind];
    }

    /// <summary>Tells what can be read but isn't right.</summary>
    public void Complain(string problem, string channel)
    {
        if (tables.Check is { } check) check.Add(Place, problem);
        else GameUtil.LogError(problem, channel, true);
    }

    public ConfigException Wrong(string key, string needed) => new($"{Place}.{key}", $"must be {needed}, not {values[key] ?? "nothing"}");

    private void Check(ConfigCheck check, object record)
    {
        check.Remember(record, Place);
        foreach ((object key, object? value) in values)
        {
            (value as LuaTable)?.Dispose();
            if (key is not string text || !_keysRead!.Contains(text)) check.Add(Place, $"{key}: means nothing here");
        }
    }

    private object? Value(string key)
    {
        _keysRead?.Add(key);
        return values[key];
    }

    /// <summary>Anything else than a table counts as an empty list, but is told while the tables are checked.</summary>
    private LuaTable? List(string key)
    {
        object? value = Value(key);
        if (value is not (null or LuaTable)) tables.Check?.Add($"{Place}.{key}", $"must be a list, not {value}");
        return value as LuaTable;
    }

    private double? Number(string key) => Value(key) switch
    {
        null => null,
        double number => number,
        _ => throw Wrong(key, "a number"),
    };

    private LuaTable AsTable(object key, object? value) =>
        value as LuaTable ?? throw new ConfigException(key is string ? $"{Place}.{key}" : $"{Place}[{key}]", $"must be a table, not {value ?? "nothing"}");

    private List<TItem> Items<TValue, TItem>(string key, string needed, Func<TValue, TItem> convert)
    {
        var items = new List<TItem>();
        if (List(key) is not { } table) return items;
        using (table)
        {
            for (int i = 1, count = table.Length; i <= count; i++)
                items.Add(table[i] is TValue value ? convert(value) : throw Wrong(key, $"a list in which each item is {needed}"));
        }
        return items;
    }
}
