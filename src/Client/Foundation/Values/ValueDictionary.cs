using System.Collections.Generic;

namespace QVEngine.LuaType;

/// <summary>
/// A map from text that scripts and the client pass to each other. Keys are listed in the order of their slots: a new
/// key takes the slot freed last, else a new one behind all others; a replaced value keeps its key's slot.
/// </summary>
public abstract class ValueDictionary<T>(T missing) : Dictionary<string, T>
{
    /// <summary>A label for scripts; nothing in the client reads it.</summary>
    public string name = "";

    public int GetCount() => Count;

    public bool HasHey(string key) => ContainsKey(key);

    public T GetValue(string key) => TryGetValue(key, out T? value) ? value : missing;

    public void SetValue(string key, T value) => this[key] = value;

    public void GetKeys(StringList keys)
    {
        keys.Clear();
        foreach (string key in Keys) keys.Add(key);
    }

    /// <summary>Appends to both lists, so that an item of one belongs to the same item of the other.</summary>
    public void GetKeyValues(StringList keys, ValueList<T> values)
    {
        foreach ((string key, T value) in this)
        {
            keys.Add(key);
            values.Add(value);
        }
    }
}

public sealed class StringStringDictionary() : ValueDictionary<string?>(null)
{
    public void AddLua(string key, string? value) => Add(key, value);
}

public sealed class StringIntDictionary() : ValueDictionary<int>(-1);

public sealed class StringFloatDictionary() : ValueDictionary<float>(-1);
