using System.Collections.Generic;
using System.IO;
using System.Linq;

namespace QVEngine;

/// <summary>Reads text files from one of the project's folders, so that edits take effect at the next start.</summary>
public class DevTextFileCache(string diskPath, ResBundleIndices indices) : ITextFileCache
{
    /// <summary>The files that existed at the start, except for hidden ones.</summary>
    public IEnumerable<string> Names { get; } = !Directory.Exists(diskPath) ? [] :
    [
        .. from path in Directory.EnumerateFiles(diskPath, "*", new EnumerationOptions { RecurseSubdirectories = true })
           select Path.GetRelativePath(diskPath, path).Replace('\\', '/'),
    ];

    /// <summary>Returns a file's contents, given its name with the extension, or null if it doesn't exist.</summary>
    public byte[]? LoadFileDefault(string name)
    {
        string path = indices.GetNativeAssetPath(name, diskPath);
        return File.Exists(path) ? File.ReadAllBytes(path) : null;
    }

    public virtual void Close() { }
}
