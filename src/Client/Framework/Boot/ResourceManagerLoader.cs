using System.Collections.Generic;
using QVEngine;
using QVEngine.LuaType;
using Zorva.Engine;

namespace Game;

/// <summary>A single request for assets. Calls both finish callbacks once, after every asset has been loaded or has failed to load.</summary>
public sealed class ResourceManagerLoader
{
    private EngineEventHandler? _finishCallback;
    private EngineEventHandler? _afterFinishCallback;

    /// <summary>The names of the assets that were loaded successfully.</summary>
    public StringList? loadedAssetList { get; private set; }

    public void LoadAssets(List<string> resNames, EngineEventHandler? finishCallback, EngineEventHandler? afterFinishCallback, EngineEventHandler? processCallback)
    {
        _finishCallback = finishCallback;
        _afterFinishCallback = afterFinishCallback;
        EngineSystem.Instance!.ResourceManager.LoadAssets(resNames, loadFinishedEventHandler, processCallback);
    }

    private void loadFinishedEventHandler(object? sender)
    {
        LoadAssetTask task = (LoadAssetTask)sender!;
        loadedAssetList = [.. task.LoadedAssetList.Keys];
        foreach (string? name in task.ErrorList)
        {
            EngineLog.Write(LogKind.Warning, $"ResourceManagerLoader:loadFinishedEventHandler ### Asset: '{name}' is Loaded Failed!");
        }

        (EngineEventHandler? finish, EngineEventHandler? after) = (_finishCallback, _afterFinishCallback);
        _finishCallback = _afterFinishCallback = null;
        finish.Raise(loadedAssetList);
        after.Raise(null);
    }
}
