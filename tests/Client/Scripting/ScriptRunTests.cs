/*
 * Tests how LuaScriptMgr runs scripts, reports their errors and gives access to Lua globals. The
 * constructor replaces the script loader with one that serves texts from _files and notes the
 * names in _requested, so no script is read from disk. Failures show up in three places that the
 * tests compare: the log, the crash files and exceptions to the caller.
 */
using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;
using QVEngine;
using Xunit;

namespace Zorva.Tests;

public sealed class ScriptRunTests : IDisposable
{
    private readonly FrameworkRun _run = new();
    private readonly LogLines _log = new();
    private readonly Dictionary<string, string> _files = [];
    private readonly List<string> _requested = [];

    public ScriptRunTests() => Scripts.Loader = name =>
    {
        _requested.Add(name);
        // Null tells the script manager that the file is missing.
        return _files.TryGetValue(name, out string? text) ? Encoding.UTF8.GetBytes(text) : null;
    };

    private LuaScriptMgr Scripts => _run.Engine.LuaScriptManager;

    /// <summary>
    /// The folder need not exist while nothing has crashed. Sorting makes the order reliable,
    /// because the file system guarantees none.
    /// </summary>
    private static string[] CrashFiles => Directory.Exists(QvWarpper.QvCrashDirstr())
        ? [.. Directory.GetFiles(QvWarpper.QvCrashDirstr()).Order(StringComparer.Ordinal)]
        : [];

    public void Dispose()
    {
        _log.Dispose();
        _run.Dispose();
    }

    [Fact]
    public void Lua_require_turns_dots_into_folders_but_DoFile_uses_the_exact_file_name()
    {
        // DoFile loads the entry with the dotted name, whose require asks for a/b/c.lua and gets
        // 4, so the sum is 5. If both used the same name, the script would require itself.
        _files["a.b.c"] = "return require('a.b.c') + 1";
        _files["a/b/c.lua"] = "return 4";
        Assert.Equal(5.0, Scripts.DoFile("a.b.c"));
        Assert.Equal(["a.b.c", "a/b/c.lua"], _requested);
    }

    [Fact]
    public void A_Lua_module_runs_only_once_whether_its_path_has_dots_or_slashes()
    {
        _files["UI/Shop.lua"] = "opened = (opened or 0) + 1 return {}";
        // The comparisons request the module four times in both spellings, but opened must stay at
        // 1. The error for 'UI/Shp' shows the normalised name with a dot.
        Scripts.DoString("same = require 'UI.Shop' == require 'UI/Shop' and require 'UI/Shop' == require 'UI.Shop' _, message = pcall(function() local shop = require 'UI/Shp' end)");
        Assert.Equal((true, 1.0), (Scripts.GetObject("same"), Scripts.GetObject("opened")));
        Assert.StartsWith("DoString:1: module 'UI.Shp' not found", (string)Scripts.GetObject("message")!);
    }

    [Fact]
    public void A_missing_script_file_is_reported()
    {
        Assert.Null(Scripts.DoFile("none.lua"));
        Assert.EndsWith("Directly Load File: Can't find none.lua", Assert.Single(_log));
        Assert.Empty(CrashFiles);
    }

    [Fact]
    public void A_script_error_is_logged_and_written_to_a_crash_file()
    {
        _files["bad.lua"] = "local function f() error('first') end\nf()";
        Assert.Null(Scripts.DoFile("bad.lua"));
        Scripts.DoString("error('second')");

        Assert.Equal(2, CrashFiles.Length);
        Assert.Matches(@"/IOS_LUA_\d+\.crash$", CrashFiles[0]);
        // The first error must come first in the sorted list, so crash file names have to sort in
        // the order of writing.
        Assert.Equal(["first", "second"], CrashFiles.Select(n => File.ReadAllText(n).Contains("first") ? "first" : "second"));
        string text = File.ReadAllText(CrashFiles[0]);
        Assert.StartsWith("bad.lua:1: first\nstack traceback:", text);
        Assert.Contains("bad.lua:2:", text);
        Assert.Contains(_log, line => line.Contains("bad.lua:1: first"));
        Assert.EndsWith("Write Lua Crash " + CrashFiles[1], _log[^1]);
    }

    [Fact]
    public void A_script_that_fails_in_every_frame_creates_only_one_crash_file()
    {
        for (int i = 0; i < 40; i++) Scripts.DoString("error('again')");
        // After 40 failures the file still says 32, so its count is a lower bound and isn't
        // updated on every failure.
        Assert.Contains("It occurred 32 times or more.", File.ReadAllText(Assert.Single(CrashFiles)));
    }

    [Fact]
    public void A_syntax_error_in_a_script_is_reported_to_the_caller()
    {
        _files["typo.lua"] = "x = = 1";
        // Unlike an error at run time, a syntax error reaches the caller as an exception and
        // leaves no crash file. Through require, the position shows the module name without .lua.
        Assert.Contains("typo.lua:1:", Assert.Throws<LuaException>(() => Scripts.DoFile("typo.lua")).Message);
        Assert.Empty(CrashFiles);

        Scripts.DoString("ok, message = pcall(require, 'typo')");
        Assert.Contains("typo:1:", (string)Scripts.GetObject("message")!);
    }

    [Fact]
    public void Global_Lua_variables_can_be_accessed_by_dotted_paths()
    {
        Scripts.DoString("cfg = { id = 3, add = function(a, b) return a + b end }");
        Assert.Equal(3.0, Scripts.GetObject("cfg.id"));
        // A path to a value of another type gives null, as does GetFunction for a table.
        // CallFunction throws instead if there is nothing to call.
        Assert.Null(Scripts.GetTable("cfg.id"));
        Assert.NotNull(Scripts.GetTable("cfg"));
        Assert.Null(Scripts.GetFunction("cfg"));
        // The int and the float both arrive as Lua numbers, and the sum comes back as a double.
        Assert.Equal(5.0, Scripts.CallFunction("cfg.add", 2, 3f));
        Assert.Throws<LuaException>(() => Scripts.CallFunction("cfg.none"));
    }
}
