using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.IO;
using System.Runtime.InteropServices;
using System.Text;
using Zorva.Engine;
using static QVEngine.LuaNative;

namespace QVEngine;

/// <summary>
/// A Lua virtual machine whose scripts can use the client's .NET classes. All instances must be used from the same thread.
/// </summary>
public sealed unsafe partial class LuaState : IDisposable
{
    /// <summary>Maximum depth of nested calls between .NET and Lua. Deeper nesting is treated as infinite recursion.</summary>
    private const int MaxDepth = 200;

    // The Lua state whose script is running. Lua can only call static methods, which find the state through this field.
    private static LuaState? s_running;

    private readonly nint _main;
    private readonly int _ownerThread = Environment.CurrentManagedThreadId;
    private readonly LuaFunction? _explain;
    private readonly LuaFunction _index, _pairs, _newClass, _caller;
    private readonly ConcurrentQueue<int> _released = new();
    private readonly Dictionary<nint, (int Number, WeakReference<LuaFunction> Handle)> _functions = [];
    private nint _stack;
    private int _depth;
    private bool _isEndless;

    public LuaState()
    {
        _main = _stack = luaL_newstate();
        if (_main == 0) throw new OutOfMemoryException("LuaJIT couldn't allocate a new Lua state.");
        luaL_openlibs(_main);
        _userdata = CreateWeakTable(_main);
        _self = GCHandle.Alloc(this);

        using Stream source = typeof(LuaState).Assembly.GetManifestResourceStream("Binding.lua")!;
        var text = new byte[source.Length];
        source.ReadExactly(text);
        var parts = (LuaTable)Load(text, "Binding.lua").Call(CreateNatives())!;
        _index = (LuaFunction)parts["index"]!;
        _pairs = (LuaFunction)parts["pairs"]!;
        _newClass = (LuaFunction)parts["new_class"]!;
        _caller = (LuaFunction)parts["caller"]!;
        _explain = (LuaFunction)parts["explain"]!;
    }

    /// <summary>Returns the source of a module that a script requires, or null if there is none. Shared by all states.</summary>
    public static Func<string, byte[]?>? Loader { get; set; }

    /// <summary>Receives the message and stack trace of every failed call. Shared by all states.</summary>
    public static Action<string>? ErrorOutput { get; set; }

    /// <summary>Receives the text that scripts print. The text is also written to the log. Shared by all states.</summary>
    public static Action<string>? Printed { get; set; }

    /// <summary>
    /// The object that is notified of every call from a script to the client. Null if there is none. Shared by all states.
    /// </summary>
    internal static ICallWatcher? Watcher { get; set; }

    public bool IsClosed { get; private set; }

    /// <summary>The Lua stack of the running coroutine, or the state's main stack if no coroutine is running.</summary>
    internal nint Stack
    {
        get
        {
            ObjectDisposedException.ThrowIf(IsClosed, this);
            if (Environment.CurrentManagedThreadId != _ownerThread)
                throw new InvalidOperationException("Lua can only be used from the main thread.");
            return _stack;
        }
    }

    /// <summary>
    /// Returns the value of a global variable or of a nested field, such as "zorva_cfg.match_cfg". Returns null if there is none.
    /// </summary>
    public object? Get(string path)
    {
        nint L = Stack;
        lua_pushvalue(L, GlobalsIndex);
        foreach (Range step in path.AsSpan().Split('.'))
        {
            if (lua_type(L, -1) != Table)
            {
                lua_settop(L, -2);
                return null;
            }
            PushText(L, path.AsSpan()[step]);
            Index(L);
        }
        return Pop(L);
    }

    /// <summary>File name of the script that called the current .NET method. Null if no script is on the call stack.</summary>
    internal string? Caller => (string?)_caller.Call();

    /// <summary>Appends the stack trace of the running script to a message.</summary>
    internal string WithStackTrace(string text)
    {
        nint L = Stack;
        fixed (byte* start = Encoding.UTF8.GetBytes(text + "\0")) luaL_traceback(L, L, start, 1);
        return TakeText(L);
    }

