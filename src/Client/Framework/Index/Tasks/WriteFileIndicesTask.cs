using System;
using System.IO;

namespace QVEngine;

/// <summary>Writes entries into a file index on a worker thread, behind those that are there or in their place.</summary>
public sealed class WriteFileIndicesTask(string fileName, AssetFileIndices? indicies) : AsynTask
{
    private volatile string? m_Error;
    private volatile bool m_Success;

    public string FileName { get; } = fileName;
    public AssetFileIndices? FileIndices { get; } = indicies;
    public bool Append { get; set; } = true;
    public bool Success => m_Success;
    public string? Error => m_Error;

    protected override void ThreadFunc()
    {
        if (FileIndices == null)
        {
            Log.LogError(m_Error = "Write Null AssetFileIndices");
            return;
        }
        if (!FileUtil.CreateDirectory(FileName))
        {
            Log.LogError(m_Error = "Can't Create Folder For " + FileName);
            return;
        }

        try
        {
            string temporary = FileName + EngineConfig.Tmp_File_Suffix;
            if (Write(FileIndices, temporary))
            {
                FileUtil.TakePlace(FileName);
                m_Success = true;
            }
            else Log.LogError(m_Error = "Failed Write AssetFileIndices " + temporary);
        }
        catch (Exception e)
        {
            m_Error = e.Message;
            Log.LogException(e);
        }
    }

    private bool Write(AssetFileIndices indices, string temporary)
    {
        File.Delete(temporary);
        if (Append)
        {
            // The old content can be all that an interrupted replacement left.
            string old = File.Exists(FileName) ? FileName : FileName + EngineConfig.Back_File_Suffix;
            if (File.Exists(old)) File.Copy(old, temporary);
        }
        using FileStream file = new(temporary, FileMode.Append, FileAccess.Write, FileShare.None);
        if (!indices.Save(file, leaveOpen: true)) return false;
        file.Flush(flushToDisk: true);
        return true;
    }
}
