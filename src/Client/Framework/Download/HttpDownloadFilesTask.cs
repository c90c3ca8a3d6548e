using System;
using System.Collections.Generic;
using QVEngine.LuaType;
using Zorva.Engine;

namespace QVEngine;

/// <summary>Downloads a list of files, a few at a time. One that fails is recorded, and the others still come.</summary>
public sealed class HttpDownloadFilesTask : CoroutineTask
{
    private readonly Queue<HttpDownloadTask> m_LoadingQueue = [];
    private readonly List<HttpDownloadTask> m_LoadingSession = [];

    public event EngineEventHandler? FinishedEvent;
    public event EngineEventHandler? ProcessEvent;

    public int TotalFileSize { get; private set; }
    public int TotalFileCount { get; private set; }

    /// <summary>The files that have come.</summary>
    public int ProcessFileCount { get; private set; }

    /// <summary>The bytes of the files that have come.</summary>
    public int Processbytes { get; private set; }

    /// <summary>The same with those of the files under way.</summary>
    public int ProcessbytesExact { get; private set; }

    public float Process => TotalFileSize == 0 ? 0 : (float)Processbytes / TotalFileSize;
    public float ProcessExact => TotalFileSize == 0 ? 0 : (float)ProcessbytesExact / TotalFileSize;
    public bool Success => Finished && TotalFileCount == ProcessFileCount;
    public StringList ErrorList { get; } = [];
    public int MaxLoadingSession { get; set => field = Math.Max(value, 1); } = EngineConfig.Web_Max_Session_Count;

    /// <summary>Adds a file before the task runs. Without an address or a path it is recorded as an error and not counted.</summary>
    public void AddFileInfo(string url, string fileName, string? md5, int fileSize, string? internetProxy)
    {
        if (string.IsNullOrEmpty(url) || string.IsNullOrEmpty(fileName))
        {
            AddError(url, fileName);
            return;
        }
        m_LoadingQueue.Enqueue(new HttpDownloadTask(url, fileName, md5, fileSize, internetProxy));
        TotalFileSize += fileSize;
        TotalFileCount++;
    }

    /// <summary>Counts a file that must not be downloaded as one that failed.</summary>
    public void RefuseFile(string url, string fileName)
    {
        TotalFileCount++;
        AddError(url, fileName);
    }

    protected override IEnumerator<Wait?>? CoroutineMethod()
    {
        while (!LoadProcess())
        {
            ProcessEvent.Raise(this);
            yield return null;
        }
    }

    protected override void OnFinished() => FinishedEvent.Raise(this);

    private bool LoadProcess()
    {
        ProcessLoadingSession();
        while (m_LoadingSession.Count < MaxLoadingSession && m_LoadingQueue.TryDequeue(out HttpDownloadTask? next))
        {
            next.Run();
            m_LoadingSession.Add(next);
        }
        return m_LoadingQueue.Count == 0 && m_LoadingSession.Count == 0;
    }

    private void ProcessLoadingSession()
    {
        ProcessbytesExact = Processbytes;
        for (int i = 0; i < m_LoadingSession.Count; i++)
        {
            HttpDownloadTask file = m_LoadingSession[i];
            ProcessbytesExact += file.DownloadSize;
            if (!file.IsDone) continue;
            m_LoadingSession.RemoveAt(i--);
            if (file.Success)
            {
                Processbytes += file.DownloadSize;
                ProcessFileCount++;
            }
            else AddError(file.URL, file.FileName);
        }
    }

    private void AddError(string url, string fileName)
    {
        string error = $"Failed Download {fileName} at {url}";
        Log.LogError(error);
        ErrorList.Add(error);
    }
}