    /// <summary>Compiles source text into a function. Error messages refer to it by <paramref name="name"/>.</summary>
    /// <param name="orBytecode">
    /// Whether to accept bytecode as well as source text. Only set this for the game's own files, because crafted bytecode can corrupt the
    /// process.
    /// </param>
    /// <exception cref="LuaException">The text isn't valid Lua.</exception>
    public LuaFunction Load(ReadOnlySpan<byte> source, string name, bool orBytecode = false)
    {
        nint L = Stack;
        if (!LoadChunk(L, source, name, orBytecode)) throw new LuaException(TakeText(L));
        return (LuaFunction)Pop(L)!;
    }

    public void Dispose()
    {
        if (IsClosed) return;
        if (_depth > 0) throw new InvalidOperationException("A script can't close the Lua state that it runs in.");
        lua_close(_main);
        IsClosed = true;
        _self.Free();
    }

    private static bool LoadChunk(nint L, ReadOnlySpan<byte> source, string name, bool orBytecode)
    {
        // The @ marks the name as a file name. Lua then includes the file and the line in error messages.
        byte[] label = Encoding.UTF8.GetBytes($"@{name}\0");
        fixed (byte* text = source, labelText = label, mode = orBytecode ? "bt\0"u8 : "t\0"u8)
            return luaL_loadbufferx(L, text, (nuint)source.Length, labelText, mode) == 0;
    }

    /// <summary>Pushes a function to call. The caller then pushes the arguments and executes the call with <see cref="End"/>.</summary>
    internal nint Begin(LuaFunction function)
    {
        nint L = Stack;
        if (_depth == MaxDepth) _isEndless = true;
        if (_isEndless) throw EndlessCalls();
        if (_explain != null) _explain.Push(L);
        else lua_pushnil(L);
        function.Push(L);
        return L;
    }

    /// <summary>
    /// Executes a call that was prepared with <see cref="Begin"/>. Pushes the results and returns true. If the call fails, reports the
    /// error and returns false.
    /// </summary>
    internal bool End(nint L, int arguments, int results)
    {
        LuaState? outer = s_running;
        s_running = this;
        _depth++;
        int handler = lua_gettop(L) - arguments - 1;
        bool done = lua_pcall(L, arguments, results, _explain == null ? 0 : handler) == 0;
        if (--_depth == 0) _isEndless = false;
        s_running = outer;

        if (done)
        {
            lua_remove(L, handler);
            return true;
        }
        string text = TakeText(L);
        lua_settop(L, handler - 1);
        // After a runaway recursion between scripts and the client, all nested calls fail. If one continued, it could start the recursion
        // again. Only the innermost and the outermost call report the error.
        bool givesUp = _isEndless && _depth > 0;
        if (!givesUp || _depth == MaxDepth - 1) Report(text);
        return givesUp ? throw EndlessCalls() : false;
    }

    private static LuaException EndlessCalls() => new("scripts and the client call each other endlessly");

    /// <summary>Pops a key and a table, and pushes the table's value for this key. Respects the metamethod __index.</summary>
    internal void Index(nint L)
    {
        lua_pushvalue(L, -1);
        lua_rawget(L, -3);
        if (lua_type(L, -1) != Nil || lua_getmetatable(L, -3) == 0)
        {
            lua_replace(L, -3);
            lua_settop(L, -2);
            return;
        }

        int table = lua_gettop(L) - 3;
        Begin(_index);
        lua_pushvalue(L, table);
        lua_pushvalue(L, table + 1);
        if (!End(L, arguments: 2, results: 1)) lua_pushnil(L);
        lua_replace(L, table);
        lua_settop(L, table);
    }

    /// <summary>Returns a table's contents as a list in which keys and values alternate.</summary>
    internal LuaTable PairsOf(LuaTable table) => (LuaTable)_pairs.Call(table)!;

    internal object? Pop(nint L)
    {
        object? value = ValueAt(L, -1);
        lua_settop(L, -2);
        return value;
    }

    private static void Report(string error)
    {
        if (ErrorOutput != null) ErrorOutput(error);
        else EngineLog.Write(LogKind.Error, error);
    }

    private static string TakeText(nint L)
    {
        string text = TextAt(L, -1) ?? "An error without a message.";
        lua_settop(L, -2);
        return text;
    }
}
