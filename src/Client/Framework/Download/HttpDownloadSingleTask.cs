using System.Collections.Generic;
using Zorva.Engine;

namespace QVEngine;

/// <summary>Downloads one file and reports every frame how far it has come.</summary>
public sealed class HttpDownloadSingleTask(string internelURL, string localFilePath, string? MD5, int filesize, string? internetProxy) : CoroutineTask
{
    private readonly HttpDownloadTask m_InnerTask = new(internelURL, localFilePath, MD5, filesize, internetProxy);

    public event EngineEventHandler? FinishedEvent;
    public event EngineEventHandler? ProcessEvent;

    public string FileName => m_InnerTask.FileName;
    public string URL => m_InnerTask.URL;
    public string? Error => m_InnerTask.Error;
    public bool Success => m_InnerTask.Success;
    public int Processbytes => m_InnerTask.Processbytes;
    public float Process => m_InnerTask.Process;

    protected override IEnumerator<Wait?>? CoroutineMethod()
    {
        m_InnerTask.Run();
        while (!m_InnerTask.IsDone)
        {
            ProcessEvent.Raise(this);
            yield return null;
        }
    }

    protected override void OnFinished() => FinishedEvent.Raise(this);
}
