using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;
using Zorva.Engine;

namespace QVEngine;

/// <summary>
/// Loads assets by name. Also loads the bundles that contain them and the dependencies of these bundles, and releases them when they are
/// no longer needed. Built-in resources, which need no bundle, are loaded last.
/// </summary>
public sealed class LoadBundleAssetTask : LoadAssetTask
{
    private readonly List<LoadUnit> _loadingQueue = [];

    // The bundles that are being loaded. Each entry adds 1 to its bundle's reference count.
    private readonly List<BundleProxy> _loadingSession = [];

    private ResBundleIndices _resIndices = null!;
    private BundleCache _bundleCache = null!;
    private LoadLocalAssetTask? _loadLocalTask;
    private string? _relativeAssetPath;

    public void Init(IEnumerable<string> assetNames, ResBundleIndices bundleIndicies, BundleCache cache, string? relativePath)
    {
        ArgumentNullException.ThrowIfNull(assetNames);
        ArgumentNullException.ThrowIfNull(bundleIndicies);
        ArgumentNullException.ThrowIfNull(cache);
        _resIndices = bundleIndicies;
        _bundleCache = cache;
        _relativeAssetPath = relativePath;

        OrderedDictionary<string, LoadUnit> units = [];
        List<string> local = [];
        int count = 0;
        foreach (string name in assetNames)
        {
            if (string.IsNullOrEmpty(name)) continue;
            count++;
            AssetInfo? asset = bundleIndicies.GetAssetInfo(name);
            if (asset?.Storage == AssetInfo.StorageMode.Resources) local.Add(name);
            else if (asset?.Storage == AssetInfo.StorageMode.Native) AddtoError("Not Support Native Asset Load: " + name);
            else if (bundleIndicies.GetBundleFileInfo(asset?.VirtualPath) is not { } file) AddtoError(name);
            else if (units.TryGetValue(file.FileName, out LoadUnit? unit)) unit.AssetNames.Add(name);
            else units.Add(file.FileName, MakeUnit(file, name));
        }
        TotalRequestAssetCount = count;

        // Don't fill the queue earlier: its order depends on the reference counts, which the loop above changes.
        _loadingQueue.Clear();
        foreach (LoadUnit unit in units.Values) AddUnitToQueue(unit);

        if (local.Count == 0) return;
        _loadLocalTask = new LoadLocalAssetTask { MaxLoadingSession = MaxLoadingSession, AddAsset_CB = AddAssetToContainer };
        _loadLocalTask.Init(local);
    }

    /// <summary>Writes the load queue to "LoadUnit.txt" in the persistent data folder, for debugging.</summary>
    public void DumpLoadQueue()
    {
        StringBuilder text = new();
        foreach (LoadUnit unit in _loadingQueue)
        {
            text.Append($"{unit.Main.Name} : {unit.Main.RefCount} LoadOrder:{unit.LoadOrder}\n\t Asset: \n");
            foreach (string name in unit.AssetNames) text.Append($"\t\t{name}\n");
            text.Append("\t Dependencies: \n");
            foreach (BundleProxy needed in unit.Dependencies) text.Append($"\t\t{needed.Name} : {needed.RefCount}\n");
        }
        File.WriteAllText(FileUtil.PathCombine(Folders.PersistentData, "LoadUnit.txt"), text.ToString());
    }

    protected override IEnumerator<Wait?>? CoroutineMethod()
    {
        while (!LoadProcess()) yield return null;
        if (_loadLocalTask == null) yield break;
        _loadLocalTask.Run();
        while (!_loadLocalTask.Finished) yield return null;
    }

    protected override bool LoadProcess()
    {
        ProcessLoadingSession();
        for (int i = 0; i < _loadingQueue.Count; i++)
        {
            LoadUnit unit = _loadingQueue[i];
            bool ready = true;
            foreach (BundleProxy needed in unit.Dependencies)
            {
                if (needed.Settled) continue;
                ready = false;
                if (!GoOnLoading(needed)) return false;
            }
            if (!unit.Main.Settled)
            {
                if (!GoOnLoading(unit.Main)) return false;
            }
            else if (ready)
            {
                LoadAssetFromBundle(unit);
                CleanLoadUnit(unit);
                _loadingQueue.RemoveAt(i--);
            }
        }
        return _loadingQueue.Count == 0;
    }

