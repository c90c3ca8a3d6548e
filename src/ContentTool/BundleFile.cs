using System;
using System.Collections.Generic;
using System.IO;
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using QVEngine;

namespace Zorva.ContentTool;

/// <summary>Collects the files of a bundle, and packs them into a ZIP file.</summary>
internal sealed class BundleFile(string name)
{
    // A fixed timestamp, so that the same content always results in the same bytes.
    private static readonly DateTimeOffset s_noTime = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);

    private readonly SortedDictionary<string, byte[]> _files = new(StringComparer.Ordinal);

    public AssetFileInfo Entry { get; } = new(name);

    public void Add(string path, byte[] content) => _files[path] = content;

    /// <summary>
    /// Writes the bundle to a file, unless that file already exists with the same content. Returns whether it was written.
    /// </summary>
    /// <param name="before">The index entry from the last build, or null if the bundle is new.</param>
    public bool Write(string path, AssetFileInfo? before)
    {
        Entry.ContentHash = Hash();
        if (before?.ContentHash == Entry.ContentHash && File.Exists(path) && FileUtil.GetMD5(path) == before.FileMd5)
        {
            (Entry.FileMd5, Entry.Size) = (before.FileMd5, before.Size);
            return false;
        }
        using MemoryStream packed = new();
        using (ZipArchive zip = new(packed, ZipArchiveMode.Create, leaveOpen: true))
        {
            foreach ((string name, byte[] content) in _files)
            {
                ZipArchiveEntry entry = zip.CreateEntry(name);
                entry.LastWriteTime = s_noTime;
                using Stream stream = entry.Open();
                stream.Write(content);
            }
        }
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path + EngineConfig.Tmp_File_Suffix, packed.ToArray());
        File.Move(path + EngineConfig.Tmp_File_Suffix, path, overwrite: true);
        packed.Position = 0;
        (Entry.FileMd5, Entry.Size) = (FileUtil.GetMD5(packed), (int)packed.Length);
        return true;
    }

    private string Hash()
    {
        using IncrementalHash hash = IncrementalHash.CreateHash(HashAlgorithmName.MD5);
        foreach ((string name, byte[] content) in _files)
        {
            hash.AppendData(Encoding.UTF8.GetBytes($"{name}\n{content.Length}\n"));
            hash.AppendData(content);
        }
        return Convert.ToHexString(hash.GetHashAndReset());
    }
}
