using System;
using System.IO;
using System.IO.Compression;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>A project folder with the files of one test, in the place of the game's own content.</summary>
internal sealed class ContentFolder : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("zorva-content-").FullName;

    public ContentFolder(params (string Name, string Text)[] files)
    {
        foreach ((string name, string text) in files)
        {
            string path = Path.Combine(_folder, "Assets/Zorva", name);
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllText(path, text);
        }
        Resources.Source = Bundle.FromFolder(_folder, "Assets/Zorva");
    }

    public byte[] Zip()
    {
        using MemoryStream stream = new();
        ZipFile.CreateFromDirectory(_folder, stream);
        return stream.ToArray();
    }

    public void Dispose()
    {
        Resources.Source.Unload();
        Resources.Source = null;
        Directory.Delete(_folder, recursive: true);
    }
}
