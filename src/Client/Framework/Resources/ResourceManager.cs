using System.Collections.Generic;

namespace QVEngine;

/// <summary>Loads assets from bundles, which are shared through a <see cref="BundleCache"/>.</summary>
public sealed class ResourceManager : BaseResourceManager
{
    private readonly BundleCache _bundleCache = new();

    public override BundleCache GetBundleCache() => _bundleCache;

    public override void SetBundlePersist(string bundleName, bool includeDependencies)
    {
        if (ResIndices.GetBundleFileInfo(bundleName) is not { } file)
        {
            Log.LogError("SetBundlePersist: Can not find file in ResIndices " + bundleName);
            return;
        }
        _bundleCache.SetPersist(bundleName);
        if (!includeDependencies) return;
        foreach (string name in file.Dependences)
        {
            if (ResIndices.HasBundleFileInfo(name)) _bundleCache.SetPersist(name);
            else Log.LogError("SetBundlePersist: Can not find dependence file in ResIndices" + name);
        }
    }

    /// <summary>
    /// Loads whole bundles, and releases them when <paramref name="finishCallback"/> returns. To keep a bundle longer, the callback must
    /// add a reference to it.
    /// </summary>
    public override void LoadBundles(List<string>? bundleNames, EngineEventHandler? finishCallback, EngineEventHandler? processCallback, bool includeDeps)
    {
        if (bundleNames == null) return;
        LoadBundleTask task = new();
        task.FinishedEvent += finishCallback;
        task.ProcessEvent += processCallback;
        task.PostFinishedEvent += _ => task.Clean();
        task.Init(WithDependencies(bundleNames, includeDeps), ResIndices, _bundleCache);
        task.Run();
    }

    /// <summary>Does nothing. Only kept because scripts may call it. To log the bundles, use <see cref="BundleCache.Dump"/>.</summary>
    public void DumpBundleCache() { }

    protected override ITextFileCache MakeLuaFileCache(string luaBundleName, string luafilePath, string relativePathInBundle) =>
        new LuaFileCache(_bundleCache, luaBundleName, ResIndices, relativePathInBundle);

    protected override ITextFileCache MakeMetaTableCache(string metaBundleName, string metaFilePath, string relativePathInBundle) =>
        new TextFileCache(_bundleCache, metaBundleName, ResIndices, relativePathInBundle);

    protected override LoadAssetTask MakeLoadAssetTask(List<string> objNames)
    {
        LoadBundleAssetTask task = new();
        task.Init(objNames, ResIndices, _bundleCache, Engine.RelativeAssetPath);
        return task;
    }

    // No recursion is needed, because Dependences contains both the direct and the indirect dependencies of a bundle.
    private List<string> WithDependencies(List<string> bundleNames, bool includeDeps)
    {
        List<string> all = [];
        foreach (string name in bundleNames)
        {
            if (ResIndices.GetBundleFileInfo(name) is not { } file)
            {
                Log.LogError("LoadBundles: Can not find file in ResIndices " + name);
                continue;
            }
            all.Add(name);
            if (!includeDeps) continue;
            foreach (string needed in file.Dependences)
            {
                if (ResIndices.HasBundleFileInfo(needed)) all.Add(needed);
                else Log.LogError("LoadBundles: Can not find dep file in ResIndices" + needed);
            }
        }
        return all;
    }
}
