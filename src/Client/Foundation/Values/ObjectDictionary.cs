using System;
using System.Collections.Generic;

namespace QVEngine.LuaType;

/// <summary>A dictionary for the parameters of events, skills, effects and notifications.</summary>
public sealed class ObjectDictionary() : ValueDictionary<object?>(null)
{
    /// <summary>Returns a shallow copy. The copy's <see cref="ValueDictionary{T}.name"/> is empty.</summary>
    public ObjectDictionary Copy() => Transform(this);

    public static ObjectDictionary Transform(object? obj)
    {
        if (obj is not Dictionary<string, object?> source)
            throw new ArgumentException($"Only a map from text to any value can become an ObjectDictionary, not {obj?.GetType().Name ?? "nothing"}.");

        var copy = new ObjectDictionary();
        foreach ((string key, object? value) in source) copy.Add(key, value);
        return copy;
    }
}
