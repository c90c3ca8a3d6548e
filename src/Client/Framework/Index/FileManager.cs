using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using Zorva.Engine;

namespace QVEngine;

/// <summary>Filters the entries of a downloaded index. Returns only those for files that this device needs.</summary>
public delegate List<AssetFileInfo>? FilterDownloadCallback(List<AssetFileInfo>? source);

/// <summary>
/// Manages content files: versions, indices and downloads. Scripts can replace the three filter callbacks. A new callback takes effect at
/// the next load or download.
/// </summary>
public sealed partial class FileManager : BaseManager
{
    public FileManager()
    {
        FilterDownload_CB = DefaultFilterDownload;
        FilterAsset_CB = DefaultFilterAsset;
        FilterFile_CB = DefaultFilterFile;
    }

    public FilterDownloadCallback? FilterDownload_CB { get; set; }
    public FilterAssetCallback? FilterAsset_CB { get; set; }
    public FilterFileCallback? FilterFile_CB { get; set; }

    /// <summary>Maps asset names to files. Replaced whenever the indices are loaded.</summary>
    public ResBundleIndices ResIndices { get; private set; } = new();

    public string FullAppVersionUrl => FileUtil.PathCombine(Engine.StreamAssetsUrl, EngineConfig.Version_Path);
    public string FullDynamicVersionPath => FileUtil.PathCombine(Engine.PersisDataPath, EngineConfig.Version_Path);
    public string FullAppFileIndicesUrl => FileUtil.PathCombine(Engine.StreamAssetsUrl, EngineConfig.FileIndices_Path);
    public string FullDynamicFileIndicesPath => FileUtil.PathCombine(Engine.PersisDataPath, EngineConfig.FileIndices_Path);

    public void LoadVersionFile(EngineEventHandler? finishCallback)
    {
        LoadVersionTask task = Engine.DevelopMode
            ? new DevLoadVersionTask(FullAppVersionUrl, FullDynamicVersionPath)
            : new LoadVersionTask(FullAppVersionUrl, FullDynamicVersionPath);
        task.FinishedEvent += finishCallback;
        task.Run();
    }

    public bool WriteLocalVersion(Version? newVer) => LoadVersionTask.WriteDynamicVersionFile(newVer, FullDynamicVersionPath);

    public Version ReadLocalVersion() => LoadVersionTask.ReadDynamicVersionFile(FullDynamicVersionPath);

    public Version ReadLocalVersion(string localPath) =>
        LoadVersionTask.ReadDynamicVersionFile(FileUtil.PathCombine(Engine.PersisDataPath, localPath));

    /// <summary>Loads the file indices and passes them to the resource manager. Then calls <paramref name="finishCallback"/>.</summary>
    public void LoadFileIndices(EngineEventHandler? finishCallback)
    {
        BaseLoadFileIndicesTask task = Engine.DevelopMode
            ? new DevLoadFileIndicesTask(FileUtil.PathCombine(Folders.ApplicationData, Engine.RelativePath, EngineConfig.Localization_Folder_Name))
            : new LoadFileIndicesTask(FullAppFileIndicesUrl, FullDynamicFileIndicesPath);
        task.PreFinishedEvent += LoadFileIndicesHandler;
        task.FinishedEvent += finishCallback;
        task.ResIndices.FilteAsset_CB = FilterAsset_CB;
        task.ResIndices.FilterFile_CB = FilterFile_CB;
        task.Run();
    }

    /// <summary>Downloads one file into the data folder.</summary>
    public void DownloadSingleFile(string url, string localPath, string? md5, int fileSize, EngineEventHandler? finishCallback, EngineEventHandler? processCallback)
    {
        string target = FileUtil.PathCombine(Engine.PersisDataPath, localPath);
        if (!FileUtil.IsBelow(Engine.PersisDataPath, target))
        {
            Log.LogError($"FileManager.DownloadSingleFile: {localPath} leads out of the data folder");
            target = "";   // makes the download fail
        }
        HttpDownloadSingleTask task = new(url, target, md5, fileSize, Engine.InternetProxy);
        task.FinishedEvent += finishCallback;
        task.ProcessEvent += processCallback;
        task.Run();
    }

    /// <summary>Downloads the files that are listed in a downloaded index but missing on disk.</summary>
    public void UpdateFilesFromFileIndices(string internet_url, string fileIndicesPath, EngineEventHandler? finishCallback, EngineEventHandler? processCallback, EngineEventHandler? continueCallBack)
    {
        string indices = FileUtil.PathCombine(Engine.PersisDataPath, fileIndicesPath);
        UpdateFilesTask task = new(internet_url, Engine.PersisDataPath, indices, Engine.InternetProxy, FilterDownload_CB) { FilterFile_CB = FilterFile_CB };
        task.FinishedEvent += finishCallback;
        task.ProcessEvent += processCallback;
        task.ContinueEvent += continueCallBack;
        task.Run();
    }

    /// <summary>Downloads the files that are listed in the index of the installed patches but missing on disk.</summary>
    public void UpdateFilesFromLocalFileIndices(string internet_url, EngineEventHandler? finishCallback, EngineEventHandler? processCallback, EngineEventHandler? continueCallBack) =>
        UpdateFilesFromFileIndices(internet_url, EngineConfig.FileIndices_Path, finishCallback, processCallback, continueCallBack);

    /// <summary>Appends a downloaded index to the index of the installed patches.</summary>
    public void MergeToLocalFileIndices(string fileIndicesPath, Version? ver, EngineEventHandler? finishCallback)
    {
        MergeIndicesTask task = new(FullDynamicFileIndicesPath, FileUtil.PathCombine(Engine.PersisDataPath, fileIndicesPath), ver);
        task.FinishedEvent += finishCallback;
        task.Run();
    }

    /// <summary>Deletes the version file and index of the installed patches, so that the shipped content is used again.</summary>
    public void DeleteLocalVersionFolder()
    {
        try
        {
            string folder = FileUtil.PathCombine(Engine.PersisDataPath, EngineConfig.Version_Folder);
            if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
        }
        catch (Exception e)
        {
            Log.LogException(e);
        }
    }

    /// <summary>Returns whether a prefab exists, given its path without the file extension.</summary>
    public bool HasBundleFile(string strBasePath) => Engine.DevelopMode
        ? File.Exists($"{Engine.RelativeAssetPath}/{strBasePath}.prefab")
        : ResIndices.HasBundleFileInfo(BundleFileName(strBasePath));

    /// <summary>Returns whether an asset exists, given its name with the file extension.</summary>
    public bool HasAssetFile(string name) => Engine.DevelopMode ? Resources.Find(name).Any() : ResIndices.HasAssetInfo(name);

    /// <summary>
    /// Returns the path of the bundle that contains a folder or a prefab. The prefab's path must be given without its extension.
    /// </summary>
    public static string BundleFileName(string basePath) => basePath.ToLowerInvariant() + EngineConfig.AssetBundle_Suffix;

    private void LoadFileIndicesHandler(object? sender)
    {
        if (sender is not BaseLoadFileIndicesTask task)
        {
            Log.LogError("FileManager LoadFileIndices Null");
            return;
        }
        ResIndices = task.ResIndices;
        Engine.ResourceManager.ResIndices = task.ResIndices;
    }
}
