using System;
using System.Collections.Generic;
using QVEngine.LuaType;
using Zorva.Engine;

namespace QVEngine;

/// <summary>Downloads several files, a few at a time. Failures are recorded and don't stop the other downloads.</summary>
public sealed class HttpDownloadFilesTask : CoroutineTask
{
    private readonly Queue<HttpDownloadTask> _loadingQueue = [];
    private readonly List<HttpDownloadTask> _loadingSession = [];

    public event EngineEventHandler? FinishedEvent;
    public event EngineEventHandler? ProcessEvent;

    public int TotalFileSize { get; private set; }
    public int TotalFileCount { get; private set; }

    /// <summary>The number of files that were downloaded successfully.</summary>
    public int ProcessFileCount { get; private set; }

    /// <summary>The total size of the successfully downloaded files in bytes.</summary>
    public int Processbytes { get; private set; }

    /// <summary>The total number of bytes received, including incomplete files.</summary>
    public int ProcessbytesExact { get; private set; }

    public float Process => TotalFileSize == 0 ? 0 : (float)Processbytes / TotalFileSize;
    public float ProcessExact => TotalFileSize == 0 ? 0 : (float)ProcessbytesExact / TotalFileSize;
    public bool Success => Finished && TotalFileCount == ProcessFileCount;
    public StringList ErrorList { get; } = [];
    public int MaxLoadingSession { get; set => field = Math.Max(value, 1); } = EngineConfig.Web_Max_Session_Count;

    /// <summary>Adds a file to download. Must be called before the task runs. If the URL or path is empty, only records an error.</summary>
    public void AddFileInfo(string url, string fileName, string? md5, int fileSize, string? internetProxy)
    {
        if (string.IsNullOrEmpty(url) || string.IsNullOrEmpty(fileName))
        {
            AddError(url, fileName);
            return;
        }
        _loadingQueue.Enqueue(new HttpDownloadTask(url, fileName, md5, fileSize, internetProxy));
        TotalFileSize += fileSize;
        TotalFileCount++;
    }

    /// <summary>Records a file as failed without downloading it. Use this for files whose path isn't allowed.</summary>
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
        while (_loadingSession.Count < MaxLoadingSession && _loadingQueue.TryDequeue(out HttpDownloadTask? next))
        {
            next.Run();
            _loadingSession.Add(next);
        }
        return _loadingQueue.Count == 0 && _loadingSession.Count == 0;
    }

    private void ProcessLoadingSession()
    {
        ProcessbytesExact = Processbytes;
        for (int i = 0; i < _loadingSession.Count; i++)
        {
            HttpDownloadTask file = _loadingSession[i];
            ProcessbytesExact += file.DownloadSize;
            if (!file.IsDone) continue;
            _loadingSession.RemoveAt(i--);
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
