using System;
using System.Runtime.CompilerServices;
using QVEngine.LuaType;

namespace Game;

/// <summary>
/// Reads and writes the values in an event's context without allocating. Numbers may be stored as int or enum, and roles as objects or ids.
/// Reading a missing key returns a default value.
/// </summary>
public static class ContextValues
{
    private const int MinBoxed = -1;

    // Boxed integers from -1 to 4095, created in advance to avoid allocations. Nearly all ids, angles and frame counts are in this range.
    private static readonly object[] s_boxes = new object[4097];
    private static readonly object s_true = true;
    private static readonly object s_false = false;

    static ContextValues()
    {
        for (int i = 0; i < s_boxes.Length; i++) s_boxes[i] = i + MinBoxed;
    }

    public static object Box(int value) =>
        (uint)(value - MinBoxed) < (uint)s_boxes.Length ? s_boxes[value - MinBoxed] : value;

    public static void SetInt(this ObjectDictionary context, string key, int value) => context[key] = Box(value);

    public static void SetBool(this ObjectDictionary context, string key, bool value) => context[key] = value ? s_true : s_false;

    public static void SetEnum<T>(this ObjectDictionary context, string key, T value) where T : struct, Enum =>
        context[key] = EnumBoxes<T>.Of(value);

    public static int GetInt(this ObjectDictionary? context, string key, int missing = 0)
    {
        if (context == null || !context.TryGetValue(key, out object? value)) return missing;
        return value switch
        {
            int number => number,
            Enum => Unsafe.Unbox<int>(value),
            BaseData data => data.id,
            _ => missing,
        };
    }

    public static bool TryGetInt(this ObjectDictionary? context, string key, out int value)
    {
        value = 0;
        if (context == null || !context.TryGetValue(key, out object? found) || found is not (int or Enum or BaseData)) return false;
        value = context.GetInt(key);
        return true;
    }

    /// <summary>Returns the role stored under a key, either directly or by its id.</summary>
    public static Role? GetRole(this ObjectDictionary? context, string key)
    {
        if (context == null || !context.TryGetValue(key, out object? value)) return null;
        return value as Role ?? (context.TryGetInt(key, out int id) ? GameLogic.s_roles.Get(id) : null);
    }

    /// <summary>Returns the value of a key, or the default value if it is missing or has another type. Converts integers to enums.</summary>
    public static T? Get<T>(this ObjectDictionary? context, string key)
    {
        if (context == null || !context.TryGetValue(key, out object? value)) return default;
        if (value is T found) return found;
        if (typeof(T).IsEnum && value is int number) return Unsafe.As<int, T>(ref number);
        return default;
    }

    private static class EnumBoxes<T> where T : struct, Enum
    {
        private static readonly object?[] s_boxes = new object?[64];

        public static object Of(T value)
        {
            int number = Unsafe.As<T, int>(ref value);
            return (uint)number < (uint)s_boxes.Length ? s_boxes[number] ??= value : value;
        }
    }
}
