using System;
using System.Collections.Generic;
using System.Reflection;

namespace QVEngine;

/// <summary>
/// Implements operations on arrays, dictionaries and structs that Lua scripts need, but for which .NET has no suitable methods.
/// </summary>
internal static class ScriptItems
{
    public static MethodInfo Method(string name, params Type[] types)
    {
        MethodInfo method = typeof(ScriptItems).GetMethod(name)!;
        return types.Length == 0 ? method : method.MakeGenericMethod(types);
    }

    public static T Element<T>(T[] array, int index) => array[index];

    public static void SetElement<T>(T[] array, int index, T value) => array[index] = value;

    /// <summary>Returns the value of a key. Returns null for a missing key, so that scripts get nil, as from a Lua table.</summary>
    public static object? Lookup<TKey, TValue>(IDictionary<TKey, TValue> map, TKey key) =>
        map.TryGetValue(key, out TValue? value) ? value : null;

    public static T Zero<T>() where T : struct => default;

    public static bool AreEqual(object a, object b) => a.Equals(b);
}
