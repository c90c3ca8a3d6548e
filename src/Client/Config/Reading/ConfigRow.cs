using System;
using System.Collections.Generic;
using System.Globalization;
using QVEngine;
using Zorva.Engine;

namespace Game;

/// <summary>
/// Typed access to a row of a config table. The methods return a default value if a key is missing, and throw an exception if its value
/// has the wrong type. Most lists are treated as missing if their value isn't a table. During a <see cref="ConfigCheck"/>, the methods
/// report all such errors instead.
/// </summary>
public sealed class ConfigRow(ConfigManager tables, ConfigRow? parent, object name, LuaTable values)
{
    /// <summary>Maximum nesting depth of rows. Deeper nesting means that a table contains itself.</summary>
    private const int MaxDepth = 40;

    /// <summary>
    /// The largest integer. It replaces larger numbers, such as math.huge, and is so small that the sum of two integers can't overflow.
    /// </summary>
    private const int MaxInt = 1_000_000_000;

    private readonly int _depth = parent == null ? 0 : parent._depth + 1;

    // The keys that have been read. A ConfigCheck reports all other keys as unknown, except for "place", which the scripts add to rows.
    // Null if no check is running.
    private readonly HashSet<string>? _keysRead = tables.Check == null ? null : ["place"];

    /// <summary>The records of all tables that have been loaded so far. Used by rows that refer to other tables.</summary>
    public GameConfig Config => tables.Config;

    /// <summary>Location of the row for error messages, such as Config/Roles/Blade.lua: skills[id 1101].actions[id 1].</summary>
    public string Place
    {
        get
        {
            if (parent == null) return $"{name}";
            // If the config table was merged from several files, each row contains the name of its file and section under the key "place".
            string table = values["place"] as string ?? parent.Place;
            return table + (name is string ? $".{name}" : values["id"] is double id ? $"[id {id}]" : $"[{name}]");
        }
    }

    public int Int(string key, int absent = 0) => Int(key, absent, "an integer");

    /// <summary>
    /// Reads a time in logic frames. A check warns if it is probably in milliseconds. Matches use <see cref="Int(string, int)"/> instead,
    /// because their times can be that long.
    /// </summary>
    public int Frames(string key, int absent = 0)
    {
        int frames = Int(key, absent, "an integer (in logic frames, 15 per second)");
        tables.Check?.CheckTime(Place, key, frames);
        return frames;
    }

    private int Int(string key, int absent, string needed)
    {
        if (Value<double?>(key, "a number") is not { } number) return absent;
        number = WithoutRoundingError(number);
        if (tables.Check != null && number != Math.Floor(number)) Refuse(key, needed, number);
        return (int)Math.Clamp(number, -MaxInt, MaxInt);
    }

    /// <summary>Rounds a number if it is almost an integer. In Lua, 1.1 * 700 is 770.0000000000001, and 2.3 * 100 is 229.99999999999997.</summary>
    private static double WithoutRoundingError(double number) => Math.Abs(number - Math.Round(number)) < 1e-6 ? Math.Round(number) : number;

    public float Float(string key, float absent = 0) => (float?)Value<double?>(key, "a number") ?? absent;

    /// <summary>Reads a length or speed, given in hundredths in the tables, as a fixed-point number.</summary>
    /// <param name="isRoleSpeed">Whether this is the speed at which a role walks. A check then also warns about speeds per second.</param>
    public Fix Hundredths(string key, Fix absent = default, bool isRoleSpeed = false)
    {
        if (Value<double?>(key, "a number") is not { } number) return absent;
        number = WithoutRoundingError(number);
        if (tables.Check is { } check)
        {
            if (number is < -32767 or > 32767) Refuse(key, "from -32767 to 32767", number);
            if (isRoleSpeed) check.CheckRoleSpeed(Place, key, number);
            else check.CheckUnit(Place, key, number);
        }
        return (int)number / Fix.R;
    }

