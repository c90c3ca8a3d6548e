/*
 * Checks the engine system and some general helpers: content paths, repeated initialisation, task
 * callbacks, Lua callbacks, log levels and list functions. Most tests use the engine that
 * FrameworkRun has already initialised, or step its loop so that a task can finish. The folder
 * paths, the log level and the engine instance are static, so a test that changes one relies on a
 * clean-up step to put it back.
 */
using System;
using System.Collections.Generic;
using QVEngine;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class EngineSystemTests : IDisposable
{
    /// <summary>
    /// xUnit creates a new test object per test case, so each case starts with a fresh engine and
    /// its own folders, which Dispose removes again.
    /// </summary>
    private readonly FrameworkRun _run = new();

    public void Dispose() => _run.Dispose();

    [Fact]
    public void Shipped_and_downloaded_content_is_in_a_subfolder_named_after_the_platform()
    {
        (Folders.StreamingAssets, Folders.PersistentData) = ("/app", "/data/files");
        EngineSystem engine = new();
        Assert.Equal(("file:////app", "/data/files"), (engine.StreamAssetsUrl, engine.PersisDataPath));

        engine.RelativePath = "Android";
        // Null leaves the earlier value "Android" in place, while the empty string further down
        // really removes the subfolder.
        engine.RelativePath = null;
        Assert.Equal(("file:////app/Android", "file:////data/files/Android", "/data/files/Android"), (engine.StreamAssetsUrl, engine.PersisDataUrl, engine.PersisDataPath));

        engine.ForceLoadURL = "http://content";
        Assert.Equal("http://content/Android", engine.StreamAssetsUrl);
        engine.ForceLoadURL = "";
        Assert.Equal("file:////app/Android", engine.StreamAssetsUrl);

        Folders.StreamingAssets = "jar:file://app.apk!/assets";
        engine.RelativePath = "";
        Assert.Equal("jar:file://app.apk!/assets", engine.StreamAssetsUrl);
    }

    [Theory]
    [InlineData("Android", 64, "lua_32.bundle")]
    [InlineData("android", 64, "lua_64.bundle")]
    [InlineData("iOS", 64, "lua_64.bundle")]
    public void Only_the_exact_platform_name_Android_selects_32_bit_scripts_on_64_bit_devices(string platform, int cpuBit, string name) =>
        Assert.Equal(name, new EngineSystem { Platform = platform, CpuBit = cpuBit }.LuaBundleName);

    [Fact]
    public void A_second_engine_system_is_reported_and_does_not_replace_the_first()
    {
        using LogLines log = new();
        // FrameworkRun has initialised the first engine, so Init reports the repetition, then the
        // null behaviour, and returns without creating a file manager.
        EngineSystem second = new();
        second.Init(null, false, null, null, null);
        Assert.Equal(["Repeat Init", "Empty Behaviour"], log);
        Assert.Same(_run.Engine, EngineSystem.Instance);
        Assert.Null(second.FileManager);
    }

    [Fact]
    public void An_error_in_one_callback_does_not_stop_the_others()
    {
        using LogLines log = new();
        List<string> calls = [];
        LoadTask task = new();
        task.PreFinishedEvent += _ => calls.Add("first");
        // A plain multicast call would stop at this exception, so "second" is reached only if the
        // handlers of one event are invoked separately.
        task.FinishedEvent += _ => throw new InvalidOperationException("broken callback");
        task.FinishedEvent += _ => calls.Add("second");
        task.PostFinishedEvent += _ => calls.Add("last");
        task.Run();
        _run.Frames(1);
        Assert.Equal(["first", "second", "last"], calls);
        Assert.Contains(log, line => line.Contains("broken callback"));
    }

    [Fact]
    public void A_Lua_function_works_as_a_callback_until_its_handle_is_disposed()
    {
        LuaScriptMgr scripts = _run.Engine.LuaScriptManager;
        scripts.DoString("count = 0; function called(sender) count = count + sender end");
        LuaFunction function = scripts.GetFunction("called")!;
        EngineEventHandler callback = EngineEventDelegate.Proxy(function);
        callback(5);
        function.Dispose();
        callback(5);
        EngineEventDelegate.Proxy(null)(5);
        // The sum is 0 + 5. The calls after the disposal and through the proxy of null add nothing
        // and don't throw.
        Assert.Equal(5.0, scripts.GetObject("count"));
    }

    [Theory]
    [InlineData(Log.LogType.None, "T")]
    [InlineData(Log.LogType.Exception, "Tx")]
    [InlineData(Log.LogType.Error, "Txe")]
    [InlineData(Log.LogType.Warning, "Txew")]
    [InlineData(Log.LogType.Info, "Txewi")]
    public void The_log_level_decides_which_lines_reach_the_console(Log.LogType level, string passing)
    {
        Log.CurLogType = level;
        try
        {
            using LogLines log = new();
            Log.LogTemp("T");
            Log.LogException(new InvalidOperationException("x"));
            Log.LogError("e");
            Log.LogWarning("w");
            Log.LogInfo("i");
            // Lines that end in a space are dropped. The last characters of the others are joined,
            // so the Error level gives "T" + "x" + "e".
            Assert.Equal(passing, string.Concat(log.FindAll(line => !line.EndsWith(' ')).ConvertAll(line => line[^1])));
        }
        finally
        {
            Log.CurLogType = Log.LogType.Info;
        }
    }

    [Fact]
    public void Lists_can_be_extended_with_copies_of_their_last_element()
    {
        List<string> list = ["a", "b"];
        Utility.Resize(list, 4);
        Assert.Equal(["a", "b", "b", "b"], list);
        Utility.Resize(list, 1);
        Utility.Resize(list, 3, "d");
        Assert.Equal(["a", "d", "d"], list);

        List<(int, string)> pairs = [(1, "x"), (0, "y"), (1, "z")];
        // Both pairs with key 1 must keep their order, "x" before "z", which List.Sort doesn't
        // guarantee.
        Utility.StableSort(pairs, (a, b) => a.Item1.CompareTo(b.Item1));
        Assert.Equal([(0, "y"), (1, "x"), (1, "z")], pairs);
    }
}
