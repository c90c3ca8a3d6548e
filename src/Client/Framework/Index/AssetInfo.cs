namespace QVEngine;

/// <summary>The location of an asset.</summary>
public sealed class AssetInfo : ReversionControl
{
    public enum StorageMode
    {
        /// <summary>A built-in resource with the asset's name.</summary>
        Resources,
        /// <summary>A file on disk, in development mode.</summary>
        Native,
        /// <summary>In the bundle given by the virtual path.</summary>
        BundleFile,
    }

    public AssetInfo(string name, string virtualPath, StorageMode mode, Language? lang, QvResolution? resolution, Version? ver)
    {
        Name = name;
        VirtualPath = virtualPath;
        Storage = mode;
        Language = lang;
        Resolution = resolution;
        Version = ver;
    }

    public string Name { get; }
    public string VirtualPath { get; }
    public StorageMode Storage { get; }

    public override string ToString() => $"{Name}\t{VirtualPath}\t{Storage}\t{base.ToString()}";
}
