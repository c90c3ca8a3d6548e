using System;
using System.Collections.Generic;
using System.Numerics;
using System.Security.Cryptography;
using System.Text;

namespace QVEngine;

/// <summary>Runs the game's scripts in the one main Lua state, and keeps a note of every script error.</summary>
public sealed class LuaScriptMgr : BaseManager
{
    /// <summary>Gives the bytes of a file by its name, or none.</summary>
    public delegate byte[]? MyLoaderDelegate(string fileName);

    private const string Greeting = """
        if jit then
          print(jit.version, jit.os, jit.arch)
          print("jit", jit.status())
        else
          print(_VERSION)
        end
        """;

    /// <summary>For scripts whose every error reads differently.</summary>
    private const int MostNotes = 100;

    private readonly Dictionary<string, CountedNote> _notes = [];
    private readonly Dictionary<string, byte[]> _hashes = [];
    private Func<string, byte[]?>? _oldLoaderDelegate;

    /// <summary>Reads the script files, while the file cache is open.</summary>
    public MyLoaderDelegate? Loader { get; set; }

    /// <summary>Scripts come out of the game's own bundles, and not from a loader that a script has set.</summary>
    internal bool ReadsBundles => Loader?.Target is LuaFileCache;

    /// <summary>With the way to it.</summary>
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

    /// <exception cref="LuaException">The text is no valid script.</exception>
    public void DoString(string str)
    {
        using LuaFunction chunk = MainLuaState.Load(Encoding.UTF8.GetBytes(str), "DoString");
        chunk.Run();
    }

    /// <summary>Runs a script file and gives its first result; none when it is missing or fails, which is reported.</summary>
    /// <exception cref="LuaException">The file is no valid script.</exception>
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

    /// <summary>Finds the file of a module that a script requires: a.b.c lies in a/b/c.lua.</summary>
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

    /// <summary>Of a module as it was when a script required it, whatever its file holds since.</summary>
    public byte[] HashOf(string module)
    {
        if (!_hashes.ContainsKey(module)) InnerLoaderDelegate(module);
        return _hashes.GetValueOrDefault(module) ?? [];
    }

    /// <summary>The value at a dotted path of globals such as "zorva_cfg.match_cfg", or none. Numbers are doubles.</summary>
    public object? GetObject(string key) => MainLuaState.Get(key);

    /// <inheritdoc cref="GetObject"/>
    public LuaFunction? GetFunction(string funcName) => GetObject(funcName) as LuaFunction;

    /// <inheritdoc cref="GetObject"/>
    public LuaTable? GetTable(string tableName) => GetObject(tableName) as LuaTable;

    public object? CallFunction(string funcName, params ReadOnlySpan<object?> args)
    {
        LuaFunction function = GetFunction(funcName) ?? throw new LuaException($"There is no Lua function '{funcName}'.");
        return function.Call(args);
    }

    /// <summary>
    /// Logs an error once, however often it happens, and leaves a note with their number that the next start uploads.
    /// </summary>
    public void WriteLusCrash(string content)
    {
        LastError = content;
        if (_notes.TryGetValue(content, out CountedNote? note))
        {
            // A script may fail in every frame, so the note only follows each doubling.
            if (BitOperations.IsPow2(++note.Count)) CrashNote.Write(note.Path, $"{content}\n\nIt came {note.Count} times or more.");
            return;
        }
        Log.LogError(content);
        if (_notes.Count == MostNotes) return;
        note = new CountedNote(CrashNote.NewPath("LUA"));
        _notes.Add(content, note);
        if (CrashNote.Write(note.Path, content)) Log.LogInfo("Write Lua Crash " + note.Path);
    }

    private byte[]? LoadWithOldLoader(string fn)
    {
        if (_oldLoaderDelegate == null) throw new InvalidOperationException($"Nothing loads scripts yet, '{fn}' neither.");
        return _oldLoaderDelegate(fn);
    }

    private sealed class CountedNote(string path)
    {
        public readonly string Path = path;
        public int Count = 1;
    }
}
