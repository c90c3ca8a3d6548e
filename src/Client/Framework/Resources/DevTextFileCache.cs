using System.Collections.Generic;
using System.IO;
using System.Linq;

namespace QVEngine;

/// <summary>Reads text files from a folder of the project, so that an edited one counts at the next start.</summary>
public class DevTextFileCache(string diskPath, ResBundleIndices indices) : ITextFileCache
{
    /// <summary>Of those that were there at the start: a later one is no part of this run. Hidden ones are none of the content.</summary>
    public IEnumerable<string> Names { get; } = !Directory.Exists(diskPath) ? [] :
    [
        .. from path in Directory.EnumerateFiles(diskPath, "*", new EnumerationOptions { RecurseSubdirectories = true })
           select Path.GetRelativePath(diskPath, path).Replace('\\', '/'),
    ];

    /// <summary>The bytes of a file, named with its whole suffix; none when there is no such file.</summary>
    public byte[]? LoadFileDefault(string name)
    {
        string path = indices.GetNativeAssetPath(name, diskPath);
        return File.Exists(path) ? File.ReadAllBytes(path) : null;
    }

    public virtual void Close() { }
}