    protected override void OnCanceledClean()
    {
        foreach (LoadUnit unit in _loadingQueue) CleanLoadUnit(unit);
        _loadingQueue.Clear();
        foreach (BundleProxy proxy in _loadingSession) _bundleCache.ReleaseProxy(proxy);
        _loadingSession.Clear();
        _loadLocalTask?.RequiredCancel();
    }

    private LoadUnit MakeUnit(AssetFileInfo file, string firstAsset)
    {
        LoadUnit unit = new(_bundleCache.CreateProxy(file.FileName)!, firstAsset);
        foreach (string name in file.Dependences)
        {
            if (_bundleCache.CreateProxy(name) is { } needed) unit.Dependencies.Add(needed);
            else AddtoError(firstAsset);
        }
        return unit;
    }

    // Inserts a unit into the queue, which is sorted by LoadOrder. Units with the same LoadOrder and the same first dependency are kept
    // together. A unit comes last if it has no dependencies and its bundle isn't shared.
    private void AddUnitToQueue(LoadUnit unit)
    {
        if (unit.Dependencies.Count > 0 || _bundleCache.IsShared(unit.Main))
            unit.LoadOrder = unit.Main.RefCount + unit.Dependencies.Sum(needed => needed.RefCount);

        int place = unit.LoadOrder == LoadUnit.MaxLoadOrder ? -1 : _loadingQueue.FindIndex(other =>
            unit.LoadOrder < other.LoadOrder ||
            (unit.LoadOrder == other.LoadOrder && unit.Dependencies.FirstOrDefault() == other.Dependencies.FirstOrDefault()));
        _loadingQueue.Insert(place < 0 ? _loadingQueue.Count : place, unit);
    }

    private void ProcessLoadingSession()
    {
        for (int i = 0; i < _loadingSession.Count; i++)
        {
            BundleProxy proxy = _loadingSession[i];
            if (!proxy.TryLoadBundleFromLoader()) continue;
            _loadingSession.RemoveAt(i--);
            _bundleCache.ReleaseProxy(proxy);
        }
    }

    // Starts or continues loading a bundle. Returns false if it can't start because too many requests are running.
    private bool GoOnLoading(BundleProxy proxy)
    {
        if (proxy.IsLoading)
        {
            proxy.TryLoadBundleFromLoader();
            return true;
        }
        if (_loadingSession.Count >= MaxLoadingSession) return false;
        proxy.CreateLoader(_resIndices);
        _loadingSession.Add(_bundleCache.CopyProxy(proxy)!);
        return true;
    }

    private void LoadAssetFromBundle(LoadUnit unit)
    {
        foreach (string name in unit.AssetNames)
        {
            string path = FileUtil.PathCombine(_relativeAssetPath, name);
            if (!unit.Main.Loaded) AddtoError(name);
            else if (unit.Main.LoadAsset(path) is { } asset) AddAssetToContainer(name, asset);
            else AddtoError($"Load Asset {name} in {path}");
        }
    }

    private void CleanLoadUnit(LoadUnit unit)
    {
        foreach (BundleProxy needed in unit.Dependencies) _bundleCache.ReleaseProxy(needed);
        _bundleCache.ReleaseProxy(unit.Main);
    }

    /// <summary>The assets to load from one bundle. Holds a reference to the bundle and to each of its dependencies.</summary>
    private sealed class LoadUnit(BundleProxy main, string firstAsset)
    {
        public const int MaxLoadOrder = int.MaxValue;

        public BundleProxy Main { get; } = main;
        public List<BundleProxy> Dependencies { get; } = [];
        public List<string> AssetNames { get; } = [firstAsset];
        public int LoadOrder { get; set; } = MaxLoadOrder;
    }
}
