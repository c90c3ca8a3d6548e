using System;
using System.Collections.Generic;
using Zorva.Engine;

namespace QVEngine;

/// <summary>Loads built-in resources, a few at a time.</summary>
public sealed class LoadLocalAssetTask : LoadAssetTask
{
    private readonly Queue<string> _loadingQueue = [];
    private readonly List<(string Name, AssetRequest Request)> _loadingSession = [];

    /// <summary>Called for each loaded asset. If null, the assets are added to <see cref="LoadAssetTask.LoadedAssetList"/>.</summary>
    public Action<string, EngineObject>? AddAsset_CB { get; set; }

    public void Init(IEnumerable<string> assetNames)
    {
        _loadingQueue.Clear();
        foreach (string name in assetNames) _loadingQueue.Enqueue(name);
        TotalRequestAssetCount = _loadingQueue.Count;
    }

    protected override bool LoadProcess()
    {
        ProcessLoadingSession();
        while (_loadingSession.Count < MaxLoadingSession && _loadingQueue.TryDequeue(out string? name))
        {
            _loadingSession.Add((name, Resources.LoadAsync(name)));
        }
        return _loadingQueue.Count == 0 && _loadingSession.Count == 0;
    }

    protected override void AddAssetToContainer(string name, EngineObject asset)
    {
        if (AddAsset_CB != null) AddAsset_CB(name, asset);
        else base.AddAssetToContainer(name, asset);
    }

    protected override void OnCanceledClean()
    {
        _loadingQueue.Clear();
        _loadingSession.Clear();
    }

    private void ProcessLoadingSession()
    {
        for (int i = 0; i < _loadingSession.Count; i++)
        {
            (string name, AssetRequest request) = _loadingSession[i];
            if (!request.IsDone) continue;
            _loadingSession.RemoveAt(i--);
            if (request.Result is { } asset) AddAssetToContainer(name, asset);
            else AddtoError(name);
        }
    }
}
