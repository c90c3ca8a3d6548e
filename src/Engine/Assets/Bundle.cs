using System;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;
using System.IO;
using System.IO.Compression;
using System.Linq;
using System.Threading.Tasks;

namespace Zorva.Engine;

/// <summary>
/// A collection of asset files and the assets loaded from them. Each file is identified by its full project path, such as
/// "Assets/Zorva/Prefab/Box.prefab". The files are in a zip file or, in development mode, in the project's folder.
/// </summary>
public sealed class Bundle : EngineObject
{
    private static readonly List<Bundle> s_open = [];

    private readonly Dictionary<string, Func<byte[]>> _files = new(StringComparer.Ordinal);
    private readonly ILookup<string, string> _pathsWithoutSuffix;
    private readonly Dictionary<string, Loaded> _loaded = new(StringComparer.Ordinal);
    private readonly HashSet<string> _making = new(StringComparer.Ordinal);

    private Bundle(IEnumerable<KeyValuePair<string, Func<byte[]>>> files)
    {
        foreach ((string path, Func<byte[]> read) in files) _files[path] = read;
        _pathsWithoutSuffix = _files.Keys.Order(StringComparer.Ordinal).ToLookup(path => Path.ChangeExtension(path, null));
        s_open.Add(this);
    }

    /// <summary>All open bundles, newest first, so that patches take precedence.</summary>
    internal static IEnumerable<Bundle> NewestFirst => s_open.AsEnumerable().Reverse();

    public IReadOnlyCollection<string> AssetNames => _files.Keys;

    /// <summary>Opens a bundle, given the contents of its zip file. Returns null if they are invalid.</summary>
    public static Bundle? FromBytes(byte[] data)
    {
        try
        {
            ZipArchive zip = new(new MemoryStream(data, writable: false));
            return new Bundle(zip.Entries.Select(entry => KeyValuePair.Create(entry.FullName, () => Read(entry))));
        }
        catch (InvalidDataException)
        {
            return null;
        }
    }

    /// <summary>
    /// Creates a bundle from the files below <paramref name="inner"/>, with paths relative to <paramref name="folder"/>. Each file is read
    /// when its asset is loaded, but files that are added later aren't found. Hidden files are ignored.
    /// </summary>
    public static Bundle FromFolder(string folder, string inner)
    {
        DirectoryInfo root = new(Path.Combine(folder, inner));
        IEnumerable<FileInfo> files = root.Exists ? root.EnumerateFiles("*", new EnumerationOptions { RecurseSubdirectories = true }) : [];
        return new Bundle(files.Select(file => KeyValuePair.Create(
            Path.GetRelativePath(folder, file.FullName).Replace('\\', '/'), () => File.ReadAllBytes(file.FullName))));
    }

    /// <summary>
    /// Loads an asset, given its path with or without the extension. Repeated calls return the same object. Returns null if the file is
    /// missing or invalid.
    /// </summary>
    public EngineObject? Load(string path)
    {
        path = Find(path).FirstOrDefault(path);
        return InMemory(path, out EngineObject? asset) ? asset
            : _files.TryGetValue(path, out Func<byte[]>? read) ? Make(new AssetFile(path, read, this))
            : null;
    }

    internal AssetRequest LoadAsync(string path)
    {
        if (InMemory(path, out _)) return new(() => Load(path));
        AssetFile file = new(path, _files[path], this);
        return new(() => InMemory(path, out EngineObject? asset) ? asset : Make(file), Task.Run(file.Decode));
    }

    /// <summary>Returns the paths of the files that an asset refers to. They may be in other bundles.</summary>
    public IReadOnlyList<string> ReferencesOf(string path) => _loaded.GetValueOrDefault(path)?.References ?? [];

    /// <summary>Closes the bundle, and optionally destroys all assets loaded from it.</summary>
    public void Unload(bool andLoadedObjects = false)
    {
        s_open.Remove(this);
        if (andLoadedObjects)
        {
            foreach (Loaded loaded in _loaded.Values)
            {
                if (loaded.Asset.Exists()) loaded.Asset.Destroy();
            }
        }
        _loaded.Clear();
        _files.Clear();
    }

    /// <summary>Returns the paths, with extensions, of all files that match a path. The given path may omit the extension.</summary>
    internal IEnumerable<string> Find(string path) => _files.ContainsKey(path) ? [path] : _pathsWithoutSuffix[path];

    internal bool InMemory(string path, [NotNullWhen(true)] out EngineObject? asset)
    {
        asset = _loaded.GetValueOrDefault(path)?.Asset;
        return asset.Exists();
    }

    private EngineObject? Make(AssetFile file)
    {
        string path = file.Path;
        if (!_making.Add(path)) throw new ContentException(path, 0, "the file refers to itself");
        try
        {
            EngineObject asset = file.Make();
            asset.Name = Path.GetFileNameWithoutExtension(path);
            _loaded[path] = new Loaded(asset, file.References);
            return asset;
        }
        catch (ContentException e)
        {
            EngineLog.Write(LogKind.Error, e.Message);
            return null;
        }
        catch (Exception e)
        {
            EngineLog.Error(new ContentException(path, 0, e.Message));
            return null;
        }
        finally
        {
            _making.Remove(path);
        }
    }

    /// <summary>Releases the bundle's own references to its assets, so that unused ones can be garbage collected.</summary>
    internal void LetGo()
    {
        foreach (Loaded loaded in _loaded.Values) loaded.LetGo();
    }

    private static byte[] Read(ZipArchiveEntry entry)
    {
        // All entries of a zip file share one stream, so only one thread may read at a time.
        lock (entry.Archive) return entry.ReadAll();
    }

    private sealed class Loaded(EngineObject asset, IReadOnlyList<string> references)
    {
        private readonly WeakReference<EngineObject> _weak = new(asset);
        private EngineObject? _held = asset;

        public IReadOnlyList<string> References => references;

        public EngineObject? Asset => _held ??= _weak.TryGetTarget(out EngineObject? asset) ? asset : null;

        public void LetGo() => _held = null;
    }
}
