using System;
using System.Collections.Concurrent;
using System.Collections.Generic;
using System.IO;
using System.Runtime.InteropServices;
using System.Text;
using Zorva.Engine;
using static QVEngine.LuaNative;

namespace QVEngine;

/// <summary>A Lua virtual machine whose scripts reach the client's classes. All of a process share a thread.</summary>
public sealed unsafe partial class LuaState : IDisposable
{
    /// <summary>Scripts and the client that call each other deeper than this are taken to do so for ever.</summary>
    private const int MaxDepth = 200;

    // The state whose code runs: a callback belongs to it.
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
        if (_main == 0) throw new OutOfMemoryException("LuaJIT has no memory for a new state.");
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

    /// <summary>Gives the source of a module that a script requires, or none. One for the whole process.</summary>
    public static Func<string, byte[]?>? Loader { get; set; }

    /// <summary>Takes the message and the Lua stack of every call that failed. One for the whole process.</summary>
    public static Action<string>? ErrorOutput { get; set; }

    /// <summary>Takes what scripts print, which the log has in any case. One for the whole process.</summary>
    public static Action<string>? Printed { get; set; }

    /// <summary>One for the whole process.</summary>
    internal static ICallWatcher? Watcher { get; set; }

    public bool IsClosed { get; private set; }

    /// <summary>The coroutine that runs, or the main one: values pass over its stack.</summary>
    internal nint Stack
    {
        get
        {
            ObjectDisposedException.ThrowIf(IsClosed, this);
            if (Environment.CurrentManagedThreadId != _ownerThread)
                throw new InvalidOperationException("Scripts run on the main thread only: hand the call over to it.");
            return _stack;
        }
    }

    /// <summary>The global variable of this name, or the value at a path of table fields such as "zorva_cfg.match_cfg", or none.</summary>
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

    /// <summary>The script whose call into the client runs; none when the client itself has called what it was given, such as "print".</summary>
    internal string? Caller => (string?)_caller.Call();

    /// <summary>Adds to a text the way to the script that runs.</summary>
    internal string WithWay(string text)
    {
        nint L = Stack;
        fixed (byte* start = Encoding.UTF8.GetBytes(text + "\0")) luaL_traceback(L, L, start, 1);
        return TakeText(L);
    }

    /// <summary>Makes a function of source text. Its name stands in messages about it.</summary>
    /// <param name="orBytecode">It may be compiled: only for what the game ships, as bytecode can do anything to the process.</param>
    /// <exception cref="LuaException">The text is no valid script.</exception>
    public LuaFunction Load(ReadOnlySpan<byte> source, string name, bool orBytecode = false)
    {
        nint L = Stack;
        if (!LoadChunk(L, source, name, orBytecode)) throw new LuaException(TakeText(L));
        return (LuaFunction)Pop(L)!;
    }

    public void Dispose()
    {
        if (IsClosed) return;
        if (_depth > 0) throw new InvalidOperationException("A script can't close the state that it runs in.");
        lua_close(_main);
        IsClosed = true;
        _self.Free();
    }

    private static bool LoadChunk(nint L, ReadOnlySpan<byte> source, string name, bool orBytecode)
    {
        // The @ says that the text comes from a file of that name, so that messages show the name and the line.
        byte[] label = Encoding.UTF8.GetBytes($"@{name}\0");
        fixed (byte* text = source, labelText = label, mode = orBytecode ? "bt\0"u8 : "t\0"u8)
            return luaL_loadbufferx(L, text, (nuint)source.Length, labelText, mode) == 0;
    }

    /// <summary>Starts a protected call: arguments are pushed next, then <see cref="End"/> makes it.</summary>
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

    /// <summary>Makes the call. Leaves the results on the stack; after an error, which is reported, nothing.</summary>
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
        // Calls without end are given up as a whole, or each caller on the way back would begin anew.
        bool givesUp = _isEndless && _depth > 0;
        if (!givesUp || _depth == MaxDepth - 1) Report(text);
        return givesUp ? throw EndlessCalls() : false;
    }

    private static LuaException EndlessCalls() => new("scripts and the client call each other without end");

    /// <summary>Takes a table and a key from the stack and leaves the value, as a script would read it.</summary>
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

    /// <summary>The pairs of a table in one list: key, value, key, value.</summary>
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
        string text = TextAt(L, -1) ?? "An error without a text.";
        lua_settop(L, -2);
        return text;
    }
}
