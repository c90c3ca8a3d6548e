using System.Collections.Generic;
using Zorva.Engine;

namespace QVEngine;

/// <summary>Loads from the project's folders, one asset a frame.</summary>
public sealed class DevLoadAssetTask : LoadAssetTask
{
    private readonly Queue<string> m_LoadingQueue = [];
    private ResBundleIndices m_ResBundleIndicies = new();
    private string m_PrefixPath = "";

    public void Init(IEnumerable<string> assetNames, ResBundleIndices indices, string prefixPath)
    {
        m_LoadingQueue.Clear();
        foreach (string name in assetNames)
        {
            if (!string.IsNullOrEmpty(name)) m_LoadingQueue.Enqueue(name);
        }
        TotalRequestAssetCount = m_LoadingQueue.Count;
        m_ResBundleIndicies = indices;
        m_PrefixPath = prefixPath;
    }

    protected override bool LoadProcess()
    {
        if (!m_LoadingQueue.TryDequeue(out string? name)) return true;
        if (Resources.Load<EngineObject>(name) is { } asset) AddAssetToContainer(name, asset);
        else
        {
            Log.LogWarning("Can't Load Asset in " + m_ResBundleIndicies.GetNativeAssetPath(name, m_PrefixPath));
            AddtoError(name);
        }
        return m_LoadingQueue.Count == 0;
    }

    protected override void OnCanceledClean() => m_LoadingQueue.Clear();
}
