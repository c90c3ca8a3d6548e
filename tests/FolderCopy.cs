/*
 * Recreates each file at the same relative path below another folder; folders without files are
 * not copied.
 */
using System.IO;

namespace Zorva.Tests;

/// <summary>Copies a folder and everything in it.</summary>
internal static class FolderCopy
{
    public static void Make(string from, string to, bool overwrites = true)
    {
        foreach (string file in Directory.EnumerateFiles(from, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            // If overwrites is false, files that the target already has stay unchanged.
            if (overwrites || !File.Exists(copy)) File.Copy(file, copy, overwrite: true);
        }
    }
}
