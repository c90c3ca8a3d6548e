using System.Collections.Generic;
using System.IO;
using QVEngine.LuaType;
using Zorva.Engine;

namespace QVEngine;

/// <summary>
/// Downloads the files that are listed in an index but missing on disk. Existing files needn't be compared, because changed content
/// gets a new file name. If an index has several variants of a file, only the variant for this device is downloaded.
/// </summary>
public sealed class UpdateFilesTask(string url, string localPath, string fileIndicesName, string? internetProxy, FilterDownloadCallback? filterCallback) : CoroutineTask
{
    private readonly HttpDownloadFilesTask _downloadTask = new();

    public event EngineEventHandler? FinishedEvent;
    public event EngineEventHandler? ProcessEvent;

    /// <summary>Raised before the download starts, when the missing files are known. A handler may pause or cancel the task.</summary>
    public event EngineEventHandler? ContinueEvent;
    public event EngineEventHandler? CancelEvent;

    public string URL { get; } = url;
    public string LocalPath { get; } = localPath;
    public string FileIndicesName { get; } = fileIndicesName;
    public string? InternetProxy { get; } = internetProxy;

    public int TotalFileSize => _downloadTask.TotalFileSize;
    public int TotalFileCount => _downloadTask.TotalFileCount;
    public int ProcessFileCount => _downloadTask.ProcessFileCount;
    public int Processbytes => _downloadTask.Processbytes;
    public int ProcessbytesExact => _downloadTask.ProcessbytesExact;
    public float Process => _downloadTask.Process;
    public float ProcessExact => _downloadTask.ProcessExact;
    public StringList ErrorList => _downloadTask.ErrorList;

    /// <summary>
    /// Selects one of several variants of a file. Files must be loaded with the same filter, or the game may try to load a variant that
    /// wasn't downloaded.
    /// </summary>
    public FilterFileCallback? FilterFile_CB { get; set; }

    public int MaxLoadingSession { get => _downloadTask.MaxLoadingSession; set => _downloadTask.MaxLoadingSession = value; }
    public bool Success => Finished && _downloadTask.Success;

    /// <summary>Returns the URL from which the given file is downloaded.</summary>
    public string BuildURL(AssetFileInfo info) =>
        FileUtil.PathCombine(URL, EngineConfig.AssetBundlesNameWithGUID && info.ContentHash.Length > 0 ? FileUtil.WithHash(info.FileName, info.ContentHash) : info.FileName);

    /// <summary>Returns the path on disk where the bundle loader looks for the given file.</summary>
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

        _downloadTask.ProcessEvent += _ => ProcessEvent.Raise(this);
        _downloadTask.Run();
        while (!_downloadTask.Finished) yield return null;
    }

    protected override void OnFinished() => FinishedEvent.Raise(this);

    protected override void OnCanceled() => CancelEvent.Raise(this);

    private void AddIfMissing(AssetFileInfo file)
    {
        string local = BuildLocal(file);
        // File names come from a server, so they could point outside the data folder.
        if (!FileUtil.IsBelow(LocalPath, local)) _downloadTask.RefuseFile(BuildURL(file), local);
        else if (!File.Exists(local)) _downloadTask.AddFileInfo(BuildURL(file), local, file.FileMd5, file.Size, InternetProxy);
    }
}
