using System.IO;

namespace Zorva.Tests;

/// <summary>Copies a folder and everything in it, for tests that damage some of the files.</summary>
internal static class FolderCopy
{
    public static void Make(string from, string to)
    {
        foreach (string file in Directory.EnumerateFiles(from, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }
}
