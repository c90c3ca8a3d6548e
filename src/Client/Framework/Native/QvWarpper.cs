using Zorva.Engine;

namespace QVEngine;

/// <summary>What the native companion library offers.</summary>
public static class QvWarpper
{
    /// <summary>The folder of crash notes, which the next start uploads.</summary>
    public static string QvCrashDirstr() => FileUtil.PathCombine(Folders.PersistentData, "Crash");
}