    /// <summary>Reads a value given in hundredths as a float. For rendering only, since floats aren't deterministic.</summary>
    public float FloatHundredths(string key, float absent = 0) => Float(key, absent) / Fix.IR;

    public bool Bool(string key, bool absent) => Value<bool?>(key, "true or false") ?? absent;

    public string? Text(string key) => Value<string>(key, "a string");

    public string Text(string key, string absent) => Text(key) ?? absent;

    /// <summary>Reads a colour in the format RRGGBBAA.</summary>
    public Color Colour(string key, Color absent)
    {
        string? text = Text(key);
        if (text == null) return absent;
        if (text.Length >= 8 && Color.TryParse(text.AsSpan(0, 8), out Color colour)) return colour;
        Refuse(key, "a colour such as FF8000FF", text);
        return absent;
    }

    /// <summary>Reads an enum value given as a number.</summary>
    public T Kind<T>(string key, T absent = default) where T : struct, Enum
    {
        if (Value<double?>(key, "a number") is not { } number) return absent;
        var kind = (T)Enum.ToObject(typeof(T), (int)number);
        if (tables.Check != null && !Enum.IsDefined(kind)) Refuse(key, $"a {typeof(T)}", number);
        return kind;
    }

    /// <summary>
    /// Reads an enum value given as a name. If the name is unknown, reports an error and returns the enum's last valid value.
    /// </summary>
    public T NamedKind<T>(string key, string unknown) where T : struct, Enum
    {
        string? name = Text(key);
        // The last name, Count, isn't a valid value.
        ReadOnlySpan<string> names = Enum.GetNames<T>().AsSpan()[..^1];
        int kind = names.IndexOf(name);
        if (kind < 0)
        {
            ComplainOfName(key, name, names.ToArray(), unknown, GameUtil.CHANNEL_COMMON);
            kind = names.Length - 1;
        }
        return Enum.GetValues<T>()[kind];
    }

    /// <summary>
    /// Reads the formula that calculates a value. For the value "duration", for example, the formula has the key "exp_duration". Returns
    /// null if there is no valid formula.
    /// </summary>
    public ExpressionNode? Formula(string key)
    {
        key = "exp_" + key;
        try
        {
            ExpressionNode? formula = ExpressionParser.Parse(Text(key));
            if (formula != null && tables.Check is { } check)
            {
                foreach ((string problem, string? wrong) in formula.Faults) Stop(key, wrong == null ? problem : ConfigCheck.ExplainTerm(wrong));
                foreach (string warning in formula.Warnings) check.AddWarning($"{Place}.{key}", warning);
            }
            return formula;
        }
        catch (FormatException e)
        {
            // Return null, so that the game uses the constant from the table instead of the formula.
            Complain($"{key}: {e.Message}", GameUtil.CHANNEL_SKILL);
            return null;
        }
    }

    public List<int> Ints(string key) => Items(key, "a number", static (double number) => (int)number);

    public List<float> Floats(string key) => Items(key, "a number", static (double number) => (float)number);

    public List<string> Texts(string key) => Items(key, "a string", static (string text) => text);

    /// <summary>
    /// Returns whether the row has a list with this key. A value that isn't a table is an error: see <see cref="Refuse"/>.
    /// </summary>
    public bool HasList(string key)
    {
        using LuaTable? table = Value<LuaTable>(key, "a list");
        return table != null;
    }

    /// <summary>Returns the rows of a list, in order.</summary>
    public IEnumerable<ConfigRow> Rows(string key)
    {
        using LuaTable? table = Table(key, "a list");
        if (table == null) yield break;
        var list = new ConfigRow(tables, this, key, table);
        for (int i = 1, count = list.CountItems(); i <= count; i++)
        {
            using LuaTable? row = list.AsTable(i, table[i]);
            if (row != null) yield return new ConfigRow(tables, list, i, row);
        }
    }

