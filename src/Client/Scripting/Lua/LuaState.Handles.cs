using System;
using static QVEngine.LuaNative;

namespace QVEngine;

// Handles through which .NET code refers to Lua tables and functions. A handle's number is the table's or function's key in Lua's registry.
public sealed unsafe partial class LuaState
{
    internal void Release(int number)
    {
        if (_functions.Count > 0)
        {
            nint L = Stack;
            lua_rawgeti(L, RegistryIndex, number);
            nint address = lua_topointer(L, -1);
            lua_settop(L, -2);
            if (_functions.TryGetValue(address, out var known) && known.Number == number) _functions.Remove(address);
        }
        luaL_unref(Stack, RegistryIndex, number);
    }

    /// <summary>Queues a value for release by the main thread. Called by the finaliser thread, which must not access Lua.</summary>
    internal void ReleaseLater(int number) => _released.Enqueue(number);

    private int Reference(nint L, int index)
    {
        while (_released.TryDequeue(out int number)) Release(number);
        lua_pushvalue(L, index);
        return luaL_ref(L, RegistryIndex);
    }

    /// <summary>
    /// Returns the handle of the Lua function at a stack index. Reuses the function's existing handle, so that scripts can remove a
    /// listener by passing the same function again.
    /// </summary>
    private LuaFunction FunctionAt(nint L, int index)
    {
        nint address = lua_topointer(L, index);
        if (_functions.TryGetValue(address, out var known) && known.Handle.TryGetTarget(out LuaFunction? function) && function.IsValid)
            return function;
        int number = Reference(L, index);
        function = new LuaFunction(this, number);
        _functions[address] = (number, new WeakReference<LuaFunction>(function));
        return function;
    }
}
