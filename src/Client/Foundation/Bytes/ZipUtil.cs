using System;
using Zorva.Engine;

namespace Game;

/// <summary>
/// Packs and extracts zip archives. An error in a single entry is logged, and the result is false or null. If the archive itself
/// can't be written, or a stream doesn't contain one, an exception is thrown.
/// </summary>
public static partial class ZipUtil
{
    /// <summary>The entry that a callback is about.</summary>
    public readonly record struct Entry(string Name, long Size, DateTime Time)
    {
        public bool IsFolder => Name.EndsWith('/');
    }

    public class ZipCallback
    {
        /// <summary>Called before an entry is packed. Return false to skip it, including a folder's contents.</summary>
        public virtual bool OnPreZip(Entry entry) => true;
        public virtual void OnPostZip(Entry entry) { }
        public virtual void OnFinished(bool _result) { }
    }

    public class UnzipCallback
    {
        /// <summary>Called before an entry is extracted. Return false to skip it.</summary>
        public bool OnPreUnzip(Entry entry) => true;
        public void OnPostUnzip(Entry entry) { }
        public virtual void OnFinished(bool _result) { }
    }

    /// <summary>Runs the work. Logs any exception and returns false.</summary>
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
