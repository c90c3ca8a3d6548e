/*
 * Holds engine objects by name or in order, adding lookups that accept a null name to the standard
 * dictionary and list types.
 */
using System.Collections.Generic;
using Zorva.Engine;

namespace QVEngine.LuaType;

/// <summary>Maps names to engine objects. Setting a value for a null or empty name has no effect.</summary>
public abstract class EngineObjectDictionary<T> : Dictionary<string, T?> where T : EngineObject
{
    public int GetCount() => Count;

    public bool HasHey(string? key) => key != null && ContainsKey(key);

    /// <summary>
    /// Null means either that the name is missing or that null was stored under it; HasHey tells
    /// the two apart.
    /// </summary>
    public T? GetValue(string? key) => string.IsNullOrEmpty(key) ? null : this.GetValueOrDefault(key);

    public void SetValue(string? key, T? value)
    {
        if (!string.IsNullOrEmpty(key)) this[key] = value;
    }
}

public sealed class UObjectDictionary : EngineObjectDictionary<EngineObject>
{
    /// <summary>
    /// Builds a new list, so later changes to the dictionary don't show in it.
    /// </summary>
    public StringList GetAllKeys() => [.. Keys];

    public UObjectList GetAllValues() => [.. Values];
}

public sealed class UTransformDictionary : EngineObjectDictionary<Transform>
{
    public void ClearAll() => Clear();
}

public sealed class UObjectList : ValueList<EngineObject?>;

public sealed class UGameObjectList : ValueList<SceneObject?>
{
    public void ClearAll() => Clear();
}
