namespace QVEngine;

/// <summary>Where one asset is found.</summary>
public sealed class AssetInfo : ReversionControl
{
    public enum StorageMode
    {
        /// <summary>Among the built-in resources, by the asset's name.</summary>
        Resources,
        /// <summary>In a file on disk, in a develop run.</summary>
        Native,
        /// <summary>In the bundle file that the virtual path names.</summary>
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
