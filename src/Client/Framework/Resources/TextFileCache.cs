using System.Collections.Generic;
using Zorva.Engine;

namespace QVEngine;

/// <summary>
/// Reads text files out of one main bundle, which others load, or out of the bundle that the indices name for a file
/// that was patched.
/// </summary>
public class TextFileCache : ITextFileCache
{
    private readonly Dictionary<string, BundleProxy> m_DynamicProxys = [];
    private readonly ResBundleIndices m_Indices;
    private readonly string m_RelativeAssetPath;
    private BundleCache? m_BundleCache;
    private BundleProxy? m_MainProxy;

    public TextFileCache(BundleCache bundleCache, string bundlePath, ResBundleIndices indices, string relativeAssetPath)
    {
        m_BundleCache = bundleCache;
        m_MainProxy = bundleCache.CreateProxy(bundlePath);
        m_Indices = indices;
        m_RelativeAssetPath = relativeAssetPath;
    }

    /// <summary>Gives the main bundle back. Bundles of patched files stay for the rest of the run.</summary>
    public virtual void Close()
    {
        m_BundleCache?.ReleaseProxy(m_MainProxy);
        m_BundleCache = null;
        m_MainProxy = null;
    }

    /// <summary>The bytes of a file, named without ".bytes"; none when it can't be read, which is logged.</summary>
    public byte[]? LoadFileDefault(string name)
    {
        if (m_Indices.GetAssetInfo(name) is not { } asset) return LoadFileFromBundle(name, m_MainProxy);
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
        string path = FileUtil.PathCombine(m_RelativeAssetPath, name + EngineConfig.Binary_Assets_Postfix);
        if (proxy.LoadAsset(path) is TextAsset asset) return asset.Bytes;
        ErrorLog($"Load {name}: null TextAsset {path} at {proxy.Name}");
        return null;
    }

    private byte[]? LoadFileFromDynamic(AssetInfo asset)
    {
        if (m_Indices.GetBundleFileInfo(asset.VirtualPath) is { } file) return LoadFileFromBundle(asset.Name, LoadBundleProxy(file));
        ErrorLog($"Null Dynamic AssetFileInfo{asset.Name} at {asset.VirtualPath}");
        return null;
    }

    private BundleProxy? LoadBundleProxy(AssetFileInfo file)
    {
        if (m_DynamicProxys.TryGetValue(file.FileName, out BundleProxy? proxy)) return proxy;
        proxy = m_BundleCache?.CreateProxy(file.FileName);
        if (proxy == null) return null;
        m_BundleCache!.SetPersist(file.FileName);
        proxy.ImmediatelyLoad(file.LocationPath);
        m_DynamicProxys.Add(file.FileName, proxy);
        return proxy;
    }
}
