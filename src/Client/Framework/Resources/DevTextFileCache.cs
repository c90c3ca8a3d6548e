using System.Collections.Generic;
using System.IO;
using System.Linq;

namespace QVEngine;

/// <summary>Reads text files directly from a project folder, so that edited files can be used without a build.</summary>
public class DevTextFileCache(string diskPath, ResBundleIndices indices) : ITextFileCache
{
    /// <summary>The files that existed when this object was created, except for hidden files.</summary>
    public IEnumerable<string> Names { get; } = !Directory.Exists(diskPath) ? [] :
    [
        .. from path in Directory.EnumerateFiles(diskPath, "*", new EnumerationOptions { RecurseSubdirectories = true })
           select Path.GetRelativePath(diskPath, path).Replace('\\', '/'),
    ];

    /// <summary>Returns a file's contents, or null if the file doesn't exist. The name must include the extension.</summary>
    public byte[]? LoadFileDefault(string name)
    {
        string path = indices.GetNativeAssetPath(name, diskPath);
        return File.Exists(path) ? File.ReadAllBytes(path) : null;
    }

    public virtual void Close() { }
}
