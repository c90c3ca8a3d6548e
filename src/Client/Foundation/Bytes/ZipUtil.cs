using System;
using Zorva.Engine;

namespace Game;

/// <summary>
/// Packs and extracts zip archives. On most errors, the methods log a message and return false or null. They throw if a new archive
/// can't be created, or if a stream to extract isn't a zip archive.
/// </summary>
public static partial class ZipUtil
{
    /// <summary>Describes a file or folder in an archive, for the callbacks.</summary>
    public readonly record struct Entry(string Name, long Size, DateTime Time)
    {
        public bool IsFolder => Name.EndsWith('/');
    }

    public class ZipCallback
    {
        /// <summary>Called before an entry is packed. Return false to skip it. Skipping a folder also skips its contents.</summary>
        public virtual bool OnPreZip(Entry entry) => true;
        public virtual void OnPostZip(Entry entry) { }
        public virtual void OnFinished(bool _result) { }
    }

    public class UnzipCallback
    {
        /// <summary>Called before an entry is extracted. Always returns true, because no entry may be skipped.</summary>
        public bool OnPreUnzip(Entry entry) => true;
        public void OnPostUnzip(Entry entry) { }
        public virtual void OnFinished(bool _result) { }
    }

    /// <summary>Runs a function and returns its result. If it throws, logs the error and returns false.</summary>
    private static bool Try(string operation, Func<bool> work)
    {
        try
        {
            return work();
        }
        catch (Exception e)
        {
            EngineLog.Write(LogKind.Error, "ZipUtil." + operation + ": " + e.Message);
            return false;
        }
    }
}
