/*
 * Compares the local content version with the server's and either starts the game directly or
 * updates the files first. The update is a chain of callbacks: download the file index, download
 * the files, merge the index into the local ones, record the version, load the indices and start.
 * Each download or merge step checks its result, and a failure is logged and ends the chain before
 * ReadyToStartGame. The steps share serverVersion and the temporary index file, so neither may
 * change while an update runs.
 */
using System.Linq;
using QVEngine;
using Zorva.Engine;

namespace Game;

/// <summary>
/// Downloads the newest content from the content server, then starts the game. Currently disabled, because the request for the
/// server's content version isn't implemented.
/// </summary>
public sealed class GameDynamicUpdate(GameInit gi)
{
    /// <summary>
    /// The index is downloaded to this path, then read from it by both the file update and the
    /// merge, so the three calls must use the same path.
    /// </summary>
    private const string localFileIndexTmp = "Version/TMP_FileIndex.bytes";

    /// <summary>The content version on the server. Must be set before <see cref="compareLocalVersion"/> is called.</summary>
    public Version serverVersion = Version.Empty;

    /// <summary>The file name of the server's file index. Must be set before <see cref="compareLocalVersion"/> is called.</summary>
    public string fileIndexName = "";

    /// <summary>
    /// These three stay null until ShowProgress finds the elements, and the panel may lack them, so
    /// check them before use.
    /// </summary>
    private SceneObject? _display;
    private Sprite? _bar;
    private Label? _percent;

    private static EngineSystem Engine => EngineSystem.Instance!;

    public void StartDynamicUpdate() { }

    public void loadServerVersion() { }

    /// <summary>
    /// Not implemented. It should read <see cref="serverVersion"/> and <see cref="fileIndexName"/> from the server's response, then
    /// call <see cref="compareLocalVersion"/>.
    /// </summary>
    public void loadServerVersionSuccess(string successInfo) { }

    public void loadServerVersionFailed(string failInfo) => Error("loadServerVersionFailed: Fail info: " + failInfo);

    /// <summary>
    /// A different major version ends here with an error, because this class can't replace the app
    /// itself. With local 1.2.3, server 1.2.3 starts the game directly, 1.3.0 starts an update, and
    /// 2.0.0 only logs that the app should be updated.
    /// </summary>
    public void compareLocalVersion()
    {
        Version local = Engine.DynamicUpdatedVersion;
        Info("compareLocalVersion: dynamicUpdateVersion : " + local);
        Info("compareLocalVersion: serverVersion : " + serverVersion);
        if (serverVersion.MajorVersion > local.MajorVersion) Error("compareLocalVersion: Should Update Game App");
        else if (serverVersion.MajorVersion < local.MajorVersion)
            Error("compareLocalVersion: Not Support serverVersion.MajorVersion < dynamicUpdateVersion.MajorVersion!");
        else if (serverVersion.MidVersion <= local.MidVersion && serverVersion.MinVersion <= local.MinVersion)
        {
            Info("compareLocalVersion: Do Not Need Update, Directly Start Game");
            directStartGame();
        }
        else
        {
            Info("compareLocalVersion: Start Update Game");
            Engine.FileManager.DownloadSingleFile($"{GameConst.dynamicUpdate_CdnUrl}/Version/{fileIndexName}", localFileIndexTmp, "", 0, loadFileIndexFinish, null);
        }
    }

    /// <summary>
    /// Downloads nothing and leaves the recorded local version as it is, unlike startGame.
    /// </summary>
    private void directStartGame()
    {
        Engine.RequiredVersion = serverVersion;
        // The game starts in the callback because the file indices must be loaded first.
        Engine.FileManager.LoadFileIndices(_ =>
        {
            Info("directStartGameLoadFileIndicesFinish: Finish");
            gi.ReadyToStartGame();
        });
    }

    private void loadFileIndexFinish(object? sender)
    {
        HttpDownloadSingleTask download = (HttpDownloadSingleTask)sender!;
        if (!download.Success)
        {
            Error("loadFileUpdateListFinish: Error : " + download.Error);
            return;
        }
        Info("loadFileUpdateListFinish: Success");
        // Must come before the update starts, so that updateFilesProcess has elements to fill.
        ShowProgress();
        // Set the version before the download, because the filters use it to select the files.
        Engine.RequiredVersion = serverVersion;
        Engine.FileManager.UpdateFilesFromFileIndices(GameConst.dynamicUpdate_CdnUrl, localFileIndexTmp, updateFilesFinish, updateFilesProcess, updateFilesContinue);
    }

    private void ShowProgress()
    {
        _display = gi.GameInitPanel?.Child("DynamicUpdate");
        if (_display == null) return;
        _display.Active = true;
        // Takes the first sprite and the first label below the display, so adding another one
        // ahead of them in the panel would move the progress to the wrong element.
        _bar = _display.Below<Sprite>().FirstOrDefault();
        _percent = _display.Below<Label>().FirstOrDefault();
    }

    private void updateFilesContinue(object? sender)
    {
        UpdateFilesTask update = (UpdateFilesTask)sender!;
        Info($"updateFilesContinue: Need Down Load {update.TotalFileCount} Files. Total Size {update.TotalFileSize}");
    }

    private void updateFilesProcess(object? sender)
    {
        UpdateFilesTask update = (UpdateFilesTask)sender!;
        // The cast comes before the division, so that whole-number counts still give a fraction: 3
        // of 8 files gives 0.375, shown as 37% because the cast to int below cuts off the rest.
        float share = (float)update.ProcessFileCount / update.TotalFileCount;
        if (_bar.Exists()) _bar.FillAmount = share;
        if (_percent.Exists()) _percent.Text = (int)(share * 100) + "%";
    }

    private void updateFilesFinish(object? sender)
    {
        if (!((UpdateFilesTask)sender!).Success)
        {
            Error("updateFilesFinish: Error");
            return;
        }
        Info("updateFilesFinish: Success");
        // Merging waits until the download has succeeded, so a failed download doesn't bring the
        // new index into the local ones.
        Engine.FileManager.MergeToLocalFileIndices(localFileIndexTmp, serverVersion, mergeToLocalFileIndicesFinish);
    }

    private void mergeToLocalFileIndicesFinish(object? sender)
    {
        if (!((MergeIndicesTask)sender!).Success)
        {
            Error("mergeToLocalFileIndicesFinish: Error");
            return;
        }
        Info("mergeToLocalFileIndicesFinish: Success");
        startGame();
    }

    /// <summary>
    /// Runs only after a successful merge. Recording the version earlier would make
    /// compareLocalVersion treat an unfinished update as complete and start the game directly.
    /// </summary>
    private void startGame()
    {
        Engine.FileManager.WriteLocalVersion(serverVersion);
        Engine.DynamicUpdatedVersion = serverVersion;
        Engine.FileManager.LoadFileIndices(_ =>
        {
            Info("startGameLoadFileIndicesFinish: Finish");
            if (_display.Exists()) _display.Active = false;
            gi.ReadyToStartGame();
        });
    }

    /// <summary>
    /// Adds only the class name; callers begin the text with the name of the step, so that the log
    /// shows how far the chain got.
    /// </summary>
    private static void Info(string text) => GameUtil.LogInfo("GameDynamicUpdate." + text, GameUtil.CHANNEL_DYNAMIC, true);

    private static void Error(string text) => GameUtil.LogError("GameDynamicUpdate." + text, GameUtil.CHANNEL_DYNAMIC, true);
}
