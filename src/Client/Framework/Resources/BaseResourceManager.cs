using System;
using System.Collections.Generic;
using System.Linq;
using Zorva.Engine;

namespace QVEngine;

/// <summary>Loads assets, bundles and text files by name.</summary>
public abstract class BaseResourceManager : BaseManager
{
    private readonly Dictionary<string, WeakReference<EngineObject>> _assetCache = [];
    private ITextFileCache? _luaCache;
    private ITextFileCache? _metaTableCache;

    /// <summary>Maps asset names to files. Replacing it doesn't affect loading tasks that are already running.</summary>
    public ResBundleIndices ResIndices { get; set; } = new();

    /// <summary>All loaded assets by name. They stay in memory until they are removed from this dictionary.</summary>
    public Dictionary<string, EngineObject> AssetCache { get; } = [];

    /// <summary>The names of all script files, whether loaded or not.</summary>
    internal IEnumerable<string> ScriptNames => _luaCache?.Names.Where(name => name.EndsWith(".lua", StringComparison.Ordinal)) ?? [];

    /// <summary>Keeps a bundle, and optionally its dependencies, in memory until the program exits.</summary>
    public abstract void SetBundlePersist(string bundleName, bool includeDependencies);

    public void SetBundlesPersist(List<string>? bundleNames, bool includeDependencies)
    {
        foreach (string name in bundleNames ?? []) SetBundlePersist(name, includeDependencies);
    }

    /// <summary>Returns the cache of loaded bundles, or null in development mode, where there are no bundles.</summary>
    public abstract BundleCache? GetBundleCache();

    public void CreateLuaFileCache(string luaBundleName, string luafilePath, string relativePathInBundle)
    {
        if (_luaCache != null) Log.LogError("Create Lua File Cache Repeat");
        else _luaCache = MakeLuaFileCache(luaBundleName, luafilePath, relativePathInBundle);
    }

    public void CloseLuaFileCache()
    {
        _luaCache?.Close();
        _luaCache = null;
    }

    public void CreateMetaTableCache(string metaBundleName, string metaFilePath, string relativePathInBundle)
    {
        if (_metaTableCache != null) Log.LogError("Create MetaTable File Cache Repeat");
        else _metaTableCache = MakeMetaTableCache(metaBundleName, metaFilePath, relativePathInBundle);
    }

    public void CloseMetaTableCache()
    {
        _metaTableCache?.Close();
        _metaTableCache = null;
    }

    /// <summary>Returns the contents of a configuration table.</summary>
    public virtual byte[]? GetMetaTable(string name) => _metaTableCache?.LoadFileDefault(name);

    public abstract void LoadBundles(List<string>? bundleNames, EngineEventHandler? finishCallback, EngineEventHandler? processCallback, bool includeDeps);

    public void LoadSingleBundle(string bundleName, EngineEventHandler? finishCallback, EngineEventHandler? processCallback, bool includeDeps) =>
        LoadBundles([bundleName], finishCallback, processCallback, includeDeps);

    /// <summary>
    /// Loads assets and adds them to <see cref="AssetCache"/>. Afterwards, passes the <see cref="LoadAssetTask"/> to
    /// <paramref name="finishCallback"/>, even if some assets couldn't be loaded.
    /// </summary>
    public void LoadAssets(List<string>? objNames, EngineEventHandler? finishCallback, EngineEventHandler? processCallback)
    {
        if (objNames == null) return;
        LoadAssetTask task = MakeLoadAssetTask(objNames);
        task.PreFinishedEvent += PreLoadAssetFinished;
        task.FinishedEvent += finishCallback;
        task.ProcessEvent += processCallback;
        task.Run();
    }

    public void LoadSingleAsset(string objName, EngineEventHandler? finishCallback, EngineEventHandler? processCallback) =>
        LoadAssets([objName], finishCallback, processCallback);

    // The methods below use _assetCache. Unlike AssetCache, it holds weak references, so it doesn't keep assets in memory.

    public EngineObject? GetAssetFromCache(string name) =>
        _assetCache.TryGetValue(name, out WeakReference<EngineObject>? entry) && entry.TryGetTarget(out EngineObject? asset) && asset.Exists() ? asset : null;

    public void AddAssetCache(string name, EngineObject? asset)
    {
        if (asset.Exists()) _assetCache[name] = new WeakReference<EngineObject>(asset);
    }

    public bool ContainInCache(string name) => GetAssetFromCache(name) != null;

    /// <summary>
    /// Destroys an asset and removes it from the weak cache. The caller must also remove it from <see cref="AssetCache"/>.
    /// </summary>
    /// <param name="destroyImmediate">If false, the method only logs a warning.</param>
    public void RemoveAssetFromCache(string name, bool destroyImmediate)
    {
        if (!destroyImmediate)
        {
            EngineLog.Write(LogKind.Warning, "Not Required to Remove Asset from Weak Reference Cache");
            return;
        }
        if (GetAssetFromCache(name) is not { } asset) return;
        asset.Destroy();
        _assetCache.Remove(name);
    }

    public void ClearAssetCache(bool destroyAllImmediate)
    {
        if (!destroyAllImmediate)
        {
            EngineLog.Write(LogKind.Warning, "Not Required to Clear Assets Weak Reference Cache");
            return;
        }
        foreach (string name in _assetCache.Keys) GetAssetFromCache(name)?.Destroy();
        _assetCache.Clear();
    }

    protected abstract ITextFileCache MakeLuaFileCache(string luaBundleName, string luafilePath, string relativePathInBundle);

    protected abstract ITextFileCache MakeMetaTableCache(string metaBundleName, string metaFilePath, string relativePathInBundle);

    protected abstract LoadAssetTask MakeLoadAssetTask(List<string> objNames);

    private void PreLoadAssetFinished(object? sender)
    {
        foreach ((string name, EngineObject? asset) in ((LoadAssetTask)sender!).LoadedAssetList)
        {
            AddAssetCache(name, asset);
            AssetCache[name] = asset!;
        }
    }
}
