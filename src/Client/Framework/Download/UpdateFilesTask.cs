using System.Collections.Generic;
using System.IO;
using QVEngine.LuaType;
using Zorva.Engine;

namespace QVEngine;

/// <summary>
/// Downloads the files of an index that are missing on disk. One that is there is never fetched again: content that
/// changed comes under another name. Of several entries for one file only the one that loads will use is fetched.
/// </summary>
public sealed class UpdateFilesTask(string url, string localPath, string fileIndicesName, string? internetProxy, FilterDownloadCallback? filterCallback) : CoroutineTask
{
    private readonly HttpDownloadFilesTask m_DownloadTask = new();

    public event EngineEventHandler? FinishedEvent;
    public event EngineEventHandler? ProcessEvent;

    /// <summary>Raised when it is known what is missing: a handler can pause the task, or cancel it.</summary>
    public event EngineEventHandler? ContinueEvent;
    public event EngineEventHandler? CancelEvent;

    public string URL { get; } = url;
    public string LocalPath { get; } = localPath;
    public string FileIndicesName { get; } = fileIndicesName;
    public string? InternetProxy { get; } = internetProxy;

    public int TotalFileSize => m_DownloadTask.TotalFileSize;
    public int TotalFileCount => m_DownloadTask.TotalFileCount;
    public int ProcessFileCount => m_DownloadTask.ProcessFileCount;
    public int Processbytes => m_DownloadTask.Processbytes;
    public int ProcessbytesExact => m_DownloadTask.ProcessbytesExact;
    public float Process => m_DownloadTask.Process;
    public float ProcessExact => m_DownloadTask.ProcessExact;
    public StringList ErrorList => m_DownloadTask.ErrorList;

    /// <summary>Chooses among several entries for one file, as when indices are loaded.</summary>
    public FilterFileCallback? FilterFile_CB { get; set; }

    public int MaxLoadingSession { get => m_DownloadTask.MaxLoadingSession; set => m_DownloadTask.MaxLoadingSession = value; }
    public bool Success => Finished && m_DownloadTask.Success;

    /// <summary>The address of an entry's file.</summary>
    public string BuildURL(AssetFileInfo info) =>
        FileUtil.PathCombine(URL, EngineConfig.AssetBundlesNameWithGUID && info.ContentHash.Length > 0 ? FileUtil.WithHash(info.FileName, info.ContentHash) : info.FileName);

    /// <summary>The path of an entry's file on disk: the name under which the bundle loader looks for it.</summary>
    public string BuildLocal(AssetFileInfo info) =>
        FileUtil.PathCombine(LocalPath, EngineConfig.AssetBundlesNameWithGUID ? FileUtil.WithHash(info.FileName, info.ContentHash) : info.FileName);

    protected override IEnumerator<Wait?>? CoroutineMethod()
    {
        ReadFileIndicesTask read = new(FileIndicesName);
        read.Run();
        while (!read.IsDone) yield return null;
        if (read.FileIndices is not { } indices) yield break;

        List<AssetFileInfo>? wanted = filterCallback == null ? indices.AssetList : filterCallback(indices.AssetList);
        ResBundleIndices chosen = new() { FilterFile_CB = FilterFile_CB };
        foreach (AssetFileInfo file in wanted ?? []) chosen.BuildBoundFileInfo(file);
        foreach (AssetFileInfo file in chosen.BundleFiles) AddIfMissing(file);
        if (ContinueEvent != null)
        {
            ContinueEvent.Raise(this);
            yield return null;
        }

        m_DownloadTask.ProcessEvent += _ => ProcessEvent.Raise(this);
        m_DownloadTask.Run();
        while (!m_DownloadTask.Finished) yield return null;
    }

    protected override void OnFinished() => FinishedEvent.Raise(this);

    protected override void OnCanceled() => CancelEvent.Raise(this);

    private void AddIfMissing(AssetFileInfo file)
    {
        string local = BuildLocal(file);
        // The names come from a server.
        if (!FileUtil.IsBelow(LocalPath, local)) m_DownloadTask.RefuseFile(BuildURL(file), local);
        else if (!File.Exists(local)) m_DownloadTask.AddFileInfo(BuildURL(file), local, file.FileMd5, file.Size, InternetProxy);
    }
}
