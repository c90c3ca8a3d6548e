using System;
using Zorva.Engine;

namespace Game;

/// <summary>
/// Whole files in and out of zip archives. What goes wrong with an entry is told on the console and makes the result
/// false or absent. Where an archive itself can't be written, or a stream holds none, the caller gets the exception.
/// </summary>
public static partial class ZipUtil
{
    /// <summary>An entry about to be packed or unpacked, or just done.</summary>
    public readonly record struct Entry(string Name, long Size, DateTime Time)
    {
        public bool IsFolder => Name.EndsWith('/');
    }

    public class ZipCallback
    {
        /// <summary>False leaves the entry out, a folder with all that is in it.</summary>
        public virtual bool OnPreZip(Entry entry) => true;
        public virtual void OnPostZip(Entry entry) { }
        public virtual void OnFinished(bool _result) { }
    }

    public class UnzipCallback
    {
        /// <summary>False skips the entry.</summary>
        public bool OnPreUnzip(Entry entry) => true;
        public void OnPostUnzip(Entry entry) { }
        public virtual void OnFinished(bool _result) { }
    }

    /// <summary>False also when the work raises an exception, which is told.</summary>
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
