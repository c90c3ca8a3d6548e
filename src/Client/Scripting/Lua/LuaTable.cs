using System;
using System.Collections;
using System.Collections.Generic;
using static QVEngine.LuaNative;

namespace QVEngine;

/// <summary>
/// A handle to a Lua table. The value of a field is null, a bool, a double (for all numbers), a string, a <see cref="LuaTable"/>, a
/// <see cref="LuaFunction"/>, or the .NET object that a script has stored there.
/// </summary>
public sealed class LuaTable : LuaReference, IEnumerable<KeyValuePair<object, object?>>
{
    internal LuaTable(LuaState state, int number) : base(state, number) { }

    /// <summary>The length as returned by Lua's # operator.</summary>
    public int Length
    {
        get
        {
            nint L = Open();
            int length = (int)lua_objlen(L, -1);
            lua_settop(L, -2);
            return length;
        }
    }

    public object? this[string key]
    {
        get
        {
            nint L = Open();
            LuaState.PushText(L, key);
            return Read(L);
        }
        set
        {
            nint L = Open();
            LuaState.PushText(L, key);
            Write(L, value);
        }
    }

    /// <summary>An array element. The first has index 1.</summary>
    public object? this[int index]
    {
        get
        {
            nint L = Open();
            lua_pushnumber(L, index);
            return Read(L);
        }
        set
        {
            nint L = Open();
            lua_pushnumber(L, index);
            Write(L, value);
        }
    }

    /// <summary>
    /// Iterates over a copy of the fields, so the table may change during the loop. The order is the same as that of Lua's <c>next</c>.
    /// </summary>
    public IEnumerator<KeyValuePair<object, object?>> GetEnumerator()
    {
        using LuaTable pairs = State.PairsOf(this);
        int length = pairs.Length;
        for (int i = 1; i < length; i += 2) yield return new(pairs[i]!, pairs[i + 1]);
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private nint Open()
    {
        ObjectDisposedException.ThrowIf(!IsValid, this);
        nint L = State.Stack;
        Push(L);
        return L;
    }

    private object? Read(nint L)
    {
        State.Index(L);
        return State.Pop(L);
    }

    private void Write(nint L, object? value)
    {
        State.PushValue(L, value);
        lua_rawset(L, -3);
        lua_settop(L, -2);
    }
}
