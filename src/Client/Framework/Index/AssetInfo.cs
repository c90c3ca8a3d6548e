namespace QVEngine;

/// <summary>The location of an asset.</summary>
public sealed class AssetInfo : ReversionControl
{
    public enum StorageMode
    {
        /// <summary>The asset is a built-in resource with the same name.</summary>
        Resources,
        /// <summary>The asset is a file on disk. Only used in development mode.</summary>
        Native,
        /// <summary>The asset is in a bundle. The asset's virtual path is the file name of this bundle.</summary>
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
