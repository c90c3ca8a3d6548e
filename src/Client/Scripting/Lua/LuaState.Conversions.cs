using System;
using System.Collections;
using System.Collections.Generic;
using System.Globalization;
using System.Reflection;
using static QVEngine.LuaNative;

namespace QVEngine;

// Conversion of Lua values to .NET parameter types, with costs for overload resolution.
public sealed unsafe partial class LuaState
{
    // The costs of converting a Lua value to a parameter's type, from the best match to the worst. Of several overloads, the one with the
    // lowest total cost is called.
    private const int Same = 0;
    /// <summary>
    /// The cost of a close match, for example an object passed as its base class, a function as a delegate, or a number as a double.
    /// </summary>
    private const int Kin = 1;
    private const int Similar = 2;
    private const int Converted = 3;
    /// <summary>The cost of passing a number with a fractional part to an integer parameter, which cuts that part off.</summary>
    private const int Cut = 4;
    /// <summary>
    /// The cost of passing a value to a parameter of type object. It is higher than for most specific types, so that overloads with a
    /// specific type are preferred.
    /// </summary>
    private const int Anything = 5;
    private const int LastChoice = 6;
    private const int InArray = 10;
    internal const int CannotRead = 1000;

    private static readonly Reading s_unfit = new(CannotRead);

    private static readonly Dictionary<Type, MethodInfo?> s_fromWholeNumber = [];

    /// <summary>Converts the value at a stack index to the given type.</summary>
    private delegate object? Reader(LuaState state, nint L, int index, Type type);

    /// <summary>How to convert a Lua value to a parameter's type.</summary>
    /// <param name="Read">The conversion, or null if the result of <see cref="ValueAt"/> already has the right type.</param>
    private readonly record struct Reading(int Cost, Reader? Read = null);

    internal int CostOfReading(nint L, int index, Type type) => FindReading(L, index, type, Nullable.GetUnderlyingType(type) ?? type).Cost;

    /// <summary>Like <see cref="CostOfReading"/>, but for several arguments that are passed as a params array.</summary>
    internal int CostOfRest(nint L, int index, Type array)
    {
        int last = lua_gettop(L);
        if (index == last && array.IsInstanceOfType(ObjectAt(L, index))) return Same;
        int cost = InArray;
        for (; index <= last; index++) cost += CostOfReading(L, index, array.GetElementType()!);
        return cost;
    }

    private object? Convert(nint L, int index, Type type)
    {
        Type target = Nullable.GetUnderlyingType(type) ?? type;
        Reading reading = FindReading(L, index, type, target);
        if (reading.Cost >= CannotRead) throw Unfit(L, index, target);
        return reading.Read == null ? ValueAt(L, index) : reading.Read(this, L, index, target);
    }

    /// <param name="type">Type of the parameter.</param>
    /// <param name="target">The same type without Nullable. For example, this is int for a parameter of type <c>int?</c>.</param>
    private Reading FindReading(nint L, int index, Type type, Type target)
    {
        bool takesNil = !type.IsValueType || target != type;
        switch (lua_type(L, index))
        {
            case None when takesNil: return new(LastChoice);
            case Nil when takesNil: return new(Kin);
            case LuaNative.Boolean: return target == typeof(bool) ? new(Same) : AsAnything<bool>(target);
            case Number: return FindNumberReading(lua_tonumber(L, index), target);
            case LuaNative.String:
                if (target == typeof(string)) return new(Same);
                if (target == typeof(byte[])) return new(Converted, static (_, L, index, _) => BytesAt(L, index));
                if (target != typeof(char)) return AsAnything<string>(target);
                return TextAt(L, index) is { Length: 1 } ? new(Similar, static (_, L, index, _) => TextAt(L, index)![0]) : s_unfit;
            case Table:
                if (target == typeof(LuaTable)) return new(Same);
                if (CollectionFor(target) is not { } collection) return AsAnything<LuaTable>(target);
                // Prefer a dictionary for tables such as { name = "Ann" }, and a list or array for tables such as { 1, 2 }.
                bool isMap = collection.IsAssignableTo(typeof(IDictionary));
                return new(isMap == (lua_objlen(L, index) == 0) ? Similar : Converted, static (state, L, index, type) => state.ToCollection(L, index, CollectionFor(type)!));
            case Function:
                if (target == typeof(LuaFunction)) return new(Same);
                return !target.IsSubclassOf(typeof(Delegate)) ? AsAnything<LuaFunction>(target)
                    : new(Kin, static (state, L, index, type) => state.FunctionAt(L, index).As(type));
            case Userdata:
                object? value = ObjectAt(L, index);
                if (value?.GetType() == target) return new(Same);
                return !target.IsInstanceOfType(value) ? s_unfit : new(target == typeof(object) ? Anything : target.IsInterface ? Similar : Kin);
            default: return s_unfit;
        }
    }

    private static Reading FindNumberReading(double number, Type target)
    {
        bool whole = number == Math.Truncate(number);
        TypeCode code = Type.GetTypeCode(target);
        switch (code)
        {
            case TypeCode.Double: return new(Kin);
            case TypeCode.Single: return new(Similar, static (_, L, index, _) => (float)lua_tonumber(L, index));
            case TypeCode.String: return new(LastChoice, static (_, L, index, _) => TextAt(L, index));
            case >= TypeCode.SByte and <= TypeCode.UInt64:
                if (!Holds(code, number) || (target.IsEnum && !whole)) return s_unfit;
                if (target.IsEnum) return new(Converted, static (_, L, index, type) => Enum.ToObject(type, (long)lua_tonumber(L, index)));
                return new(!whole ? Cut : code == TypeCode.Int32 ? Same : Converted,
                    static (_, L, index, type) => System.Convert.ChangeType(Math.Truncate(lua_tonumber(L, index)), type));
        }
        if (whole && Holds(TypeCode.Int32, number))
        {
            if (FromWholeNumber(target) != null)
                return new(Converted, static (_, L, index, type) => FromWholeNumber(type)!.Invoke(null, [(int)lua_tonumber(L, index)]));
            // A parameter of type object receives an int if the number is an integer, otherwise a double.
            if (target.IsAssignableFrom(typeof(int))) return new(Anything, static (_, L, index, _) => (int)lua_tonumber(L, index));
        }
        return AsAnything<double>(target);
    }

    private static Reading AsAnything<T>(Type target) => target.IsAssignableFrom(typeof(T)) ? new(Anything) : s_unfit;

    /// <summary>Returns the range of an integer type. The upper limit is exclusive.</summary>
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

    /// <summary>Returns a type's operator for implicit conversion from int, or null. For example, Fix has such an operator.</summary>
    private static MethodInfo? FromWholeNumber(Type type)
    {
        if (!s_fromWholeNumber.TryGetValue(type, out MethodInfo? conversion))
            s_fromWholeNumber[type] = conversion = type.GetMethod("op_Implicit", [typeof(int)]);
        return conversion;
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
            LuaNative.String => $"the string '{TextAt(L, index)}'",
            Table => "a table",
            Function => "a function",
            _ => ObjectAt(L, index) is { } value ? ScriptTypes.NameOf(value.GetType()) : "a Lua userdata",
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
