using System;
using System.IO;
using System.Security.Cryptography;

namespace QVEngine;

/// <summary>Paths, folders and digests as the framework needs them.</summary>
public static class FileUtil
{
    /// <summary>Joins with one slash, whatever slashes are there; an empty part is left out.</summary>
    public static string PathCombine(string? path1, string? path2)
    {
        if (string.IsNullOrEmpty(path1)) return path2 ?? "";
        return string.IsNullOrEmpty(path2) ? path1 : $"{path1}/{path2}";
    }

    public static string PathCombine(string? path1, string? path2, string? path3) =>
        PathCombine(PathCombine(path1, path2), path3);

    /// <summary>The text as the name of one file: what no file system takes, whichever it is here, becomes "_".</summary>
    public static string ToFileName(string text) => string.Create(text.Length, text, static (name, text) =>
    {
        for (int i = 0; i < name.Length; i++) name[i] = char.IsControl(text[i]) || "/\\:*?\"<>|".Contains(text[i]) ? '_' : text[i];
    });

    /// <summary>Makes sure that a folder exists. A last part with a dot in it is a file name, and its folder is meant.</summary>
    public static bool CreateDirectory(string fileOrPathName)
    {
        try
        {
            Directory.CreateDirectory(Path.HasExtension(fileOrPathName) ? Path.GetDirectoryName(fileOrPathName)! : fileOrPathName);
            return true;
        }
        catch (Exception e)
        {
            Log.LogError(e.Message);
            return false;
        }
    }

    /// <summary>The name that a file has when names carry the content hash: "a/b.bundle" becomes "a/b.HASH.bundle".</summary>
    public static string WithHash(string fileName, string contentHash)
    {
        int suffix = fileName.LastIndexOf('.');
        return fileName.Insert(suffix < 0 ? fileName.Length : suffix, "." + contentHash);
    }

    /// <summary>Whether a path stays below a folder. Names from outside can hold "..".</summary>
    public static bool IsBelow(string folder, string path) =>
        !path.Contains('\0') &&
        Path.GetFullPath(path).StartsWith(Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) + Path.DirectorySeparatorChar, StringComparison.Ordinal);

    /// <summary>The MD5 of what is left of the stream, in 32 uppercase digits.</summary>
    public static string GetMD5(Stream? stream) => stream == null ? "" : Convert.ToHexString(MD5.HashData(stream));

    /// <summary>The MD5 of a file; empty when there is none.</summary>
    public static string GetMD5(string path)
    {
        if (!File.Exists(path)) return "";
        try
        {
            using FileStream file = new(path, FileMode.Open, FileAccess.Read, FileShare.Read);
            return GetMD5(file);
        }
        catch (Exception e)
        {
            Log.LogError($"Compute MD5 {path} Failed For {e.Message}");
            return "";
        }
    }

    public static int GetFileSize(string path)
    {
        try
        {
            return File.Exists(path) ? checked((int)new FileInfo(path).Length) : 0;
        }
        catch (Exception e)
        {
            Log.LogException(e);
            return 0;
        }
    }

    /// <summary>
    /// Puts the finished temporary copy of a version file or an index in its place, in one move: a crash leaves the old
    /// file or the new one.
    /// </summary>
    internal static void TakePlace(string path)
    {
        File.Move(path + EngineConfig.Tmp_File_Suffix, path, overwrite: true);
        // Versions that replaced a file in several steps could leave its old content here.
        File.Delete(path + EngineConfig.Back_File_Suffix);
    }
}
