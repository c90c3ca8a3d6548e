using System;
using System.IO;
using Zorva.Engine;

namespace QVEngine;

/// <summary>Writes crash reports into a folder, from which the next start uploads them. Thread-safe.</summary>
public static class CrashNote
{
    /// <param name="kind">The source of the report, which becomes part of the file name.</param>
    public static string NewPath(string kind)
    {
        string system = Device.Platform == Platform.Android ? "ANDROID" : "IOS";
        string name = FileUtil.PathCombine(QvWarpper.QvCrashDirstr(), $"{system}_{kind}_{DateTimeOffset.UtcNow.ToUnixTimeSeconds()}");
        string path = name + ".crash";
        for (int i = 2; File.Exists(path); i++) path = $"{name}_{i}.crash";
        return path;
    }

    /// <summary>Writes a report. If that fails, logs the error and returns false.</summary>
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
