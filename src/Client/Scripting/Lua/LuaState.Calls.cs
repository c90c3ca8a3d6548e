using System;
using System.Collections;
using System.Collections.Generic;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Zorva.Engine;
using static QVEngine.LuaNative;

namespace QVEngine;

// Calls from Lua into .NET. Lua sees every .NET function as a closure of a single function, Dispatch. The closure's upvalue is the index of
// the .NET function in s_calls.
public sealed unsafe partial class LuaState
{
    /// <param name="FirstArgument">
    /// The Lua stack index of the first argument: usually 1, or 2 if the instance or class is at index 1. Error messages need it to number
    /// the arguments. If it is 0, they don't number them.
    /// </param>
    private readonly record struct NamedCall(LuaCall Call, string Name, int FirstArgument);

    private static readonly List<NamedCall> s_calls = [];

    private readonly List<ScriptClass> _classes = [];

    /// <summary>Executes a call from Lua. An exception or a Lua error that leaves this method would crash the process.</summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Dispatch(nint L)
    {
        LuaState state = s_running!;
        nint outer = state._stack;
        state._stack = L;
        int number = (int)lua_tointeger(L, UpvalueIndex(1));
        try
        {
            int before = Watcher?.Before() ?? 0;
            int results = s_calls[number].Call(state, L);
            Watcher?.After(state, s_calls[number].Name, before);
            return results;
        }
        catch (Exception e)
        {
            // Binding.lua recognizes the null pointer as the sign of a failed call, and raises a Lua error with this message.
            lua_pushlightuserdata(L, 0);
            PushText(L, Explain(s_calls[number], e));
            return 2;
        }
        finally
        {
            state._stack = outer;
        }
    }

    private static string Explain(NamedCall call, Exception e) => e switch
    {
        BadArgument bad when call.FirstArgument > 0 => $"{call.Name}: argument {bad.Index - call.FirstArgument + 1}: {bad.Message}",
        BadArgument or LuaException => $"{call.Name}: {e.Message}",
        _ => $"{call.Name}: {e}",
    };

    private static void PushCall(nint L, string name, LuaCall call, int firstArgument = 0)
    {
        s_calls.Add(new NamedCall(call, name, firstArgument));
        lua_pushnumber(L, s_calls.Count - 1);
        lua_pushcclosure(L, &Dispatch, 1);
    }

    private static void SetCall(nint L, string field, string name, LuaCall call)
    {
        PushText(L, field);
        PushCall(L, name, call, field == "__call" ? 2 : 0);
        lua_rawset(L, -3);
    }

    /// <summary>Creates the table of .NET functions that is passed to Binding.lua.</summary>
    private LuaTable CreateNatives()
    {
        nint L = Stack;
        lua_createtable(L, 0, 8);
        PushText(L, "failed");
        lua_pushlightuserdata(L, 0);
        lua_rawset(L, -3);
        SetCall(L, "find", "find", Find);
        SetCall(L, "offer", "offer", OfferMember);
        SetCall(L, "class", "class", FindClass);
        SetCall(L, "module", "require", LoadModule);
        SetCall(L, "steps", "pairs", StartWalk);
        SetCall(L, "step", "pairs", Walk);
        SetCall(L, "log", "print", static (_, L) =>
        {
            string text = TextAt(L, 1) ?? "";
            EngineLog.Write(LogKind.Plain, text);
            Printed?.Invoke(text);
            return 0;
        });
        var natives = (LuaTable)Pop(L)!;
        natives["namespaces"] = string.Join(' ', ScriptTypes.Roots);
        return natives;
    }

    /// <summary>
    /// Implements the function find(class, name, writing), which Binding.lua calls. Returns two values: the member's kind, and its method,
    /// getter or constant. If writing is true, returns only the member's setter, or nothing if there is none.
    /// </summary>
    private static int Find(LuaState state, nint L)
    {
        ScriptClass type = state._classes[(int)lua_tonumber(L, 1)];
        string name = TextAt(L, 2)!;
        if (lua_toboolean(L, 3) != 0)
        {
            if (type.FindSetter(name) is not { } setter) return 0;
            PushCall(L, $"{type}.{name}", setter);
            return 1;
        }
        (ScriptMemberKind kind, LuaCall? call, object? value) = type.Find(name);
        lua_pushnumber(L, (int)kind);
        if (call == null) state.PushValue(L, value);
        else if (kind == ScriptMemberKind.Method && !type.IsOfType) PushCall(L, $"{type}:{name}", call, firstArgument: 2);
        else PushCall(L, $"{type}.{name}", call, firstArgument: 1);
        return 2;
    }

