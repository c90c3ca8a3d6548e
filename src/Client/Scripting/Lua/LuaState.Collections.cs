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
