/*
 * Checks how AssetsManager reports progress, switches the engine's loading mode and releases
 * assets. The constructor ships one bundle with two assets and loads the indices, which has to
 * happen before any load. Load then runs one complete load, while the engine's notifications and
 * the progress callbacks write to the same list, so that a test can compare their order.
 */
using System;
using System.Collections.Generic;
using Game;
using QVEngine;
using QVEngine.LuaType;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class AssetsManagerTests : IDisposable
{
    private readonly FrameworkRun _run = new();
    private readonly AssetsManager _assets = new();
    private readonly List<string> _reports = [];

    public AssetsManagerTests()
    {
        _run.Ship("a.bundle", [], ("Prefab/Character/a.txt", "a"), ("Prefab/Dynamic/b.txt", "b"));
        _run.LoadIndices();
        // Notifications are recorded by their parameter names, so one without parameters becomes
        // "screen " with a trailing space.
        _run.Engine.SendNotification = sender => _reports.Add($"screen {string.Join(' ', ((GameNotificationParam)sender!).listKeys)}");
    }

    public void Dispose() => _run.Dispose();

    /// <summary>
    /// Clears the earlier reports, then steps the loop until the final callback has run. Loading
    /// mode must be on as soon as LoadAssets returns, and afterwards it may stay on only if another
    /// load is running.
    /// </summary>
    private void Load(Dictionary<string, string>? flag, bool anotherIsRunning = false)
    {
        _reports.Clear();
        bool finished = false;
        _assets.LoadAssets(["Prefab/Character/a.txt", "Prefab/Dynamic/b.txt"], _ => finished = true, sender => _reports.Add(sender switch
        {
            ObjectDictionary numbers => string.Join(' ', numbers.Keys),
            LoadAssetTask task => $"{task.Process}",
            _ => "nothing",
        }), flag);
        Assert.True(_run.Loop.IsLoading);
        _run.Loop.StepUntil(() => finished);
        Assert.Equal(anotherIsRunning, _run.Loop.IsLoading);
    }

    [Fact]
    public void Progress_reports_contain_no_data_of_earlier_loads()
    {
        Load(new() { ["loadingProcessType"] = "tip", ["showProcess"] = "" });
        // Two assets give the steps 1/2 = 0.5 and 2/2 = 1. The last notification has no
        // parameters.
        Assert.Equal(["screen processNum totalNum loadingProcessType", "processNum totalNum loadingProcessType", "0.5", "1", "screen "], _reports);
        Load(new() { ["showProcess"] = "" });
        // The "loadingProcessType" of the first load must not appear again.
        Assert.Equal(["processNum totalNum", "0.5", "1"], _reports);
    }

    [Fact]
    public void The_loading_screen_stays_open_after_loading_but_the_loading_indicator_disappears()
    {
        Load(AssetsManager.ProcessLoadingFlag);
        Assert.Equal(["0.5", "1"], _reports);
        Load(AssetsManager.TipLoadingFlag);
        Assert.Equal(["0.5", "1", "screen "], _reports);
    }

    [Fact]
    public void The_engine_stays_in_loading_mode_until_all_loads_have_finished()
    {
        EngineLoop loop = _run.Loop;
        // This stands for a second load. Loading mode is left only when each BeginLoading has its
        // EndLoading.
        loop.BeginLoading();
        Load(null, anotherIsRunning: true);
        loop.EndLoading();
        Assert.False(loop.IsLoading);
    }

    [Fact]
    public void After_a_battle_only_the_assets_of_roles_stay_loaded()
    {
        Load(null);
        EngineObject thing = _assets.GetAsset("Prefab/Dynamic/b.txt")!;
        _assets.DestroyAllAssets();
        Assert.True(thing.IsDestroyed);
        Assert.Equal(["Prefab/Character/a.txt"], _run.Engine.ResourceManager.AssetCache.Keys);
    }
}
