using System;
using System.Runtime.CompilerServices;
using static QVEngine.LuaNative;

namespace QVEngine;

// Methods that read arguments and push results, for the stubs that LuaCallCompiler creates. Checks such as typeof(T) == typeof(double) cost
// nothing at run time, because the JIT compiles each method separately for every value type and removes the branches for other types.
public sealed partial class LuaState
{
    internal static void ThrowNoObject() => throw new LuaException("this method needs an object of its class: call it as object:name()");

    internal static bool IsMissing(nint L, int index) => lua_type(L, index) <= Nil;

    [MethodImpl(MethodImplOptions.NoInlining)]
    internal T Read<T>(nint L, int index)
    {
        int given = lua_type(L, index);
        if (given == LuaNative.Boolean && typeof(T) == typeof(bool)) return (T)(object)(lua_toboolean(L, index) != 0);
        if (given == Number)
        {
            if (typeof(T) == typeof(double)) return (T)(object)lua_tonumber(L, index);
            if (typeof(T) == typeof(float)) return (T)(object)(float)lua_tonumber(L, index);
            if (Whole<T>.Is)
            {
                double number = lua_tonumber(L, index);
                if (number >= Whole<T>.Least && number < Whole<T>.Limit)
                {
                    long whole = (long)number;
                    return Unsafe.As<long, T>(ref whole);
                }
            }
        }
        if (typeof(T) != typeof(object) && ObjectAt(L, index) is T value) return value;
        return (T)Convert(L, index, typeof(T))!;
    }

    /// <summary>
    /// Reads all arguments, starting at <paramref name="index"/>, into a params array. If the only argument already is such an array,
    /// returns it.
    /// </summary>
    internal T[] ReadRest<T>(nint L, int index)
    {
        int count = Math.Max(0, lua_gettop(L) - index + 1);
        if (count == 1 && ObjectAt(L, index) is T[] given) return given;
        var values = new T[count];
        for (int i = 0; i < count; i++) values[i] = Read<T>(L, index + i);
        return values;
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    internal void Push<T>(nint L, T value)
    {
        if (typeof(T) == typeof(double)) lua_pushnumber(L, (double)(object)value!);
        else if (typeof(T) == typeof(float)) lua_pushnumber(L, (float)(object)value!);
        else if (typeof(T) == typeof(bool)) lua_pushboolean(L, (bool)(object)value! ? 1 : 0);
        else if (Whole<T>.Is)
        {
            long number = 0;
            Unsafe.As<long, T>(ref number) = value;
            int unused = 64 - 8 * Unsafe.SizeOf<T>();
            PushNumber(L, Whole<T>.IsSigned ? number << unused >> unused : number);
        }
        else PushValue(L, value);
    }

    /// <summary>
    /// Pops the result of a Lua function that was called through a delegate. If it has the wrong type, reports a script error and
    /// returns the type's default value.
    /// </summary>
    internal T TakeResult<T>(nint L)
    {
        int index = lua_gettop(L);
        try
        {
            return Read<T>(L, index);
        }
        catch (BadArgument e)
        {
            Report($"A callback returned a wrong result: {e.Message}");
            return default!;
        }
        finally
        {
            lua_settop(L, index - 1);
        }
    }

    /// <summary>
    /// Information about T, for fast conversions to integer types and enums. Doesn't support ulong, whose values don't fit into a long.
    /// </summary>
    private static class Whole<T>
    {
        private static readonly TypeCode s_code = Type.GetTypeCode(typeof(T));

        public static readonly bool Is = s_code is >= TypeCode.SByte and <= TypeCode.Int64;
        public static readonly double Least = Is ? RangeOf(s_code).Least : 0, Limit = Is ? RangeOf(s_code).Limit : 0;
        public static readonly bool IsSigned = Least < 0;
    }
}
