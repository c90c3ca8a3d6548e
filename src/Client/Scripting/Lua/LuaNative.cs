/*
 * Binds the part of the Lua C API through which .NET code drives a Lua state. The functions work
 * on the stack of the state L: callers push values, call a function that consumes or reads them,
 * and pop the results. Positive indexes count from the bottom of the current call's stack and
 * negative ones from the top. Callers must keep the stack balanced, because the compiler can't
 * check it.
 */
using System.Runtime.InteropServices;

namespace QVEngine;

/// <summary>
/// Functions of LuaJIT's C API that never raise a Lua error. A Lua error that passes through .NET code would crash the process, so
/// operations that can fail (metamethods, <c>next</c>, running code) must go through <see cref="lua_pcall"/>.
/// </summary>
internal static unsafe class LuaNative
{
    /// <summary>
    /// Pseudo-indexes, accepted in place of a stack index: they address the registry and the table
    /// of globals, which occupy no stack slot.
    /// </summary>
    public const int RegistryIndex = -10000;
    public const int GlobalsIndex = -10002;

    /// <summary>
    /// Results of lua_type. None means that the index is beyond the top of the stack, unlike Nil,
    /// which is a value that is present.
    /// </summary>
    public const int None = -1, Nil = 0, Boolean = 1, Number = 3, String = 4, Table = 5, Function = 6, Userdata = 7, Thread = 8;

    internal const string Library = "libluajit-5.1.so.2";

    /// <summary>
    /// Upvalues of the running C closure lie just below the globals index and count from 1, so
    /// number 1 gives -10003.
    /// </summary>
    public static int UpvalueIndex(int number) => GlobalsIndex - number;

    // SuppressGCTransition makes calls faster. It is only allowed for short native functions that neither block nor call .NET.
    [DllImport(Library), SuppressGCTransition] public static extern int lua_gettop(nint L);
    /// <summary>
    /// Cuts the stack to this height or fills it up with nil. A negative index is relative to the
    /// top, so -2 pops one value.
    /// </summary>
    [DllImport(Library), SuppressGCTransition] public static extern void lua_settop(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_pushvalue(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_remove(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_replace(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern int lua_type(nint L, int index);
    /// <summary>
    /// Gives 0 for a value that is not a number or numeric string, so check the type where that
    /// matters.
    /// </summary>
    [DllImport(Library), SuppressGCTransition] public static extern double lua_tonumber(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern nint lua_tointeger(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern int lua_toboolean(nint L, int index);
    /// <summary>
    /// The address of the userdata's memory block, or null if the value is no userdata.
    /// </summary>
    [DllImport(Library), SuppressGCTransition] public static extern int* lua_touserdata(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern nint lua_topointer(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern nuint lua_objlen(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_pushnil(nint L);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_pushnumber(nint L, double value);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_pushboolean(nint L, int value);
    /// <summary>
    /// Replaces the key on top of the stack with its value, without calling metamethods.
    /// </summary>
    [DllImport(Library), SuppressGCTransition] public static extern void lua_rawget(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_rawgeti(nint L, int index, int number);
    [DllImport(Library), SuppressGCTransition] public static extern int lua_getmetatable(nint L, int index);

    [DllImport(Library)] public static extern nint luaL_newstate();
    [DllImport(Library)] public static extern void luaL_openlibs(nint L);
    [DllImport(Library)] public static extern void lua_close(nint L);
    /// <summary>
    /// Converts a number on the stack to a string in place, which would confuse a running table
    /// traversal if applied to a key. The pointer is only valid while Lua keeps the string alive.
    /// </summary>
    [DllImport(Library)] public static extern byte* lua_tolstring(nint L, int index, nuint* length);
    [DllImport(Library)] public static extern void lua_pushlstring(nint L, byte* text, nuint length);
    [DllImport(Library)] public static extern void lua_pushlightuserdata(nint L, nint value);
    /// <summary>
    /// Pops the given number of upvalues and stores them in the new closure.
    /// </summary>
    [DllImport(Library)] public static extern void lua_pushcclosure(nint L, delegate* unmanaged[Cdecl]<nint, int> function, int upvalues);
    [DllImport(Library)] public static extern void lua_createtable(nint L, int array, int records);
    [DllImport(Library)] public static extern int* lua_newuserdata(nint L, nuint size);
    [DllImport(Library)] public static extern int lua_setmetatable(nint L, int index);
    [DllImport(Library)] public static extern void lua_rawset(nint L, int index);
    [DllImport(Library)] public static extern void lua_rawseti(nint L, int index, int number);
    /// <summary>
    /// Pops the value and returns a number that keeps it reachable in the table until luaL_unref
    /// releases it.
    /// </summary>
    [DllImport(Library)] public static extern int luaL_ref(nint L, int table);
    [DllImport(Library)] public static extern void luaL_unref(nint L, int table, int reference);
    /// <summary>
    /// Compiles without running. Pushes the compiled function, or an error message if the result
    /// isn't 0.
    /// </summary>
    [DllImport(Library)] public static extern int luaL_loadbufferx(nint L, byte* text, nuint length, byte* name, byte* mode);
    [DllImport(Library)] public static extern void luaL_traceback(nint L, nint thread, byte* text, int level);
    /// <summary>
    /// Pops the function and its arguments. Pushes the results and returns 0, or pushes a single
    /// error value and returns another code.
    /// </summary>
    [DllImport(Library)] public static extern int lua_pcall(nint L, int arguments, int results, int handler);
}
