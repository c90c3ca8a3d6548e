using System.Collections.Generic;

namespace QVEngine;

/// <summary>
/// Shares loaded bundles by reference counting. Callers must release every proxy that this class returns. Releasing the last reference
/// unloads the bundle.
/// </summary>
public sealed class BundleCache
{
    public const int RefCount_NotUsed = 0;

    private readonly Dictionary<string, BundleProxy> _bundlesCache = [];

    /// <summary>Returns the proxy for a bundle and adds a reference. Doesn't load the bundle.</summary>
    public BundleProxy? CreateProxy(string? name)
    {
        if (string.IsNullOrEmpty(name)) return null;
        if (!_bundlesCache.TryGetValue(name, out BundleProxy? proxy)) _bundlesCache.Add(name, proxy = new BundleProxy(name));
        proxy.IncRefCount();
        return proxy;
    }

    /// <summary>Adds a reference to the proxy's bundle. Returns the same proxy.</summary>
    public BundleProxy? CopyProxy(BundleProxy? proxy)
    {
        proxy?.IncRefCount();
        return proxy;
    }

    public void ReleaseProxy(BundleProxy? proxy)
    {
        if (proxy == null) return;
        proxy.DecRefCount();
        if (proxy.RefCount <= RefCount_NotUsed) proxy.Close();
    }

    public void ReleaseProxyByName(string? name) => ReleaseProxy(Find(name));

    public bool IsLoaded(string? name) => Find(name) is { Loaded: true };

    /// <summary>Marks a bundle as persistent: once loaded, it stays in memory until the program exits.</summary>
    public void SetPersist(string? bundleName)
    {
        if (CreateProxy(bundleName) is not { } proxy) return;
        proxy.SetPersist();
        proxy.DecRefCount();
    }

    public bool IsShared(BundleProxy? proxy) => proxy is { RefCount: > 1 };

    /// <summary>Logs all bundles that are referenced or loaded.</summary>
    public void Dump()
    {
        foreach (BundleProxy proxy in _bundlesCache.Values)
        {
            if (proxy.RefCount > RefCount_NotUsed) Log.LogInfo($"Bundle Is In Used And {(proxy.Loaded ? "Loaded" : "UnLoaded")}: {proxy.Name}");
            else if (proxy.Loaded) Log.LogInfo("Bundle Is Loaded And Not In Used And : " + proxy.Name);
        }
    }

    private BundleProxy? Find(string? name) => name == null ? null : _bundlesCache.GetValueOrDefault(name);
}
