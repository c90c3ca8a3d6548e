using System.Collections.Generic;
using System.IO;
using Zorva.Engine;

namespace QVEngine;

/// <summary>Reads the index of the shipped content and that of the patches, and lets their entries compete.</summary>
public sealed class LoadFileIndicesTask(string appFile, string dynamicFile) : BaseLoadFileIndicesTask
{
    public string AppIndicesPath { get; } = appFile;
    public string DynamicIndiciesPath { get; } = dynamicFile;
    public AssetFileIndices? AppIndices { get; private set; }
    public AssetFileIndices? DynamicIndices { get; private set; }

    /// <summary>The index that was fetched, an empty one too; none when nothing came.</summary>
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
        // This one grows with every patch, so a worker reads it meanwhile.
        ReadFileIndicesTask patches = new(DynamicIndiciesPath);
        patches.Run();
        using (UrlRequest request = UrlRequest.Get(AppIndicesPath))
        {
            yield return request;
            AppIndices = LoadAppBundleIndices(request);
        }
        while (!patches.IsDone) yield return null;
        DynamicIndices = patches.FileIndices;

        // The patches come second, as the later of two equal entries wins.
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
