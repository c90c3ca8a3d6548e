using System;
using System.Buffers;
using System.Runtime.CompilerServices;
using System.Text;
using System.Text.Unicode;
using Zorva.Engine;
using static QVEngine.LuaNative;

namespace QVEngine;

// Conversion of simple values between Lua and .NET.
public sealed unsafe partial class LuaState
{
    /// <summary>Lua numbers are doubles. Above this value, they can't represent every integer.</summary>
    private const long ExactNumbers = 1L << 53;

    // Cache of .NET strings, because scripts keep passing the same few strings, mostly names.
    private static readonly string?[] s_texts = new string?[1024];

    [SkipLocalsInit]
    internal static void PushText(nint L, ReadOnlySpan<char> text)
    {
        const int OnStack = 512;
        byte[]? rented = text.Length * 3 > OnStack ? ArrayPool<byte>.Shared.Rent(text.Length * 3) : null;
        Span<byte> bytes = rented ?? stackalloc byte[OnStack];
        Utf8.FromUtf16(text, bytes, out _, out int length);
        fixed (byte* first = bytes) lua_pushlstring(L, first, (nuint)length);
        if (rented != null) ArrayPool<byte>.Shared.Return(rented);
    }

    internal static string? TextAt(nint L, int index)
    {
        nuint size;
        byte* first = lua_tolstring(L, index, &size);
        if (first == null) return null;
        var bytes = new ReadOnlySpan<byte>(first, checked((int)size));
        if (bytes.Length > 40) return Encoding.UTF8.GetString(bytes);

        // Lua stores equal strings only once, so the address of a string can serve as its hash.
        ref string? known = ref s_texts[(nint)first >> 4 & (s_texts.Length - 1)];
        if (known == null || !Ascii.Equals(bytes, known)) known = Encoding.UTF8.GetString(bytes);
        return known;
    }

    /// <summary>Returns the value at a stack index as an object. Numbers are doubles.</summary>
    internal object? ValueAt(nint L, int index) => lua_type(L, index) switch
    {
        LuaNative.Boolean => lua_toboolean(L, index) != 0,
        Number => lua_tonumber(L, index),
        LuaNative.String => TextAt(L, index),
        Table => new LuaTable(this, Reference(L, index)),
        Function => FunctionAt(L, index),
        // If the object is a struct, return a copy, so that later changes by the script don't affect the caller.
        Userdata => RuntimeHelpers.GetObjectValue(ObjectAt(L, index)),
        _ => null,
    };

    internal void PushValue(nint L, object? value)
    {
        switch (value)
        {
            case null or EngineObject { IsDestroyed: true }: lua_pushnil(L); break;
            case string text: PushText(L, text); break;
            case bool flag: lua_pushboolean(L, flag ? 1 : 0); break;
            case double number: lua_pushnumber(L, number); break;
            case float number: lua_pushnumber(L, number); break;
            case int number: lua_pushnumber(L, number); break;
            case long number: PushNumber(L, number); break;
            case ulong number when number <= ExactNumbers: lua_pushnumber(L, number); break;
            case uint or short or ushort or byte or sbyte or Enum: lua_pushnumber(L, System.Convert.ToDouble(value)); break;
            case char letter: PushText(L, [letter]); break;
            case LuaReference { IsValid: false }: lua_pushnil(L); break;
            // These two cases don't match handles that belong to another Lua state. Such handles are passed as ordinary .NET objects.
            case LuaReference reference when reference.State == this: reference.Push(L); break;
            case Delegate { Target: LuaFunction { IsValid: true } function } when function.State == this: function.Push(L); break;
            default: PushObject(L, RuntimeHelpers.GetObjectValue(value)); break;
        }
    }

    private void PushNumber(nint L, long number)
    {
        if (number is >= -ExactNumbers and <= ExactNumbers) lua_pushnumber(L, number);
        else PushObject(L, number);
    }
}
