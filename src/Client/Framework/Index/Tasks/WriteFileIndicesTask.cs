using System;
using System.IO;

namespace QVEngine;

/// <summary>
/// Writes a file index on a worker thread. If <see cref="Append"/> is true, adds the entries to the existing file. Otherwise, replaces
/// its contents.
/// </summary>
public sealed class WriteFileIndicesTask(string fileName, AssetFileIndices? indicies) : AsynTask
{
    private volatile string? _error;
    private volatile bool _success;

    public string FileName { get; } = fileName;
    public AssetFileIndices? FileIndices { get; } = indicies;
    public bool Append { get; set; } = true;
    public bool Success => _success;
    public string? Error => _error;

    protected override void ThreadFunc()
    {
        if (FileIndices == null)
        {
            Log.LogError(_error = "Write Null AssetFileIndices");
            return;
        }
        if (!FileUtil.CreateDirectory(FileName))
        {
            Log.LogError(_error = "Can't Create Folder For " + FileName);
            return;
        }

        try
        {
            string temporary = FileName + EngineConfig.Tmp_File_Suffix;
            if (Write(FileIndices, temporary))
            {
                FileUtil.TakePlace(FileName);
                _success = true;
            }
            else Log.LogError(_error = "Failed Write AssetFileIndices " + temporary);
        }
        catch (Exception e)
        {
            _error = e.Message;
            Log.LogException(e);
        }
    }

    private bool Write(AssetFileIndices indices, string temporary)
    {
        File.Delete(temporary);
        if (Append)
        {
            // If an earlier version of the game was interrupted while replacing the file, only the backup exists.
            string old = File.Exists(FileName) ? FileName : FileName + EngineConfig.Back_File_Suffix;
            if (File.Exists(old)) File.Copy(old, temporary);
        }
        using FileStream file = new(temporary, FileMode.Append, FileAccess.Write, FileShare.None);
        if (!indices.Save(file, leaveOpen: true)) return false;
        file.Flush(flushToDisk: true);
        return true;
    }
}
