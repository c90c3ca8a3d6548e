/*
 * Writes the given files to a temporary folder and makes it the source of Resources until it is
 * disposed. That source is static, so a second instance replaces the content of the first, and
 * disposing either resets it.
 */
using System;
using System.IO;
using System.IO.Compression;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>A temporary project folder whose files replace the game's own content.</summary>
internal sealed class ContentFolder : IDisposable
{
    public string Root { get; } = Directory.CreateTempSubdirectory("zorva-content-").FullName;

    public ContentFolder(params (string Name, string Text)[] files)
    {
        foreach ((string name, string text) in files)
        {
            string path = Path.Combine(Root, "Assets/Zorva", name);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllText(path, text);
        }
        Resources.Source = Bundle.FromFolder(Root, "Assets/Zorva");
    }

    public byte[] Zip()
    {
        using MemoryStream stream = new();
        // Entry names are relative to Root, so they start with Assets/Zorva, as bundle paths do.
        ZipFile.CreateFromDirectory(Root, stream);
        return stream.ToArray();
    }

    public void Dispose()
    {
        Resources.Source = null;
        Directory.Delete(Root, recursive: true);
    }
}
