using System.Runtime.InteropServices;
using static QVEngine.LuaNative;

namespace QVEngine.LuaProfiler;

/// <summary>
/// Functions of LuaJIT's C API that are only used for heap snapshots. They can raise Lua errors if a table changes while it is being
/// traversed, or if the Lua stack is full.
/// </summary>
internal static unsafe class LuaHeapNative
{
    public const int Stop = 0, Restart = 1, Count = 3, IsRunning = 9;

    [StructLayout(LayoutKind.Sequential)]
    public struct DebugRecord
    {
        public int Event;
        public nint Name, NameWhat, What, Source;
        public int CurrentLine, Upvalues, LineDefined, LastLineDefined;
        public fixed byte ShortSource[60];

        /// <summary>LuaJIT's i_ci field. The lower 16 bits are the position of the frame on the coroutine's stack.</summary>
        public int Frame;
    }

    [DllImport(Library), SuppressGCTransition] public static extern int lua_next(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_getfenv(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern nint lua_getupvalue(nint L, int function, int number);
    [DllImport(Library), SuppressGCTransition] public static extern int lua_iscfunction(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern nint lua_tothread(nint L, int index);
    [DllImport(Library), SuppressGCTransition] public static extern void lua_xmove(nint from, nint to, int count);
    [DllImport(Library), SuppressGCTransition] public static extern nint lua_typename(nint L, int type);

    [DllImport(Library)] public static extern int lua_gc(nint L, int what, int data);
    [DllImport(Library)] public static extern int lua_checkstack(nint L, int room);
    [DllImport(Library)] public static extern int lua_getinfo(nint L, byte* what, DebugRecord* record);
    [DllImport(Library)] public static extern int lua_getstack(nint L, int level, DebugRecord* record);
    [DllImport(Library)] public static extern nint lua_getlocal(nint L, DebugRecord* record, int number);
}
