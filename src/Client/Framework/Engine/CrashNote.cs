using System;
using System.IO;
using Zorva.Engine;

namespace QVEngine;

/// <summary>Texts in the crash folder, which the next start uploads. They may come from any thread.</summary>
public static class CrashNote
{
    /// <param name="kind">Tells in the file's name where the note comes from.</param>
    public static string NewPath(string kind)
    {
        string system = Device.Platform == Platform.Android ? "ANDROID" : "IOS";
        string name = FileUtil.PathCombine(QvWarpper.QvCrashDirstr(), $"{system}_{kind}_{DateTimeOffset.UtcNow.ToUnixTimeSeconds()}");
        string path = name + ".crash";
        for (int i = 2; File.Exists(path); i++) path = $"{name}_{i}.crash";
        return path;
    }

    /// <summary>False when there is no note, which is logged.</summary>
    public static bool Write(string path, string content)
    {
        if (!FileUtil.CreateDirectory(path)) return false;
        try
        {
            File.WriteAllText(path, content);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.LogError($"The crash note {path} can't be written: {e.Message}");
            return false;
        }
    }
}
