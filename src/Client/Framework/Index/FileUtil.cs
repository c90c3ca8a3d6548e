using System;
using System.IO;
using System.Security.Cryptography;

namespace QVEngine;

/// <summary>Helpers for paths, folders and file hashes.</summary>
public static class FileUtil
{
    /// <summary>Joins two paths with a slash. If one of them is empty, returns the other.</summary>
    public static string PathCombine(string? path1, string? path2)
    {
        if (string.IsNullOrEmpty(path1)) return path2 ?? "";
        return string.IsNullOrEmpty(path2) ? path1 : $"{path1}/{path2}";
    }

    public static string PathCombine(string? path1, string? path2, string? path3) =>
        PathCombine(PathCombine(path1, path2), path3);

    /// <summary>Converts a string to a file name that is valid on all platforms. Invalid characters are replaced with "_".</summary>
    public static string ToFileName(string text) => string.Create(text.Length, text, static (name, text) =>
    {
        for (int i = 0; i < name.Length; i++) name[i] = char.IsControl(text[i]) || "/\\:*?\"<>|".Contains(text[i]) ? '_' : text[i];
    });

    /// <summary>
    /// Creates a folder. If the last part of the path contains a dot, it counts as a file, and only its parent folder is created.
    /// </summary>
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

    /// <summary>Inserts the content's hash into a file name: "a/b.bundle" becomes "a/b.HASH.bundle".</summary>
    public static string WithHash(string fileName, string contentHash)
    {
        int suffix = fileName.LastIndexOf('.');
        return fileName.Insert(suffix < 0 ? fileName.Length : suffix, "." + contentHash);
    }

    /// <summary>Returns whether a path is inside a folder. Use it for untrusted file names, which may contain "..".</summary>
    public static bool IsBelow(string folder, string path) =>
        !path.Contains('\0') &&
        Path.GetFullPath(path).StartsWith(Path.TrimEndingDirectorySeparator(Path.GetFullPath(folder)) + Path.DirectorySeparatorChar, StringComparison.Ordinal);

    /// <summary>Returns the MD5 of a stream from its current position on, as 32 upper-case hexadecimal digits.</summary>
    public static string GetMD5(Stream? stream) => stream == null ? "" : Convert.ToHexString(MD5.HashData(stream));

    /// <summary>Returns the MD5 of a file, or an empty string if it can't be read.</summary>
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
    /// Replaces a file with its new version, which has been written to a temporary file (PATH.tmp). This is atomic: after a crash,
    /// there is either the old or the new file.
    /// </summary>
    internal static void TakePlace(string path)
    {
        File.Move(path + EngineConfig.Tmp_File_Suffix, path, overwrite: true);
        // Delete the backup that earlier versions of the game may have left.
        File.Delete(path + EngineConfig.Back_File_Suffix);
    }
}
