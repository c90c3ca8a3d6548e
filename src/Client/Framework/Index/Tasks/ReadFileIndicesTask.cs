using System.IO;

namespace QVEngine;

/// <summary>Reads a file index on a worker thread.</summary>
public sealed class ReadFileIndicesTask(string fileName) : AsynTask
{
    private volatile AssetFileIndices? _fileIndices;

    public string FileName { get; } = fileName;

    /// <summary>The loaded index. Null until it has been loaded, and also if the file is missing or has no entries.</summary>
    public AssetFileIndices? FileIndices => _fileIndices;

    protected override void ThreadFunc()
    {
        if (!File.Exists(FileName)) return;
        AssetFileIndices indices = new();
        indices.Load(new FileStream(FileName, FileMode.Open, FileAccess.Read, FileShare.Read), leaveOpen: false);
        if (indices.AssetList.Count > 0) _fileIndices = indices;
    }
}
