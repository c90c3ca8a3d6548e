using System.Collections.Generic;
using System.IO;
using Zorva.Engine;

namespace QVEngine;

/// <summary>Loads the file indices of the shipped content and of the downloaded patches, and merges them.</summary>
public sealed class LoadFileIndicesTask(string appFile, string dynamicFile) : BaseLoadFileIndicesTask
{
    public string AppIndicesPath { get; } = appFile;
    public string DynamicIndiciesPath { get; } = dynamicFile;
    public AssetFileIndices? AppIndices { get; private set; }
    public AssetFileIndices? DynamicIndices { get; private set; }

    /// <summary>Parses the index of the files that were installed with the game. Returns null if the request failed.</summary>
    public AssetFileIndices? LoadAppBundleIndices(UrlRequest? loader)
    {
        if (loader == null) SetError("Load App AssetFileIndices Failed. The Loader is Null");
        else if (loader.Error.Length > 0) SetError(loader.Error);
        if (loader?.Bytes is not { } bytes) return null;

        AssetFileIndices indices = new();
        indices.Load(new MemoryStream(bytes), leaveOpen: false);
        return indices;
    }

    protected override IEnumerator<Wait?>? CoroutineMethod()
    {
        // The index of the patches can be large. Read it on a worker thread, while the index of the shipped content is loaded.
        ReadFileIndicesTask patches = new(DynamicIndiciesPath);
        patches.Run();
        using (UrlRequest request = UrlRequest.Get(AppIndicesPath))
        {
            yield return request;
            AppIndices = LoadAppBundleIndices(request);
        }
        while (!patches.IsDone) yield return null;
        DynamicIndices = patches.FileIndices;

        // Add the index of the downloaded patches last. If both indices have an equally suitable entry, the one added last is used.
        EngineSystem engine = EngineSystem.Instance!;
        AddToResIndices(AppIndices, AppIndicesPath, engine.StreamAssetsUrl, engine.AppBundleVersion);
        AddToResIndices(DynamicIndices, DynamicIndiciesPath, engine.PersisDataUrl, Version.Empty);
        ResIndices.BuildAssetFromFile();
        Success = AppIndices != null;
    }

    private void AddToResIndices(AssetFileIndices? fileIndices, string path, string location, Version defaultVersion)
    {
        if (fileIndices == null) return;
        if (fileIndices.AssetList.Count > 0) Log.LogInfo($"FileIndex Load {fileIndices.AssetList.Count} AssetList in {path}");
        foreach (AssetFileInfo entry in fileIndices.AssetList)
        {
            if (Version.IsNullOrEmpty(entry.Version)) entry.Version = defaultVersion;
            entry.LocationPath = location;
            ResIndices.BuildBoundFileInfo(entry);
        }
    }
}
