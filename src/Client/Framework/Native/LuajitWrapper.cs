using System.Runtime.InteropServices;
using System.Text;

namespace QVEngine;

public enum LJ_VMSTATE { Compiled, Interpreted, C_Code, Garbage_Collector, JIT_Compiler, NoKnown }

/// <summary>Bindings to LuaJIT's sampling profiler.</summary>
public static unsafe class LuajitWrapper
{
    private const string Library = "libluajit-5.1.so.2";

    /// <summary>
    /// Called when the profiler has taken samples. Use <see cref="ConvertToVmState"/> to interpret <paramref name="vmstate"/>.
    /// </summary>
    [UnmanagedFunctionPointer(CallingConvention.Cdecl)]
    public delegate void luaJIT_profile_callback(nint data, nint luastate, int samples, int vmstate);

    /// <summary>Returns 1 if the installed LuaJIT library includes the profiler, and 0 otherwise.</summary>
    public static int support_luatjit_profiler() =>
        NativeLibrary.TryLoad(Library, out nint library) && NativeLibrary.TryGetExport(library, nameof(luaJIT_profile_start), out _) ? 1 : 0;

    /// <param name="callback">Keep a reference to it until the profiler is stopped. Otherwise, it may be garbage-collected.</param>
    public static void luaJIT_profile_start(nint L, string mode, luaJIT_profile_callback callback, nint data) =>
        Start(L, mode, Marshal.GetFunctionPointerForDelegate(callback), data);

    [DllImport(Library)]
    public static extern void luaJIT_profile_stop(nint L);

    /// <summary>Returns the call stack of the current sample as a string.</summary>
    /// <param name="fmt">The format, as described in the documentation of LuaJIT's profiler.</param>
    public static string? luaJIT_profile_dumpstack(nint L, string fmt, int depth)
    {
        byte* text = DumpStack(L, fmt, depth, out nuint length);
        return text == null ? null : Encoding.UTF8.GetString(text, (int)length);
    }

    public static LJ_VMSTATE ConvertToVmState(int vmState) => vmState switch
    {
        'N' => LJ_VMSTATE.Compiled,
        'I' => LJ_VMSTATE.Interpreted,
        'C' => LJ_VMSTATE.C_Code,
        'G' => LJ_VMSTATE.Garbage_Collector,
        'J' => LJ_VMSTATE.JIT_Compiler,
        _ => LJ_VMSTATE.NoKnown,
    };

    [DllImport(Library, EntryPoint = nameof(luaJIT_profile_start))]
    private static extern void Start(nint L, [MarshalAs(UnmanagedType.LPUTF8Str)] string mode, nint callback, nint data);

    [DllImport(Library, EntryPoint = nameof(luaJIT_profile_dumpstack))]
    private static extern byte* DumpStack(nint L, [MarshalAs(UnmanagedType.LPUTF8Str)] string fmt, int depth, out nuint length);
}
