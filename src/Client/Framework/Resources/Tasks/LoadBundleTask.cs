using System;
using System.Collections.Generic;

namespace QVEngine;

/// <summary>
/// Loads whole bundles and keeps them until <see cref="Clean"/> is called. To keep a bundle longer, increase its reference count.
/// </summary>
public sealed class LoadBundleTask : LoadTask
{
    // The bundles that are waiting to be loaded, and those that are being loaded. The task holds one reference to each.
    private readonly List<BundleProxy> _loadingQueue = [];
    private readonly List<BundleProxy> _loadingSession = [];

    private ResBundleIndices _resIndices = null!;
    private BundleCache _bundleCache = null!;

    public Dictionary<string, BundleProxy> LoadedBundleList { get; } = [];

    /// <summary>The name of the most recently loaded bundle.</summary>
    public string? CurLoadBundleName { get; private set; }
    public BundleProxy? CurLoadBundle { get; private set; }

    public int CurBundleCount => LoadedBundleList.Count;
    public int TotalRequestBundleCount { get; set => field = Math.Max(value, 0); }

    /// <summary>The progress from 0 to 1.</summary>
    public float Process => TotalRequestBundleCount == 0 ? 1 : Math.Min(1, (float)CurBundleCount / TotalRequestBundleCount);

    public void Init(IEnumerable<string> bundleNames, ResBundleIndices bundleIndices, BundleCache bundleCache)
    {
        Clean();
        _resIndices = bundleIndices;
        _bundleCache = bundleCache;
        foreach (string name in bundleNames)
        {
            if (bundleCache.CreateProxy(name) is { } proxy) _loadingQueue.Add(proxy);
        }
        TotalRequestBundleCount = _loadingQueue.Count;
    }

    /// <summary>Releases all bundles, including those that are still loading.</summary>
    public void Clean()
    {
        OnCanceledClean();
        foreach (BundleProxy proxy in LoadedBundleList.Values) _bundleCache.ReleaseProxy(proxy);
        LoadedBundleList.Clear();
    }

    protected override bool LoadProcess()
    {
        for (int i = 0; i < _loadingSession.Count; i++)
        {
            BundleProxy proxy = _loadingSession[i];
            if (!proxy.TryLoadBundleFromLoader()) continue;
            _loadingSession.RemoveAt(i--);
            AddLoadedBundle(proxy);
        }

        for (int i = 0; i < _loadingQueue.Count; i++)
        {
            BundleProxy proxy = _loadingQueue[i];
            if (proxy.Settled)
            {
                _loadingQueue.RemoveAt(i--);
                AddLoadedBundle(proxy);
            }
            else if (proxy.IsLoading) proxy.TryLoadBundleFromLoader();   // already requested, usually by another task
            else if (_loadingSession.Count >= MaxLoadingSession) return false;
            else
            {
                proxy.CreateLoader(_resIndices);
                _loadingQueue.RemoveAt(i--);
                _loadingSession.Add(proxy);
            }
        }
        return _loadingQueue.Count == 0 && _loadingSession.Count == 0;
    }

    protected override void OnCanceledClean()
    {
        foreach (BundleProxy proxy in _loadingQueue) _bundleCache.ReleaseProxy(proxy);
        _loadingQueue.Clear();
        foreach (BundleProxy proxy in _loadingSession) _bundleCache.ReleaseProxy(proxy);
        _loadingSession.Clear();
    }

    // Adds a bundle to the list of loaded bundles. If it failed to load or is already in the list, reports an error and releases it.
    private void AddLoadedBundle(BundleProxy proxy)
    {
        if (!proxy.Loaded || !LoadedBundleList.TryAdd(proxy.Name, proxy))
        {
            AddtoError(proxy.Name);
            _bundleCache.ReleaseProxy(proxy);
            return;
        }
        CurLoadBundleName = proxy.Name;
        CurLoadBundle = proxy;
        OnProcess();
    }
}
