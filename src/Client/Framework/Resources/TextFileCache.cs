using System;
using System.Collections.Generic;
using System.Linq;
using Zorva.Engine;

namespace QVEngine;

/// <summary>
/// Reads text files from a main bundle, which must be loaded already. Files changed by a patch are read from the patch's bundle.
/// </summary>
public class TextFileCache : ITextFileCache
{
    private readonly Dictionary<string, BundleProxy> _dynamicProxies = [];
    private readonly ResBundleIndices _indices;
    private readonly string _relativeAssetPath;
    private BundleCache? _bundleCache;
    private BundleProxy? _mainProxy;

    public TextFileCache(BundleCache bundleCache, string bundlePath, ResBundleIndices indices, string relativeAssetPath)
    {
        _bundleCache = bundleCache;
        _mainProxy = bundleCache.CreateProxy(bundlePath);
        _indices = indices;
        _relativeAssetPath = relativeAssetPath;
    }

    public IEnumerable<string> Names => (
        from path in _mainProxy?.InnerAB?.AssetNames ?? []
        where path.StartsWith(_relativeAssetPath + "/", StringComparison.Ordinal)
        select path[(_relativeAssetPath.Length + 1)..^EngineConfig.Binary_Assets_Postfix.Length]).Union(_indices.AssetNames);

    /// <summary>Releases the main bundle. Patch bundles stay in memory until the program exits.</summary>
    public virtual void Close()
    {
        _bundleCache?.ReleaseProxy(_mainProxy);
        _bundleCache = null;
        _mainProxy = null;
    }

    /// <summary>Returns a file's contents, given its name without ".bytes". If it can't be read, logs an error and returns null.</summary>
    public byte[]? LoadFileDefault(string name)
    {
        if (_indices.GetAssetInfo(name) is not { } asset) return LoadFileFromBundle(name, _mainProxy);
        if (asset.Storage == AssetInfo.StorageMode.BundleFile) return LoadFileFromDynamic(asset);
        ErrorLog("Text File'StorageMode is Resource or Raw. Not Support Now." + name);
        return null;
    }

    protected virtual void ErrorLog(string text) => Log.LogError("Load TextFile Failed: " + text);

    protected virtual byte[]? LoadFileFromBundle(string name, BundleProxy? proxy)
    {
        if (proxy == null)
        {
            ErrorLog("Null BundleProxy " + name);
            return null;
        }
        string path = FileUtil.PathCombine(_relativeAssetPath, name + EngineConfig.Binary_Assets_Postfix);
        if (proxy.LoadAsset(path) is TextAsset asset) return asset.Bytes;
        ErrorLog($"Load {name}: null TextAsset {path} at {proxy.Name}");
        return null;
    }

    private byte[]? LoadFileFromDynamic(AssetInfo asset)
    {
        if (_indices.GetBundleFileInfo(asset.VirtualPath) is { } file) return LoadFileFromBundle(asset.Name, LoadBundleProxy(file));
        ErrorLog($"Null Dynamic AssetFileInfo{asset.Name} at {asset.VirtualPath}");
        return null;
    }

    private BundleProxy? LoadBundleProxy(AssetFileInfo file)
    {
        if (_dynamicProxies.TryGetValue(file.FileName, out BundleProxy? proxy)) return proxy;
        proxy = _bundleCache?.CreateProxy(file.FileName);
        if (proxy == null) return null;
        _bundleCache!.SetPersist(file.FileName);
        proxy.ImmediatelyLoad(file.LocationPath);
        _dynamicProxies.Add(file.FileName, proxy);
        return proxy;
    }
}
