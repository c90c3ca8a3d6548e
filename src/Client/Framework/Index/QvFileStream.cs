using System.IO;

namespace QVEngine;

/// <summary>The stream through which the framework reads and writes the files that it keeps.</summary>
public sealed class QvFileStream : FileStream
{
    public QvFileStream(string name, FileMode mode) : base(name, mode) { }

    public QvFileStream(string name, FileMode mode, FileAccess access, FileShare share) : base(name, mode, access, share) { }
}
