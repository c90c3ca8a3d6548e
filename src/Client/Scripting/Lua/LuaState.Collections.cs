using System;
using System.Collections;
using System.Collections.Generic;
using System.Linq;
using static QVEngine.LuaNative;

namespace QVEngine;

// Converts Lua tables to .NET lists, arrays and dictionaries.
public sealed unsafe partial class LuaState
{
    /// <summary>
    /// Returns the collection type to create when a Lua table is passed to a parameter of this type, or null if that isn't possible.
    /// </summary>
    private static Type? CollectionFor(Type type)
    {
        if (type.IsArray) return type;
        if (!type.IsAbstract) return type.IsAssignableTo(typeof(IList)) || type.IsAssignableTo(typeof(IDictionary)) ? type : null;
        Type[] items = type.GetGenericArguments();
        Type? collection = items.Length switch
        {
            1 => typeof(List<>).MakeGenericType(items),
            2 => typeof(Dictionary<,>).MakeGenericType(items),
            _ => null,
        };
        return type.IsAssignableFrom(collection) ? collection : null;
    }

    /// <summary>Returns whether a method may add or remove entries of a collection of this type.</summary>
    internal static bool IsResizable(Type type) => !type.IsArray && (type.IsAssignableTo(typeof(IList)) || type.IsAssignableTo(typeof(IDictionary)));

    /// <summary>
    /// Returns the entries of a collection that was created from the table at a stack index. Returns null if the script hasn't passed a
    /// table. The stubs of methods that may change the collection call this before the method, and <see cref="WriteBack"/> after it.
    /// </summary>
    internal static List<(object Key, object? Value)>? EntriesOfTable(nint L, int index, object? collection) =>
        collection == null || lua_type(L, index) != Table ? null : EntriesOf(collection);

    private static List<(object Key, object? Value)> EntriesOf(object collection)
    {
        List<(object, object?)> entries = [];
        if (collection is IDictionary map)
        {
            foreach (DictionaryEntry entry in map) entries.Add((entry.Key, entry.Value));
        }
        else
        {
            foreach (object? item in (IList)collection) entries.Add((entries.Count + 1, item));
        }
        return entries;
    }

    /// <summary>If a method has changed a collection that was created from a table, changes the table accordingly.</summary>
    internal void WriteBack(nint L, int index, object? collection, List<(object Key, object? Value)>? before)
    {
        if (before == null) return;
        List<(object Key, object? Value)> now = EntriesOf(collection!);
        if (now.SequenceEqual(before)) return;
        var old = before.ToDictionary(entry => entry.Key, entry => entry.Value);
        foreach ((object key, object? value) in now)
        {
            if (!old.Remove(key, out object? oldValue) || !Equals(value, oldValue)) Set(key, value);
        }
        foreach (object removed in old.Keys) Set(removed, null);

        void Set(object key, object? value)
        {
            PushValue(L, key);
            PushValue(L, value);
            lua_rawset(L, index);
        }
    }

    private object ToCollection(nint L, int index, Type type)
    {
        try
        {
            return Fill(L, index, type);
        }
        catch (BadArgument e)
        {
            throw new BadArgument(index, "in the table " + e.Message);
        }
    }

    private object Fill(nint L, int index, Type type)
    {
        using var table = new LuaTable(this, Reference(L, index));
        if (type.IsArray)
        {
            Type item = type.GetElementType()!;
            var array = Array.CreateInstance(item, table.Length);
            for (int i = 0; i < array.Length; i++) array.SetValue(Element(L, table, i + 1, item), i);
            return array;
        }

        object collection = Activator.CreateInstance(type)!;
        Type items = type.GetInterfaces().First(i => i.IsGenericType && i.GetGenericTypeDefinition() == typeof(ICollection<>)).GetGenericArguments()[0];
        if (collection is IList list)
        {
            for (int i = 1, length = table.Length; i <= length; i++) list.Add(Element(L, table, i, items));
            return list;
        }

        var map = (IDictionary)collection;
        Type[] keyAndValue = items.GetGenericArguments();
        using LuaTable pairs = PairsOf(table);
        for (int i = 1, length = pairs.Length; i < length; i += 2)
            map[Element(L, pairs, i, keyAndValue[0])!] = Element(L, pairs, i + 1, keyAndValue[1]);
        return map;
    }

    private object? Element(nint L, LuaTable table, int number, Type type)
    {
        table.Push(L);
        lua_rawgeti(L, -1, number);
        object? value = Convert(L, lua_gettop(L), type);
        lua_settop(L, -3);
        return value;
    }
}
