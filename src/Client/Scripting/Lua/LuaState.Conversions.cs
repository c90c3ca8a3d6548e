using System;
using System.Collections;
using System.Collections.Generic;
using System.Globalization;
using System.Linq;
using System.Reflection;
using static QVEngine.LuaNative;

namespace QVEngine;

// What a value of Lua can stand for where the client expects a type of its own.
public sealed unsafe partial class LuaState
{
    /// <summary>The cost of an argument that doesn't suit its parameter at all.</summary>
    internal const int CannotRead = 1000;

    private static readonly Dictionary<Type, MethodInfo?> s_fromWholeNumber = [];

    /// <summary>How far a value is from what a parameter asks for: 0 is the very type. Overloads are chosen by it.</summary>
    internal int CostOfReading(nint L, int index, Type type)
    {
        Type target = Nullable.GetUnderlyingType(type) ?? type;
        switch (lua_type(L, index))
        {
            case None: return type.IsValueType && target == type ? CannotRead : 6;
            case Nil: return type.IsValueType && target == type ? CannotRead : 1;
            case LuaNative.Boolean: return target == typeof(bool) ? 0 : CostAs<bool>(target);
            case Number: return CostOfNumber(lua_tonumber(L, index), target);
            case LuaNative.String:
                if (target == typeof(string)) return 0;
                if (target == typeof(char)) return lua_objlen(L, index) == 1 ? 2 : CannotRead;
                return target == typeof(byte[]) ? 3 : CostAs<string>(target);
            case Table:
                if (target == typeof(LuaTable)) return 0;
                return CollectionFor(target) != null ? 2 : CostAs<LuaTable>(target);
            case Function:
                if (target == typeof(LuaFunction)) return 0;
                return target.IsSubclassOf(typeof(Delegate)) ? 1 : CostAs<LuaFunction>(target);
            case Userdata:
                object? value = ObjectAt(L, index);
                if (value?.GetType() == target) return 0;
                return !target.IsInstanceOfType(value) ? CannotRead : target == typeof(object) ? 5 : target.IsInterface ? 2 : 1;
            default: return CannotRead;
        }
    }

    /// <summary>The same for what a params array takes in.</summary>
    internal int CostOfRest(nint L, int index, Type array)
    {
        int last = lua_gettop(L);
        if (index == last && array.IsInstanceOfType(ObjectAt(L, index))) return 0;
        int cost = 10;
        for (; index <= last; index++) cost += CostOfReading(L, index, array.GetElementType()!);
        return cost;
    }

    private static int CostAs<T>(Type target) => target.IsAssignableFrom(typeof(T)) ? 5 : CannotRead;

    private static int CostOfNumber(double number, Type target)
    {
        bool whole = number == Math.Truncate(number);
        TypeCode code = Type.GetTypeCode(target);
        switch (code)
        {
            case TypeCode.Double: return 1;
            case TypeCode.Single: return 2;
            case TypeCode.String: return 6;
            case >= TypeCode.SByte and <= TypeCode.UInt64:
                if (!Holds(code, number)) return CannotRead;
                if (target.IsEnum) return whole ? 3 : CannotRead;
                return !whole ? 4 : code == TypeCode.Int32 ? 0 : 3;
            default:
                return whole && Holds(TypeCode.Int32, number) && FromWholeNumber(target) != null ? 3 : CostAs<double>(target);
        }
    }

    /// <summary>What a type of whole numbers can hold. The upper limit itself is too large.</summary>
    private static (double Least, double Limit) RangeOf(TypeCode wholeType)
    {
        int place = wholeType - TypeCode.SByte;
        double count = Math.ScaleB(1, 8 << place / 2);
        return place % 2 == 0 ? (-count / 2, count / 2) : (0, count);
    }

    private static bool Holds(TypeCode wholeType, double number)
    {
        (double least, double limit) = RangeOf(wholeType);
        return number >= least && number < limit;
    }

    /// <summary>The value as the type wants it.</summary>
    private object? Convert(nint L, int index, Type type)
    {
        Type target = Nullable.GetUnderlyingType(type) ?? type;
        if (CostOfReading(L, index, type) >= CannotRead) throw Unfit(L, index, target);
        switch (lua_type(L, index))
        {
            case LuaNative.Boolean: return lua_toboolean(L, index) != 0;
            case Number: return ConvertNumber(L, index, target);
            case LuaNative.String:
                string text = TextAt(L, index)!;
                if (target == typeof(char)) return text[0];
                return target == typeof(byte[]) ? BytesAt(L, index) : text;
            case Table when CollectionFor(target) is { } collection:
                try
                {
                    return Fill(L, index, collection);
                }
                catch (BadArgument e)
                {
                    throw new BadArgument(index, "in the table " + e.Message);
                }
            case Function when target.IsSubclassOf(typeof(Delegate)): return FunctionAt(L, index).As(target);
            default: return ValueAt(L, index);
        }
    }

    private static object ConvertNumber(nint L, int index, Type target)
    {
        double number = lua_tonumber(L, index);
        if (target == typeof(string)) return TextAt(L, index)!;
        if (target.IsEnum) return Enum.ToObject(target, (long)number);
        switch (Type.GetTypeCode(target))
        {
            case TypeCode.Double: return number;
            case TypeCode.Single: return (float)number;
            case >= TypeCode.SByte and <= TypeCode.UInt64:
                return System.Convert.ChangeType(Math.Truncate(number), target);
        }
        if (FromWholeNumber(target) is { } conversion) return conversion.Invoke(null, [(int)number])!;
        // Where any value will do, the client reads whole numbers as int.
        if (number == (int)number) return (int)number;
        return number;
    }

    /// <summary>The conversion that the client's own code uses to write 5 for a Fix, if the type has one.</summary>
    private static MethodInfo? FromWholeNumber(Type type)
    {
        if (!s_fromWholeNumber.TryGetValue(type, out MethodInfo? conversion))
            s_fromWholeNumber[type] = conversion = type.GetMethod("op_Implicit", [typeof(int)]);
        return conversion;
    }

    /// <summary>The collection that a table of Lua becomes for a parameter of this type, or none.</summary>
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

    private static byte[] BytesAt(nint L, int index)
    {
        nuint size;
        byte* first = lua_tolstring(L, index, &size);
        return new ReadOnlySpan<byte>(first, checked((int)size)).ToArray();
    }

    private BadArgument Unfit(nint L, int index, Type type)
    {
        string given = lua_type(L, index) switch
        {
            Nil or None => "nothing",
            LuaNative.Boolean => "a boolean",
            Number => "the number " + lua_tonumber(L, index).ToString(CultureInfo.InvariantCulture),
            LuaNative.String => $"the text '{TextAt(L, index)}'",
            Table => "a table",
            Function => "a function",
            _ => ObjectAt(L, index) is { } value ? ScriptTypes.NameOf(value.GetType()) : "a value that only Lua knows",
        };
        string needed = Type.GetTypeCode(type) switch
        {
            _ when type.IsSubclassOf(typeof(Delegate)) => "a function",
            _ when type.IsEnum => "a " + ScriptTypes.NameOf(type),
            TypeCode.Object => "a " + ScriptTypes.NameOf(type),
            TypeCode.Boolean => "a boolean",
            TypeCode.String or TypeCode.Char => "a text",
            _ when lua_type(L, index) == Number => $"a number that an {type.Name} can hold",
            _ => "a number",
        };
        return new BadArgument(index, $"{needed} is needed, not {given}");
    }

    private sealed class BadArgument(int index, string message) : Exception(message)
    {
        public int Index => index;
    }
}
