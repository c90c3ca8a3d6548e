/*
 * Wraps one HttpDownloadTask in a coroutine, so that the progress of its worker thread reaches
 * event handlers through polling.
 */
using System.Collections.Generic;
using Zorva.Engine;

namespace QVEngine;

/// <summary>Downloads one file and reports the progress in every rendered frame.</summary>
public sealed class HttpDownloadSingleTask(string internelURL, string localFilePath, string? MD5, int filesize, string? internetProxy) : CoroutineTask
{
    private readonly HttpDownloadTask _innerTask = new(internelURL, localFilePath, MD5, filesize, internetProxy);

    public event EngineEventHandler? FinishedEvent;
    public event EngineEventHandler? ProcessEvent;

    public string FileName => _innerTask.FileName;
    public string URL => _innerTask.URL;
    public string? Error => _innerTask.Error;
    public bool Success => _innerTask.Success;
    public int Processbytes => _innerTask.Processbytes;
    public float Process => _innerTask.Process;

    /// <summary>
    /// The loop also ends when the download fails, so a FinishedEvent handler has to check Success.
    /// Nothing more is reported once IsDone is seen, so the last Process value a handler gets can
    /// be below 1.
    /// </summary>
    protected override IEnumerator<Wait?>? CoroutineMethod()
    {
        _innerTask.Run();
        while (!_innerTask.IsDone)
        {
            ProcessEvent.Raise(this);
            yield return null;
        }
    }

    protected override void OnFinished() => FinishedEvent.Raise(this);
}