    /// <summary>
    /// Implements the function offer(class, name), which Binding.lua calls if a script uses an unknown member. Returns text to append to
    /// the error message, such as a "did you mean" suggestion.
    /// </summary>
    private static int OfferMember(LuaState state, nint L)
    {
        PushText(L, NearestName.Offer(TextAt(L, 2)!, state._classes[(int)lua_tonumber(L, 1)].Names));
        return 1;
    }

    /// <summary>
    /// Implements the function class(name) for Binding.lua. For the full name of a class, it returns the class; for a namespace, true;
    /// otherwise nil.
    /// </summary>
    private static int FindClass(LuaState state, nint L)
    {
        string name = TextAt(L, 1)!;
        state.PushValue(L, ScriptTypes.Find(name) ?? (object?)(ScriptTypes.IsNamespace(name) ? true : null));
        return 1;
    }

    private static int LoadModule(LuaState state, nint L)
    {
        string name = TextAt(L, 1)!;
        // Only accept bytecode from the game's own loader. Check which loader is installed before calling it: a script's loader could
        // install the game's loader during the call, to get its bytecode accepted.
        bool isOurs = Loader?.Target is LuaScriptMgr { ReadsBundles: true };
        byte[]? source = Loader?.Invoke(name);
        if (source == null) PushText(L, $"\n\tno script '{name}'");
        else if (!LoadChunk(L, source, name, isOurs)) throw new LuaException(TakeText(L));
        return 1;
    }

    private sealed class Position(IEnumerator items)
    {
        public IEnumerator Items => items;
        public int Index;
    }

    private static int StartWalk(LuaState state, nint L)
    {
        IEnumerator items = state.ObjectAt(L, 1) switch
        {
            IDictionary map => map.GetEnumerator(),
            IEnumerable list => list.GetEnumerator(),
            _ => throw new LuaException("only tables and the client's collections can be iterated"),
        };
        state.PushObject(L, new Position(items));
        return 1;
    }

    private static int Walk(LuaState state, nint L)
    {
        var position = (Position)state.ObjectAt(L, 1)!;
        while (position.Items.MoveNext())
        {
            if (position.Items is not IDictionaryEnumerator map)
            {
                lua_pushnumber(L, position.Index++);
                state.PushValue(L, position.Items.Current);
                return 2;
            }
            // Skips keys that are destroyed objects. They are nil in Lua, and a nil key would end the script's loop early.
            if (map.Key is EngineObject { IsDestroyed: true }) continue;
            state.PushValue(L, map.Key);
            state.PushValue(L, map.Value);
            return 2;
        }
        (position.Items as IDisposable)?.Dispose();
        return 0;
    }

    private int MetatableOf(ScriptClass type)
    {
        if (_metatables.TryGetValue(type, out int number)) return number;

        nint L = Begin(_newClass);
        lua_pushnumber(L, _classes.Count);
        _classes.Add(type);
        PushText(L, type.ToString());
        lua_createtable(L, 0, 8);
        PushText(L, "__gc");
        lua_pushlightuserdata(L, GCHandle.ToIntPtr(_self));
        lua_pushcclosure(L, &Collect, 1);
        lua_rawset(L, -3);
        SetCall(L, "__tostring", "tostring", ToText);
        foreach ((string field, LuaCall call) in type.FindEvents()) SetCall(L, field, type.ToString(), call);
        if (!End(L, arguments: 3, results: 1)) throw new InvalidOperationException($"No metatable for {type}.");
        return _metatables[type] = luaL_ref(L, RegistryIndex);
    }

    /// <summary>Implements Lua's tostring for .NET objects. A byte array becomes a Lua string with the same bytes.</summary>
    private static int ToText(LuaState state, nint L)
    {
        object? value = state.ObjectAt(L, 1);
        if (value is byte[] bytes)
        {
            fixed (byte* first = bytes) lua_pushlstring(L, first, (nuint)bytes.Length);
        }
        else PushText(L, value is Type type ? ScriptTypes.NameOf(type) : value?.ToString());
        return 1;
    }
}