    /// <summary>
    /// Returns the length of the list. During a check, also reports a common mistake: a single row without its own braces, as in {a = 1}
    /// instead of {{a = 1}}. Lua treats that as an empty list.
    /// </summary>
    private int CountItems()
    {
        if (tables.Check == null) return values.Length;
        foreach ((object key, object? value) in values)
        {
            (value as LuaTable)?.Dispose();
            if (key is double) continue;
            tables.Check.Add(Place, $"must be a list of rows, each in its own braces: {name} = {{{{...}}}}");
            break;
        }
        return values.Length;
    }

    /// <summary>Returns the rows of another config table, for records whose data is in two tables.</summary>
    public IEnumerable<ConfigRow> RowsOf(string table) => tables.Rows(table);

    /// <summary>Returns all rows of this table, regardless of their keys, in the order of Lua's <c>next</c>.</summary>
    public IEnumerable<ConfigRow> Rows()
    {
        foreach ((object key, object? value) in values)
        {
            using LuaTable? row = AsTable(key, value);
            if (row != null) yield return new ConfigRow(tables, this, key, row);
        }
    }

    /// <summary>Reads a nested record. Returns null if the key is missing.</summary>
    public T? Record<T>(string key) where T : class, IConfigRecord, new()
    {
        using LuaTable? table = Value<LuaTable>(key, "a table");
        return table == null ? null : new ConfigRow(tables, this, key, table).Record<T>();
    }

    /// <summary>Reads a nested record. Returns an empty one if the key is missing or isn't a table.</summary>
    public T RecordOrNew<T>(string key) where T : IConfigRecord, new()
    {
        using LuaTable? table = Table(key, "a table");
        return table == null ? new T() : new ConfigRow(tables, this, key, table).Record<T>();
    }

    public T Record<T>() where T : IConfigRecord, new() => Fill(new T());

    public T Fill<T>(T record) where T : IConfigRecord
    {
        if (_depth > MaxDepth) throw new ConfigException(PlaceOfEffect(), "contains itself");
        record.Read(this);
        if (tables.Check is { } check) Check(check, record);
        return record;
    }

    /// <summary>Reads the records of a list, sorted by ID.</summary>
    public List<T> Records<T>(string key) where T : BaseData, IConfigRecord, new()
    {
        var records = new List<T>();
        foreach (ConfigRow row in Rows(key)) records.Add(row.Record<T>());
        RecordSort.ById(records);
        return records;
    }

    /// <summary>Reads all records of a table, and sorts them by <paramref name="order"/>.</summary>
    public List<T> AllRecordsBy<T>(string key, Func<T, int> order) where T : IConfigRecord, new()
    {
        List<T> records = RecordsInOrder<T>(key);
        RecordSort.By(records, order);
        return records;
    }

    /// <summary>Reads all records of a table, in the order in which Lua's <c>next</c> returns them.</summary>
    public List<T> RecordsInOrder<T>(string key) where T : IConfigRecord, new()
    {
        var records = new List<T>();
        using LuaTable? table = Value<LuaTable>(key, "a list");
        if (table == null) return records;
        foreach (ConfigRow row in new ConfigRow(tables, this, key, table).Rows()) records.Add(row.Record<T>());
        return records;
    }

    /// <summary>Reads a required table of the form { [id] = weight }, in the order of Lua's <c>next</c>.</summary>
    public IEnumerable<(int Id, int Weight)> Weights(string key)
    {
        const string Needed = "a table from ids to weights";
        object? value = Read(key);
        using var table = value as LuaTable;
        if (table == null)
        {
            Refuse(key, Needed, value);
            yield break;
        }
        foreach ((object id, object? weight) in table)
        {
            if (id is double number && weight is double share) yield return ((int)number, (int)share);
            else Refuse($"{key}.{id}", "a weight", weight);
        }
    }

