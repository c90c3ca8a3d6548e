using System.Collections.Generic;
using Zorva.Engine;

namespace QVEngine;

/// <summary>Loads assets from the project's folders, one per rendered frame.</summary>
public sealed class DevLoadAssetTask : LoadAssetTask
{
    private readonly Queue<string> _loadingQueue = [];
    private ResBundleIndices _resIndices = new();
    private string _prefixPath = "";

    public void Init(IEnumerable<string> assetNames, ResBundleIndices indices, string prefixPath)
    {
        _loadingQueue.Clear();
        foreach (string name in assetNames)
        {
            if (!string.IsNullOrEmpty(name)) _loadingQueue.Enqueue(name);
        }
        TotalRequestAssetCount = _loadingQueue.Count;
        _resIndices = indices;
        _prefixPath = prefixPath;
    }

    protected override bool LoadProcess()
    {
        if (!_loadingQueue.TryDequeue(out string? name)) return true;
        if (Resources.Load<EngineObject>(name) is { } asset) AddAssetToContainer(name, asset);
        else
        {
            Log.LogWarning("Can't Load Asset in " + _resIndices.GetNativeAssetPath(name, _prefixPath));
            AddtoError(name);
        }
        return _loadingQueue.Count == 0;
    }

    protected override void OnCanceledClean() => _loadingQueue.Clear();
}
