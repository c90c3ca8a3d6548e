using System;
using System.Collections.Generic;
using System.Numerics;
using System.Security.Cryptography;
using System.Text;

namespace QVEngine;

/// <summary>Loads and runs the game's scripts in the main Lua state. Writes each script error to a file, called a crash note.</summary>
public sealed class LuaScriptMgr : BaseManager
{
    /// <summary>Returns the contents of a script file, or null if it doesn't exist.</summary>
    public delegate byte[]? MyLoaderDelegate(string fileName);

    private const string Greeting = """
        if jit then
          print(jit.version, jit.os, jit.arch)
          print("jit", jit.status())
        else
          print(_VERSION)
        end
        """;

    /// <summary>Maximum number of different script errors that are written to files in one run of the game.</summary>
    private const int MaxNotes = 100;

    private readonly Dictionary<string, CountedNote> _notes = [];
    private readonly Dictionary<string, byte[]> _hashes = [];
    private Func<string, byte[]?>? _oldLoaderDelegate;

    /// <summary>Loads script files. Set by the script file cache when it is opened.</summary>
    public MyLoaderDelegate? Loader { get; set; }

    /// <summary>
    /// True if scripts are loaded from the game's own bundles, which may contain bytecode. False for any other loader, such as one set by a
    /// script.
    /// </summary>
    internal bool ReadsBundles => Loader?.Target is LuaFileCache;

    /// <summary>The last script error, with its stack trace.</summary>
    public string? LastError { get; private set; }

    public LuaState MainLuaState { get; private set; } = null!;
    public LuaState LuaState => MainLuaState;

    public override void Init(EngineSystem system)
    {
        base.Init(system);
        MainLuaState = new LuaState();
        _oldLoaderDelegate = LuaState.Loader;
        LuaState.Loader = InnerLoaderDelegate;
        LuaState.ErrorOutput = WriteLusCrash;
        DoString(Greeting);
    }

    internal void Close()
    {
        LuaState.Loader = _oldLoaderDelegate;
        LuaState.ErrorOutput = null;
        MainLuaState.Dispose();
    }

    /// <summary>Runs Lua source code. Errors at run time are logged.</summary>
    /// <exception cref="LuaException">The text isn't valid Lua.</exception>
    public void DoString(string str)
    {
        using LuaFunction chunk = MainLuaState.Load(Encoding.UTF8.GetBytes(str), "DoString");
        chunk.Run();
    }

    /// <summary>
    /// Runs a script file and returns its first result. If the file is missing or the script fails, logs an error and returns null.
    /// </summary>
    /// <exception cref="LuaException">The file isn't valid Lua.</exception>
    public object? DoFile(string fn)
    {
        bool isOurs = ReadsBundles;
        if (DirectLoadFile(fn) is not { } source)
        {
            Log.LogError($"Directly Load File: Can't find {fn}");
            return null;
        }
        using LuaFunction chunk = MainLuaState.Load(source, fn, isOurs);
        return chunk.Call();
    }

    public byte[]? DirectLoadFile(string fn) => Loader != null ? Loader(fn) : LoadWithOldLoader(fn);

    /// <summary>Loads the source of a module when a script calls "require". The module a.b.c is loaded from a/b/c.lua.</summary>
    public byte[]? InnerLoaderDelegate(string fn)
    {
        if (Loader != null)
        {
            byte[]? script = Loader(fn.Replace('.', '/') + ".lua");
            if (script != null) _hashes[fn] = SHA256.HashData(script);
            return script;
        }
        Log.LogWarning("No Self_Define Lua Load Delegate");
        return LoadWithOldLoader(fn);
    }

    /// <summary>
    /// Returns the hash of a module's source as it was last loaded. Loads the source if necessary. Returns an empty array if the module
    /// doesn't exist.
    /// </summary>
    public byte[] HashOf(string module)
    {
        if (!_hashes.ContainsKey(module)) InnerLoaderDelegate(module);
        return _hashes.GetValueOrDefault(module) ?? [];
    }

    /// <summary>
    /// Returns the Lua value at a dotted path such as "zorva_cfg.match_cfg", or null if there is none. Numbers are doubles.
    /// </summary>
    public object? GetObject(string key) => MainLuaState.Get(key);

    /// <summary>Returns the Lua function at a dotted path, or null if there is none.</summary>
    public LuaFunction? GetFunction(string funcName) => GetObject(funcName) as LuaFunction;

    /// <summary>Returns the Lua table at a dotted path, or null if there is none.</summary>
    public LuaTable? GetTable(string tableName) => GetObject(tableName) as LuaTable;

    public object? CallFunction(string funcName, params ReadOnlySpan<object?> args)
    {
        LuaFunction function = GetFunction(funcName) ?? throw new LuaException($"There is no Lua function '{funcName}'.");
        return function.Call(args);
    }

    /// <summary>
    /// Logs a script error the first time it occurs. Also writes a crash note with the error and how often it has occurred. The
    /// game uploads crash notes at its next start.
    /// </summary>
    public void WriteLusCrash(string content)
    {
        LastError = content;
        if (_notes.TryGetValue(content, out CountedNote? note))
        {
            // A script may fail in every frame, so the crash note is only rewritten each time the count has doubled.
            if (BitOperations.IsPow2(++note.Count)) CrashNote.Write(note.Path, $"{content}\n\nIt occurred {note.Count} times or more.");
            return;
        }
        Log.LogError(content);
        if (_notes.Count == MaxNotes) return;
        note = new CountedNote(CrashNote.NewPath("LUA"));
        _notes.Add(content, note);
        if (CrashNote.Write(note.Path, content)) Log.LogInfo("Write Lua Crash " + note.Path);
    }

    private byte[]? LoadWithOldLoader(string fn)
    {
        if (_oldLoaderDelegate == null) throw new InvalidOperationException($"Can't load '{fn}': the scripts aren't available yet.");
        return _oldLoaderDelegate(fn);
    }

    private sealed class CountedNote(string path)
    {
        public readonly string Path = path;
        public int Count = 1;
    }
}