    /// <summary>Reports an error that doesn't prevent the row from being loaded.</summary>
    /// <param name="remedy">
    /// Message for modders, reported instead of <paramref name="problem"/> when the tables are checked for errors.
    /// </param>
    public void Complain(string problem, string channel, string? remedy = null)
    {
        if (tables.Check is { } check) check.Add(Place, remedy ?? problem);
        else GameUtil.LogError(problem, channel, true);
    }

    /// <summary>Reports an unknown name. During a check, also suggests the most similar known name.</summary>
    /// <param name="problem">Start of the log message, to which the name is appended.</param>
    public void ComplainOfName(string key, string? name, IEnumerable<string> names, string problem, string channel)
    {
        if (tables.Check is { } check) check.Add(Place, $"{key}: unknown name \"{name}\"{NearestName.Offer(name ?? "", names)}");
        else GameUtil.LogError(problem + name, channel, true);
    }

    /// <summary>
    /// Handles a value that has the wrong type or is out of range. Reports it if the tables are being checked for errors, otherwise throws
    /// an exception.
    /// </summary>
    public void Refuse(object key, string needed, object? found)
    {
        string value = found switch
        {
            null => "nil",
            string text => $"\"{text}\"",
            bool flag => flag ? "true" : "false",
            double number => number.ToString(CultureInfo.InvariantCulture),
            LuaFunction => "a function: add () after its name to call it",
            _ => "a table",
        };
        Stop(key, $"must be {needed}, not {value}");
    }

    /// <summary>
    /// Handles an error that prevents loading. Reports it if the tables are being checked for errors, otherwise throws an exception.
    /// </summary>
    public void Stop(object key, string problem)
    {
        string place = key is string ? $"{Place}.{key}" : $"{Place}[{key}]";
        if (tables.Check is not { } check) throw new ConfigException(place, problem);
        check.Add(place, problem);
    }

    private void Check(ConfigCheck check, object record)
    {
        Dictionary<string, double?> numbers = [];
        check.Remember(record, Place, numbers);
        foreach ((object key, object? value) in values)
        {
            (value as LuaTable)?.Dispose();
            numbers[$"{key}"] = value as double?;
            if (key is not string text) check.Add(Place, $"{key}: unknown key");
            else if (!_keysRead!.Contains(text)) check.Add(Place, $"{key}: unknown key{NearestName.Offer(text, _keysRead)}");
        }
    }

    private object? Read(string key)
    {
        _keysRead?.Add(key);
        return values[key];
    }

    /// <summary>
    /// Reads a value of the given type. If the key is missing, returns the type's default value. A value of another type is an error: see
    /// <see cref="Refuse"/>.
    /// </summary>
    private T? Value<T>(string key, string needed)
    {
        object? value = Read(key);
        if (value is T found) return found;
        if (value != null) Refuse(key, needed, value);
        return default;
    }

    /// <summary>Reads a table. Values of other types are treated as missing, but reported during a check.</summary>
    private LuaTable? Table(string key, string needed) => tables.Check == null ? Read(key) as LuaTable : Value<LuaTable>(key, needed);

    /// <summary>
    /// Returns the location of the effect that contains this row, or of the outermost one if effects are nested. An outermost effect has
    /// depth 5: table (0), skill (1), actions (2), action (3), effects (4), effect (5).
    /// </summary>
    private string PlaceOfEffect() => _depth > 5 ? parent!.PlaceOfEffect() : Place;

    private LuaTable? AsTable(object key, object? value)
    {
        if (value is not LuaTable) Refuse(key, "a table", value);
        return value as LuaTable;
    }

    private List<TItem> Items<TValue, TItem>(string key, string needed, Func<TValue, TItem> convert)
    {
        var items = new List<TItem>();
        using LuaTable? table = Table(key, "a list");
        if (table == null) return items;
        for (int i = 1, count = new ConfigRow(tables, this, key, table).CountItems(); i <= count; i++)
        {
            object? value = table[i];
            if (value is TValue item) items.Add(convert(item));
            else Refuse($"{key}[{i}]", needed, value);
        }
        return items;
    }
}
