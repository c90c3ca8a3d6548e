/*
 * Checks how assets, bundles and tables are loaded, counted and released. Tests ship bundles
 * through FrameworkRun, load the indices and then ask the resource manager for content; indices
 * must be loaded after the bundles were added, because that step saves the app's index. Whether a
 * bundle was released is seen from its loaded state, or from the reference count of a newly
 * created proxy.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using System.Text;
using QVEngine;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

public sealed class ResourceManagerTests : IDisposable
{
    private readonly FrameworkRun _run = new();

    private BaseResourceManager Manager => _run.Engine.ResourceManager;

    private BundleCache Bundles => Manager.GetBundleCache()!;

    public void Dispose() => _run.Dispose();

    /// <summary>
    /// Steps frames until the load calls back, so the returned task already has its results.
    /// </summary>
    private LoadAssetTask Load(params List<string> names) => _run.Finish<LoadAssetTask>(callback => Manager.LoadAssets(names, callback, null));

    private static string Text(EngineObject? asset) => ((TextAsset)asset!).Text;

    [Fact]
    public void Assets_are_loaded_from_their_bundles_which_are_closed_afterwards()
    {
        // "lost.bundle" is never shipped. A missing dependency must not prevent the assets of
        // a.bundle from loading.
        _run.Ship("a.bundle", ["shared.bundle", "lost.bundle"], ("a1.txt", "one"), ("a2.txt", "two"));
        _run.Ship("shared.bundle", [], ("s.txt", "shared"));
        using ContentFolder builtIn = new(("font.txt", "built in"));
        _run.Index.Add("Resources\t\t\t0\tfont.txt;\t");
        // The index promises this bundle, but no file is created for it, so "b.txt" has to end up
        // in the error list.
        _run.Index.Add("broken.bundle\t\t\t0\tb.txt;\t");
        _run.LoadIndices();
        List<float> progress = [];

        LoadAssetTask load = _run.Finish<LoadAssetTask>(callback =>
            Manager.LoadAssets(["a1.txt", "font.txt", "a2.txt", "s.txt", "unknown", "b.txt", ""], callback, sender => progress.Add(((LoadAssetTask)sender!).Process)));

        Assert.Equal(["a1.txt", "a2.txt", "font.txt", "s.txt"], load.LoadedAssetList.Keys.Order());
        Assert.Equal(["b.txt", "unknown"], load.ErrorList.Order());
        // The empty name isn't counted, which leaves six requests. Progress is reported for the
        // four assets that load, not for the two that fail.
        Assert.Equal([1 / 6f, 2 / 6f, 3 / 6f, 4 / 6f], progress);
        Assert.Equal("two", Text(Manager.AssetCache["a2.txt"]));
        Assert.Equal("built in", Text(Manager.GetAssetFromCache("font.txt")));
        foreach (string name in new[] { "a.bundle", "shared.bundle" }) Assert.False(Bundles.IsLoaded(name));
        // Creating the proxy adds one reference. A count of 1 therefore means that the load left
        // none behind.
        Assert.Equal(1, Bundles.CreateProxy("shared.bundle")!.RefCount);
    }

    [Fact]
    public void A_cancelled_load_releases_its_bundles()
    {
        _run.Ship("a.bundle", ["shared.bundle"], ("a.txt", "one"));
        _run.Ship("shared.bundle", [], ("s.txt", "shared"));
        _run.LoadIndices();
        // The task is created directly, so that the test can cancel it between two frames.
        LoadBundleAssetTask load = new();
        List<string> events = [];
        load.FinishedEvent += _ => events.Add("finished");
        load.CanceledEvent += _ => events.Add("canceled");
        load.PostFinishedEvent += _ => events.Add("post");
        load.Init(["a.txt", "s.txt"], Manager.ResIndices, Bundles, "Assets/Zorva");
        load.Run();
        // This frame starts the work without completing it. The cancellation takes effect in the
        // next one.
        _run.Frames(1);
        load.RequiredCancel();
        _run.Frames(1);
        // Cancelling replaces the finished event, but the final event is still raised, so clean-up
        // can rely on it.
        Assert.Equal(["canceled", "post"], events);
        Assert.Equal(1, Bundles.CreateProxy("a.bundle")!.RefCount);
        Assert.Equal(1, Bundles.CreateProxy("shared.bundle")!.RefCount);
    }

    [Fact]
    public void A_bundle_stays_loaded_only_while_something_holds_a_reference_to_it()
    {
        _run.Ship("a.bundle", ["shared.bundle"], ("a.txt", "one"));
        _run.Ship("b.bundle", ["shared.bundle"], ("b.txt", "two"));
        _run.Ship("shared.bundle", [], ("s.txt", "shared"));
        _run.LoadIndices();

        LoadBundleTask load = _run.Finish<LoadBundleTask>(callback => Manager.LoadBundles(["a.bundle", "b.bundle", "unknown"], sender =>
        {
            // The dependency is in the list although it wasn't requested by name, because
            // includeDeps is set. The extra reference to a.bundle has to be taken in this
            // callback, before the task gives up its own references.
            Assert.Equal(["a.bundle", "b.bundle", "shared.bundle"], ((LoadBundleTask)sender!).LoadedBundleList.Keys.Order());
            ((LoadBundleTask)sender).LoadedBundleList["a.bundle"].IncRefCount();
            callback(sender);
        }, null, includeDeps: true));

        Assert.Equal(["shared.bundle"], load.ErrorList);
        // Three names were requested, and the dependency shared by a.bundle and b.bundle counts
        // once: 3 + 1 = 4.
        Assert.Equal(4, load.TotalRequestBundleCount);
        Assert.True(Bundles.IsLoaded("a.bundle"));
        Assert.False(Bundles.IsLoaded("b.bundle"));
        // The reference to a.bundle keeps that bundle open, but not its dependency.
        Assert.False(Bundles.IsLoaded("shared.bundle"));
    }

    [Fact]
    public void A_persistent_bundle_is_never_closed()
    {
        _run.Ship("a.bundle", [], ("a.txt", "one"));
        _run.LoadIndices();
        Manager.SetBundlePersist("a.bundle", includeDependencies: false);
        Load("a.txt");
        Assert.True(Bundles.IsLoaded("a.bundle"));

        using LogLines log = new();
        // Even an explicit release doesn't close the bundle. It is logged instead.
        Bundles.ReleaseProxyByName("a.bundle");
        Assert.True(Bundles.IsLoaded("a.bundle"));
        Assert.EndsWith("Close a Persist AssetsBundle: a.bundle", Assert.Single(log));
    }

    [Fact]
    public void Bundles_are_found_even_if_their_names_contain_a_hash()
    {
        // FrameworkRun switches this static setting off and its Dispose switches it on again, so
        // other tests aren't affected. It has to be set before the load, which then looks for
        // "a.HASH.bundle", the hash placed before the extension.
        EngineConfig.AssetBundlesNameWithGUID = new(true);
        _run.AddBundle(_run.AppFolder, "a.HASH.bundle", [], ("a.txt", "one"));
        _run.Index.Add("a.bundle\tHASH\t\t0\ta.txt;\t");
        _run.LoadIndices();
        Assert.Equal("one", Text(Load("a.txt").LoadedAssetList.GetValue("a.txt")));
    }

    [Fact]
    public void Assets_that_are_removed_from_the_cache_are_destroyed()
    {
        _run.Ship("a.bundle", [], ("a.txt", "one"), ("b.txt", "two"));
        _run.LoadIndices();
        Load("a.txt", "b.txt");
        // Without immediate destruction the asset stays available in the cache after this call.
        Manager.RemoveAssetFromCache("a.txt", destroyImmediate: false);
        Assert.True(Manager.ContainInCache("a.txt"));
        Manager.RemoveAssetFromCache("a.txt", destroyImmediate: true);
        Assert.False(Manager.ContainInCache("a.txt"));
        Assert.True(Manager.AssetCache["a.txt"].IsDestroyed);
        Manager.ClearAssetCache(destroyAllImmediate: true);
        Assert.True(Manager.AssetCache["b.txt"].IsDestroyed);
    }

    [Fact]
    public void A_table_from_a_patch_replaces_the_one_in_the_main_bundle()
    {
        _run.AddBundle(_run.AppFolder, "tables.bundle", [], ("Tables/a.bytes", "old a"), ("Tables/b.bytes", "old b"));
        _run.Index.Add("tables.bundle\t\t\t0\t\t");
        _run.AddBundle(_run.DataFolder, "patch.bundle", [], ("Tables/b.bytes", "new b"));
        // The patch lists the table by its bare name "b", not by a path. The saved index goes to
        // the data folder, where indices of patches are read.
        new AssetFileIndices { AssetList = [AssetFileInfo.FromCsv("patch.bundle\t\t\t0\tb;\t")!] }.Save(_run.Engine.FileManager.FullDynamicFileIndicesPath);
        _run.LoadIndices();

        Manager.CreateMetaTableCache("tables.bundle", "", "Assets/Zorva/Tables");
        // Tables can't be read until their main bundle is loaded, and the result until then is
        // null.
        Assert.Null(Manager.GetMetaTable("a"));
        _run.Finish<LoadBundleTask>(callback => Manager.LoadBundles(["tables.bundle"], callback, null, includeDeps: false));
        Assert.Equal("old a", Encoding.UTF8.GetString(Manager.GetMetaTable("a")!));
        Assert.Equal("new b", Encoding.UTF8.GetString(Manager.GetMetaTable("b")!));
        // No call requested patch.bundle by name. Reading table b opened it, and it stays open for
        // further reads.
        Assert.True(Bundles.IsLoaded("patch.bundle"));

        // Closing the cache gives up its hold on the main bundle, and tables read as null again.
        Manager.CloseMetaTableCache();
        Assert.False(Bundles.IsLoaded("tables.bundle"));
        Assert.Null(Manager.GetMetaTable("a"));
    }
}
