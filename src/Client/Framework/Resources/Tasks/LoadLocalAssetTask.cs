using System;
using System.Collections.Generic;
using Zorva.Engine;

namespace QVEngine;

/// <summary>Loads built-in resources, a few at a time.</summary>
public sealed class LoadLocalAssetTask : LoadAssetTask
{
    private readonly Queue<string> m_LoadingQueue = [];
    private readonly List<(string Name, AssetRequest Request)> m_LoadingSession = [];

    /// <summary>Takes the assets in place of this task's own list.</summary>
    public Action<string, EngineObject>? AddAsset_CB { get; set; }

    public void Init(IEnumerable<string> assetNames)
    {
        m_LoadingQueue.Clear();
        foreach (string name in assetNames) m_LoadingQueue.Enqueue(name);
        TotalRequestAssetCount = m_LoadingQueue.Count;
    }

    protected override bool LoadProcess()
    {
        ProcessLoadingSession();
        while (m_LoadingSession.Count < MaxLoadingSession && m_LoadingQueue.TryDequeue(out string? name))
        {
            m_LoadingSession.Add((name, Resources.LoadAsync(name)));
        }
        return m_LoadingQueue.Count == 0 && m_LoadingSession.Count == 0;
    }

    protected override void AddAssetToContainer(string name, EngineObject asset)
    {
        if (AddAsset_CB != null) AddAsset_CB(name, asset);
        else base.AddAssetToContainer(name, asset);
    }

    protected override void OnCanceledClean()
    {
        m_LoadingQueue.Clear();
        m_LoadingSession.Clear();
    }

    private void ProcessLoadingSession()
    {
        for (int i = 0; i < m_LoadingSession.Count; i++)
        {
            (string name, AssetRequest request) = m_LoadingSession[i];
            if (!request.IsDone) continue;
            m_LoadingSession.RemoveAt(i--);
            if (request.Result is { } asset) AddAssetToContainer(name, asset);
            else AddtoError(name);
        }
    }
}
