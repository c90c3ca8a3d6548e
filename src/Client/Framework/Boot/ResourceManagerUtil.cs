using System.Collections.Generic;
using System.Linq;
using QVEngine;
using Zorva.Engine;

namespace Game;

/// <summary>Gives the game access to the framework's resource manager and its asset cache.</summary>
public static class ResourceManagerUtil
{
    private static BaseResourceManager Manager => EngineSystem.Instance!.ResourceManager;

    /// <param name="finishCallback">Receives the names of the loaded assets.</param>
    /// <param name="afterFinishCallback">Called after <paramref name="finishCallback"/>, with null as its argument.</param>
    public static void LoadAssets(List<string> resNames, EngineEventHandler? finishCallback, EngineEventHandler? afterFinishCallback, EngineEventHandler? processCallback) =>
        new ResourceManagerLoader().LoadAssets(resNames, finishCallback, afterFinishCallback, processCallback);

    public static bool HasAsset(string? key) => !string.IsNullOrEmpty(key) && Manager.AssetCache.ContainsKey(key);

    public static EngineObject? GetAsset(string? key) =>
        string.IsNullOrEmpty(key) ? null : Manager.AssetCache.GetValueOrDefault(key);

    public static string? GetAssetMd5(string? bundleName) =>
        string.IsNullOrEmpty(bundleName) ? null : Manager.ResIndices.GetBundleFileInfo(bundleName)?.ContentHash;

    public static void DestroyAsset(string? key)
    {
        if (string.IsNullOrEmpty(key)) return;
        if (!Manager.AssetCache.Remove(key, out EngineObject? asset))
        {
            EngineLog.Write(LogKind.Warning, $"ResourceManagerUtil::{key} not in cache,can not remove");
            return;
        }
        // In development mode, the asset belongs to the project's source files and must not be destroyed.
        if (!EngineSystem.Instance!.DevelopMode) asset.Destroy();
    }

    public static void DestroyAllAssets()
    {
        foreach (string key in Manager.AssetCache.Keys.ToArray()) DestroyAsset(key);
        GameUtil.MemoryGC();
    }
}
