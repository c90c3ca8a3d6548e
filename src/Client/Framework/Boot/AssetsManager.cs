using System;
using System.Collections.Generic;
using QVEngine;
using QVEngine.LuaType;
using Zorva.Engine;

namespace Game;

/// <summary>Loads a battle's assets and reports the progress to scripts. Destroys the assets after the battle.</summary>
public sealed class AssetsManager
{
    private const string LoadingProcessType = "loadingProcessType";
    private const string HoldProcess = "holdProcess";
    private const string ShowProcess = "showProcess";

    private static readonly Dictionary<string, string> s_TiploadingFlag = [];
    private static readonly Dictionary<string, string> s_ProcessloadingFlag = [];

    // The folders with the assets of roles. These assets stay loaded after a battle: the results screen shows the roles, and the next
    // battle needs them again.
    private readonly List<string> _kept = ["Prefab/Character", "Prefab/Gfx/Character", "Prefab/Config/Character", "Art/Character"];
    private readonly HashSet<string> _loaded = [];
    private readonly ObjectDictionary _progress = [];
    private string _processType = "";
    private bool _holdsProcess;
    private EngineEventHandler? _processCallback;
    private int _loads;

    /// <summary>Options that make <see cref="LoadAssets"/> show a small loading indicator, and hide it after loading.</summary>
    public static Dictionary<string, string> TipLoadingFlag => Fill(s_TiploadingFlag, "tip", "false");

    /// <summary>Options that make <see cref="LoadAssets"/> show the loading screen, and keep it open after loading.</summary>
    public static Dictionary<string, string> ProcessLoadingFlag => Fill(s_ProcessloadingFlag, "process", "true");

    /// <summary>
    /// Loads the assets with the given paths, then calls <paramref name="finishCallback"/>, even if some assets couldn't be loaded.
    /// </summary>
    public void LoadAssets(List<string> assetPaths, EngineEventHandler? finishCallback, EngineEventHandler? processCallback, Dictionary<string, string>? loadingFlag)
    {
        if (assetPaths.Count == 0)
        {
            finishCallback?.Invoke(null);
            return;
        }

        // Discard the progress of the previous load.
        _progress.Clear();
        _holdsProcess = false;
        _processCallback = processCallback;
        _processType = "";
        if (loadingFlag != null)
        {
            _processType = loadingFlag.GetValueOrDefault(LoadingProcessType, "");
            if (loadingFlag.TryGetValue(HoldProcess, out string? hold)) _holdsProcess = bool.Parse(hold);
            if (loadingFlag.ContainsKey(ShowProcess)) Show(0, assetPaths.Count);
        }
        _loads++;
        EngineLoop.Current!.BeginLoading();
        ResourceManagerUtil.LoadAssets(assetPaths, Finish, finishCallback, Progress);
    }

    public bool HasAsset(string? path) => ResourceManagerUtil.HasAsset(path);

    public EngineObject? GetAsset(string? path) => ResourceManagerUtil.GetAsset(path);

    public void DestroyAsset(string path)
    {
        ResourceManagerUtil.DestroyAsset(path);
        _loaded.Remove(path);
    }

    /// <summary>Destroys the assets loaded by this manager, except for those of roles.</summary>
    public void DestroyAllAssets()
    {
        foreach (string name in _loaded)
        {
            if (!_kept.Exists(kept => name.StartsWith(kept, StringComparison.Ordinal))) ResourceManagerUtil.DestroyAsset(name);
        }
        _loaded.Clear();
        GameUtil.MemoryGC();
    }

    private static Dictionary<string, string> Fill(Dictionary<string, string> flag, string type, string hold)
    {
        flag.Clear();
        flag.Add(LoadingProcessType, type);
        flag.Add(HoldProcess, hold);
        return flag;
    }

    private void Show(int done, int total)
    {
        _progress.SetValue("processNum", done);
        _progress.SetValue("totalNum", total);
        if (_processType.Length > 0)
        {
            _progress.SetValue(LoadingProcessType, _processType);
            GameUtil.SendNotification_StrObject(GameNotification.Update_LoadingPart, _progress, false);
        }
        _processCallback?.Invoke(_progress);
    }

    private void Progress(object? sender) => _processCallback?.Invoke(sender as LoadAssetTask);

    private void Finish(object? sender)
    {
        EngineLoop.Current!.EndLoading();
        // Once no loads are running, release the callback: it may reference a finished battle and keep it in memory.
        if (--_loads == 0) _processCallback = null;
        foreach (string? name in (StringList)sender!) _loaded.Add(name!);
        if (_processType.Length > 0 && !_holdsProcess) GameUtil.SendNotification_StrObject(GameNotification.Update_LoadingPart, null, false);
    }
}
