using System;
using System.Collections.Generic;

namespace QVEngine;

/// <summary>Loads whole bundles and holds them until <see cref="Clean"/>. Who needs one longer takes a reference.</summary>
public sealed class LoadBundleTask : LoadTask
{
    // Every entry of these holds one reference.
    private readonly List<BundleProxy> m_LoadingQueue = [];
    private readonly List<BundleProxy> m_LoadingSession = [];

    private ResBundleIndices m_ResBundleIndicies = null!;
    private BundleCache m_BundleCache = null!;

    public Dictionary<string, BundleProxy> LoadedBundleList { get; } = [];

    /// <summary>The name of the bundle that came last.</summary>
    public string? CurLoadBundleName { get; private set; }
    public BundleProxy? CurLoadBundle { get; private set; }

    public int CurBundleCount => LoadedBundleList.Count;
    public int TotalRequestBundleCount { get; set => field = Math.Max(value, 0); }

    /// <summary>The part that has come, 0 to 1.</summary>
    public float Process => TotalRequestBundleCount == 0 ? 1 : Math.Min(1, (float)CurBundleCount / TotalRequestBundleCount);

    public void Init(IEnumerable<string> bundleNames, ResBundleIndices bundleIndices, BundleCache bundleCache)
    {
        Clean();
        m_ResBundleIndicies = bundleIndices;
        m_BundleCache = bundleCache;
        foreach (string name in bundleNames)
        {
            if (bundleCache.CreateProxy(name) is { } proxy) m_LoadingQueue.Add(proxy);
        }
        TotalRequestBundleCount = m_LoadingQueue.Count;
    }

    /// <summary>Gives all bundles back.</summary>
    public void Clean()
    {
        OnCanceledClean();
        foreach (BundleProxy proxy in LoadedBundleList.Values) m_BundleCache.ReleaseProxy(proxy);
        LoadedBundleList.Clear();
    }

    protected override bool LoadProcess()
    {
        for (int i = 0; i < m_LoadingSession.Count; i++)
        {
            BundleProxy proxy = m_LoadingSession[i];
            if (!proxy.TryLoadBundleFromLoader()) continue;
            m_LoadingSession.RemoveAt(i--);
            AddLoadedBundle(proxy);
        }

        for (int i = 0; i < m_LoadingQueue.Count; i++)
        {
            BundleProxy proxy = m_LoadingQueue[i];
            if (proxy.Settled)
            {
                m_LoadingQueue.RemoveAt(i--);
                AddLoadedBundle(proxy);
            }
            else if (proxy.IsLoading) proxy.TryLoadBundleFromLoader();   // somebody else's request, or an earlier one of ours
            else if (m_LoadingSession.Count >= MaxLoadingSession) return false;
            else
            {
                proxy.CreateLoader(m_ResBundleIndicies);
                m_LoadingQueue.RemoveAt(i--);
                m_LoadingSession.Add(proxy);
            }
        }
        return m_LoadingQueue.Count == 0 && m_LoadingSession.Count == 0;
    }

    protected override void OnCanceledClean()
    {
        foreach (BundleProxy proxy in m_LoadingQueue) m_BundleCache.ReleaseProxy(proxy);
        m_LoadingQueue.Clear();
        foreach (BundleProxy proxy in m_LoadingSession) m_BundleCache.ReleaseProxy(proxy);
        m_LoadingSession.Clear();
    }

    // The reference goes over to the list, or back.
    private void AddLoadedBundle(BundleProxy proxy)
    {
        if (!proxy.Loaded || !LoadedBundleList.TryAdd(proxy.Name, proxy))
        {
            AddtoError(proxy.Name);
            m_BundleCache.ReleaseProxy(proxy);
            return;
        }
        CurLoadBundleName = proxy.Name;
        CurLoadBundle = proxy;
        OnProcess();
    }
}
