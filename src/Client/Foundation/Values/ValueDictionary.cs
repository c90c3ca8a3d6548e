using System.Collections.Generic;

namespace QVEngine.LuaType;

/// <summary>
/// A dictionary with string keys, for data that scripts and the client exchange. It is enumerated in insertion order, except that a new
/// key takes the place of a removed one.
/// </summary>
public abstract class ValueDictionary<T>(T missing) : Dictionary<string, T>
{
    /// <summary>A label for scripts. The client doesn't use it.</summary>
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

    /// <summary>Appends all keys to one list and all values to another, in the same order.</summary>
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
