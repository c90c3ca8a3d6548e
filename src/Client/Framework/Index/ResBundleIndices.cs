using System.Collections.Generic;
using System.Text;

namespace QVEngine;

/// <summary>Returns whether a new entry with these properties replaces the old entry for the same asset name.</summary>
public delegate bool FilterAssetCallback(AssetInfo old, Version newVersion, Language newLang, QvResolution newResolution);

/// <summary>Returns whether a new entry with these properties replaces the old entry for the same file name.</summary>
public delegate bool FilterFileCallback(AssetFileInfo old, Version newVersion, Language newLang, QvResolution newResolution);

/// <summary>
/// Maps asset names to the files that contain them. If several entries have the same name, callbacks decide which one is kept.
/// </summary>
public sealed class ResBundleIndices
{
    private readonly OrderedDictionary<string, AssetInfo> _assetInfos = [];
    private readonly OrderedDictionary<string, AssetFileInfo> _bundleFileInfos = [];
    private readonly List<AssetFileInfo> _resourceFileInfos = [];

    /// <summary>
    /// Decides whether a new entry replaces an old one with the same asset name. If null, new entries always replace old ones.
    /// </summary>
    public FilterAssetCallback? FilteAsset_CB { get; set; }

    /// <summary>
    /// Decides whether a new entry replaces an old one with the same file name. If null, new entries always replace old ones.
    /// </summary>
    public FilterFileCallback? FilterFile_CB { get; set; }

    /// <summary>The entries of all bundle files. If a file has several variants, only the selected one is included.</summary>
    public IReadOnlyCollection<AssetFileInfo> BundleFiles => _bundleFileInfos.Values;

    public IReadOnlyCollection<string> AssetNames => _assetInfos.Keys;

    public AssetInfo? GetAssetInfo(string? name) => name == null ? null : _assetInfos.GetValueOrDefault(name);

    public bool HasAssetInfo(string? name) => GetAssetInfo(name) != null;

    public AssetFileInfo? GetBundleFileInfo(string? name) => name == null ? null : _bundleFileInfos.GetValueOrDefault(name);

    public bool HasBundleFileInfo(string? name) => GetBundleFileInfo(name) != null;

    /// <summary>Returns the URL of the folder that contains a bundle, or an empty string if the bundle is unknown.</summary>
    public string GetBundleURL(string bundleName) => GetBundleURL(bundleName, out _);

    public string GetBundleURL(string bundleName, out string guid)
    {
        AssetFileInfo? file = GetBundleFileInfo(bundleName);
        guid = file?.ContentHash ?? "";
        return file?.LocationPath ?? "";
    }

    /// <summary>
    /// Returns the path of an asset's file in development mode, inside the folder <paramref name="filePrefix"/>. If the index doesn't list
    /// the asset as a separate file, its name is used as the path inside that folder.
    /// </summary>
    public string GetNativeAssetPath(string assetName, string filePrefix)
    {
        AssetInfo? asset = GetAssetInfo(assetName);
        if (asset?.Storage == AssetInfo.StorageMode.Native) return FileUtil.PathCombine(filePrefix, asset.VirtualPath);
        if (asset != null) Log.LogError("Load Not Native. Use Origin: " + assetName);
        return FileUtil.PathCombine(filePrefix, assetName);
    }

    /// <summary>Adds a file that is listed in a file index. Its assets are added later, by <see cref="BuildAssetFromFile"/>.</summary>
    public void BuildBoundFileInfo(AssetFileInfo info)
    {
        if (info.IsResourceFile) _resourceFileInfos.Add(info);
        else if (FilterFile(info.FileName, info.Version, info.Language, info.Resolution)) _bundleFileInfos[info.FileName] = info;
    }

    /// <summary>Adds the files' assets to the index. Call this after all files have been added.</summary>
    public void BuildAssetFromFile()
    {
        foreach (AssetFileInfo file in _resourceFileInfos) AddAssets(file, AssetInfo.StorageMode.Resources);
        foreach (AssetFileInfo file in _bundleFileInfos.Values) AddAssets(file, AssetInfo.StorageMode.BundleFile);
    }

    public void BuildAssetInfo(string name, string fileName, AssetInfo.StorageMode mode, Language lang, QvResolution resolution, Version ver)
    {
        if (!string.IsNullOrEmpty(name) && FilterAsset(name, ver, lang, resolution))
            _assetInfos[name] = new AssetInfo(name, fileName, mode, lang, resolution, ver);
    }

    public bool FilterAsset(string assetName, Version version, Language specialLang, QvResolution specialResolution) =>
        GetAssetInfo(assetName) is not { } old || FilteAsset_CB == null || FilteAsset_CB(old, version, specialLang, specialResolution);

    public bool FilterFile(string fileName, Version version, Language specialLang, QvResolution specialResolution) =>
        GetBundleFileInfo(fileName) is not { } old || FilterFile_CB == null || FilterFile_CB(old, version, specialLang, specialResolution);

    /// <summary>Lists all assets and files, for debugging.</summary>
    public override string ToString()
    {
        StringBuilder text = new();
        AppendLines("AssetInfo:", _assetInfos.Values);
        AppendLines("Bundle AssetFileInfo:", _bundleFileInfos.Values);
        AppendLines("Resources AssetFileInfo:", _resourceFileInfos);
        return text.ToString();

        void AppendLines(string title, IEnumerable<ReversionControl> entries)
        {
            text.Append(title).Append('\n');
            foreach (ReversionControl entry in entries) text.Append(entry).Append('\n');
        }
    }

    private void AddAssets(AssetFileInfo file, AssetInfo.StorageMode mode)
    {
        foreach (string name in file.AssetNames) BuildAssetInfo(name, file.FileName, mode, file.Language, file.Resolution, file.Version);
    }
}
