using System;
using System.IO;
using Zorva.Engine;

namespace QVEngine;

/// <summary>Loads and unloads an asset bundle, and counts the references to it.</summary>
public sealed class BundleProxy
{
    private UrlRequest? _loader;

    public BundleProxy(string name)
    {
        ArgumentException.ThrowIfNullOrEmpty(name);
        Name = name;
    }

    public string Name { get; }
    public int RefCount { get; private set; }

    /// <summary>The bundle, or null if it isn't loaded.</summary>
    public Bundle? InnerAB { get; private set; }
    public bool Loaded => InnerAB != null;
    public bool IsLoading => _loader != null;

    /// <summary>Whether the last attempt to load the bundle failed.</summary>
    public bool Failed { get; private set; }

    /// <summary>Whether the bundle has been loaded or has failed to load.</summary>
    public bool Settled => Loaded || Failed;

    /// <summary>Whether the bundle must stay in memory until the program exits.</summary>
    public bool Persist { get; private set; }

    /// <summary>Whether unloading the bundle also destroys the assets loaded from it.</summary>
    public bool UnloadAllLoadedObjects { get; set; }

    public void IncRefCount() => RefCount++;

    public void DecRefCount() => RefCount--;

    public EngineObject? LoadAsset(string name) => string.IsNullOrEmpty(name) ? null : InnerAB?.Load(name);

    /// <summary>Starts loading the bundle from the folder that <paramref name="indices"/> specifies for it.</summary>
    public void CreateLoader(ResBundleIndices indices)
    {
        string folder = indices.GetBundleURL(Name, out string hash);
        if (EngineConfig.AssetBundlesNameWithGUID) CreateLoaderWithGUID(folder, hash);
        else CreateLoader(folder);
    }

    public void CreateLoader(string URL) => CreateLoaderWithName(URL, Name);

    public void CreateLoaderWithGUID(string URL, string guidFix) => CreateLoaderWithName(URL, FileUtil.WithHash(Name, guidFix));

    /// <summary>
    /// Returns whether loading has finished, successfully or not. Call this repeatedly until it returns true, because it also stores the
    /// loaded bundle.
    /// </summary>
    public bool TryLoadBundleFromLoader()
    {
        if (Settled) return true;
        if (_loader == null)
        {
            Failed = true;
            return true;
        }
        if (!_loader.IsDone) return false;

        try
        {
            InnerAB = _loader.ToBundle();
        }
        catch (Exception e)
        {
            Log.LogException(e);
        }
        Failed = !Loaded;
        if (Failed) Log.LogWarning($"Load Bundle {Name} Failed. At: {_loader.Url}");
        KeepIfPersistent();
        if (_loader.Error.Length > 0) Log.LogError($"Load Bundle {Name}: {_loader.Error}");
        _loader.Dispose();
        _loader = null;
        return true;
    }

    /// <summary>Loads the bundle synchronously, given the "file://" URL of its folder. Throws if the file can't be read.</summary>
    public void ImmediatelyLoad(string URL)
    {
        if (Loaded) return;
        _loader?.Dispose();
        _loader = null;
        string path = FileUrl.ToPath(FileUtil.PathCombine(URL, Name));
        InnerAB = Bundle.FromBytes(File.ReadAllBytes(path));
        Failed = !Loaded;
        if (Failed) Log.LogError("BundleProxy Immediately Load Failed From bytes at File " + path);
        KeepIfPersistent();
    }

    /// <summary>Keeps the bundle in memory until the program exits, by adding a reference that is never released.</summary>
    public void SetPersist()
    {
        Persist = true;
        RefCount++;
        KeepIfPersistent();
    }

    public void Close()
    {
        _loader?.Dispose();
        _loader = null;
        Failed = false;
        if (Persist)
        {
            Log.LogError("Close a Persist AssetsBundle: " + Name);
            return;
        }
        RefCount = 0;
        if (InnerAB == null) Log.LogWarning("ReClose AssetsBundleL " + Name);
        InnerAB?.Unload(UnloadAllLoadedObjects);
        InnerAB = null;
    }

    private void CreateLoaderWithName(string URL, string name)
    {
        if (_loader != null) throw new InvalidOperationException($"{Name} is being loaded already");
        _loader = UrlRequest.Get(FileUtil.PathCombine(URL, name));
        Failed = false;
    }

    private void KeepIfPersistent()
    {
        if (Persist) EngineSystem.Instance?.AddPersistObject(InnerAB);
    }
}
