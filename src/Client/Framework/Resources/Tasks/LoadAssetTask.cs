using System;
using QVEngine.LuaType;
using Zorva.Engine;

namespace QVEngine;

/// <summary>Base class for tasks that load assets by name.</summary>
public class LoadAssetTask : LoadTask
{
    public UObjectDictionary LoadedAssetList { get; } = [];

    /// <summary>The name of the most recently loaded asset.</summary>
    public string? CurLoadAssetName { get; private set; }
    public EngineObject? CurLoadAsset { get; private set; }

    public int CurAssetCount => LoadedAssetList.Count;
    public int TotalRequestAssetCount { get; set => field = Math.Max(value, 0); }

    /// <summary>The progress from 0 to 1.</summary>
    public float Process => TotalRequestAssetCount == 0 ? 1 : Math.Min(1, (float)CurAssetCount / TotalRequestAssetCount);

    protected virtual void AddAssetToContainer(string name, EngineObject asset)
    {
        if (LoadedAssetList.HasHey(name))
        {
            Log.LogError("LoadAssetTask::AddAssetToContainer: Load Asset Repeat. Ignore: " + name);
            return;
        }
        LoadedAssetList.SetValue(name, asset);
        CurLoadAssetName = name;
        CurLoadAsset = asset;
        OnProcess();
    }
}
