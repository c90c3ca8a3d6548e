using System;
using System.IO;
using Zorva.Engine;

namespace QVEngine;

/// <summary>Writes crash reports to a folder. The game uploads them at its next start. Thread-safe.</summary>
public static class CrashNote
{
    /// <summary>Returns the path for a new report.</summary>
    /// <param name="kind">The kind of report, for example "CLIENT" or "LOG". Becomes part of the file name.</param>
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
