namespace QVEngine;

/// <summary>Reads scripts out of the script bundle.</summary>
public sealed class LuaFileCache(BundleCache bundleCache, string bundlePath, ResBundleIndices indices, string relativeAssetPath)
    : TextFileCache(bundleCache, bundlePath, indices, relativeAssetPath);
