using System;
using System.Collections.Generic;
using System.Text.RegularExpressions;
using QVEngine;
using Zorva.Engine;

namespace Game;

/// <summary>
/// Starts the client. Initializes the log and the framework, then loads the versions, file indices, scripts and configuration tables.
/// Afterwards, only forwards the engine's events to the scripts.
/// </summary>
public sealed class GameInit : Behaviour
{
    private const int BuildNumber = 20;
    private const string Launcher = "Launcher.lua";

    // Only loaded in development mode.
    private const string DeveloperConsole = "Develop/Console.prefab";

    private static readonly string s_luaBundle = @"lua_?\d*." + EngineConfig.AssetBundle_Suffix.TrimStart('.') + "$";

    /// <summary>The loading screen. Shows the progress of an update, or an error if the game can't start.</summary>
    public SceneObject? GameInitPanel;

    // The launcher script's handlers for the engine's events.
    private LuaFunction? gameInit;
    private LuaFunction? gamePause;
    private LuaFunction? gameFocus;
    private LuaFunction? gameRelease;
    private LuaFunction? gameUpdate;
    private LuaFunction? gameLateUpdate;
    private LuaFunction? gameFixedUpdate;

    private static EngineSystem Engine => EngineSystem.Instance!;

    protected override void OnCreate()
    {
        EngineLoop.Current!.BeginLoading();
        initCommon();
        Banner("Common set-up done");
        initEngine();
        Banner("Engine set-up done");
    }

    protected override void OnStart()
    {
        Info("Target frame rate: " + Time.TargetFrameRate);
        Info("Application data folder: " + Folders.ApplicationData);
        Info("Streaming assets folder: " + Folders.StreamingAssets);
        Info("Temporary cache folder: " + Folders.TemporaryCache);
        Info("Persistent data folder: " + Folders.PersistentData);
        Info("EngineSystem.RelativePath: " + Engine.RelativePath);
        Info("EngineSystem.RelativeAssetPath: " + Engine.RelativeAssetPath);
        Info("EngineSystem.StreamAssetsUrl: " + Engine.StreamAssetsUrl);
        Info("EngineSystem.PersisDataUrl: " + Engine.PersisDataUrl);
        Info("EngineSystem.PersisDataPath: " + Engine.PersisDataPath);
        Run(WatchLoading());
        Info("Begin to load version file: ");
        Engine.FileManager.LoadVersionFile(loadVersionFileHandler);
        Banner("Start done");
        DcUtils.Init();
        DcUtils.Dc(5, 12345, 10, "", "", 0);
    }

    protected override void OnUpdate() => gameUpdate?.Run(Time.Delta);

    protected override void OnLateUpdate() => gameLateUpdate?.Run(Time.Delta);

    protected override void OnFixedUpdate() => gameFixedUpdate?.Run(Time.FixedStep);

    protected override void OnPause() => gamePause?.Run();

    protected override void OnFocus() => gameFocus?.Run();

    protected override void OnQuit() => gameRelease?.Run();

    protected override void OnDestroy()
    {
        LuaState.Watcher = null;
        LogManager.Instance.Close();
    }

    /// <summary>
    /// Continues the start-up. Called after the content versions have been loaded, or after an update has been installed.
    /// </summary>
    public void ReadyToStartGame()
    {
        EngineLoop.Current!.BeginLoading();
        Info("Begin to load indices file: ");
        Engine.FileManager.LoadFileIndices(loadIndicesFileHandler);
    }

    /// <summary>Returns whether a file is a script bundle. There is one for 32-bit and one for 64-bit devices.</summary>
    public bool IsLuaBundle(string name) => Regex.IsMatch(name, s_luaBundle);

    /// <summary>Returns the files to download, without the script bundles for other types of devices.</summary>
    public List<AssetFileInfo>? FilterDownload(List<AssetFileInfo>? source) =>
        source?.FindAll(file => !IsLuaBundle(file.FileName) || file.FileName == Engine.LuaBundleName);

    private static void initCommon()
    {
        Time.TargetFrameRate = GameConst.fpsTarget;
        GameLogic.s_highFrameMode = false;
        GameConst.s_versionIsDistribute = true;
        GameConst.s_versionIsRelease = true;
        GameConst.channelPlatform = "taptap";
        GameConst.s_versionApp = GameUtil.LoadStringFromResourcesPath("Version/Release_Android_AppVersion");
        GameConst.s_versionRes = GameUtil.LoadStringFromResourcesPath("Version/Release_Android_ResVersion");
        GameConst.s_versionBuild = BuildNumber.ToString();

        string logFolder = Folders.PersistentData + "/Log";
        FileUtil.CreateDirectory(logFolder);
        LogManager.Instance.Init($"{logFolder}/Log_{TimeUtil.GetDateString()}.txt");

        GameConst.s_versionName = $"[App: {GameConst.s_versionApp}],[Res: {GameConst.s_versionRes}],[Build: {GameConst.s_versionBuild}]";
        Info($"Version Info: {GameConst.s_versionName}, ChannelPlatform: {GameConst.channelPlatform}");
        GameInfo.LogSystemInfo();

        PacketPool.Init();

        string crashFolder = Folders.PersistentData + "/Crash";
        FileUtil.CreateDirectory(crashFolder);
        GameMain.s_goErrorCatcher = new SceneObject(GameConst.nameErrorCatcherRoot);
        Scene.Keep(GameMain.s_goErrorCatcher);
        GameMain.s_errorCatcher = GameMain.s_goErrorCatcher.Add<ErrorCatcher>();
        GameMain.s_errorCatcher.Init(crashFolder);
        Info("ErrorCatcher init: " + crashFolder);
    }

    private void initEngine()
    {
        if (EngineSystem.Instance != null) return;

        (bool develops, string relativePath, string platform) = Device.Platform switch
        {
            Platform.MacEditor or Platform.WindowsEditor => (true, GameConst.folderRoot, GameConst.platformAndroid),
            Platform.IPhone => (false, GameConst.platformIOS, GameConst.platformIOS),
            Platform.WindowsPlayer => (false, GameConst.platformStandaloneWindows, GameConst.platformAndroid),
            _ => (false, GameConst.platformAndroid, GameConst.platformAndroid),
        };

        EngineConfig.AssetBundlesNameWithGUID.Value = false;
        EngineSystem system = new();
        system.Init(this, develops, null, null, null);
        EngineLoop.Current!.Ended += system.Close;
        system.DynamicUpdateEnabled = false;
        system.Platform = platform;
        GameConst.dynamicUpdate_CdnUrl = $"{GameConst.dynamicUpdate_CdnIP}/{platform}";
        system.RelativePath = relativePath;
        system.CpuBit = IntPtr.Size == 4 ? 32 : 64;
        system.RelativeAssetPath = FileUtil.PathCombine(EngineConfig.Assets_Path, GameConst.folderRoot);
        system.AddPersistObject(Owner);
        if (develops && Resources.Load<SceneObject>(DeveloperConsole) is { } console) Scene.Keep(console.Copy());
        Info("Init EngineSystem success!");
    }

    private void loadVersionFileHandler(object? sender)
    {
        LoadVersionTask task = (LoadVersionTask)sender!;
        QVEngine.Version app = task.AppBundleVersion;
        QVEngine.Version patched = task.DynamicUpdateVersion;
        Engine.AppBundleVersion = app;
        Engine.DynamicUpdatedVersion = patched;
        Engine.RequiredVersion = app > patched ? app : patched;
        Info($"GameInit.loadVersionFileHandler: Version: [App: {app}],[Dynamic: {patched}],[Current: {Engine.RequiredVersion}]");
        ReadyToStartGame();
        EngineLoop.Current!.EndLoading();
    }

    private void loadIndicesFileHandler(object? sender)
    {
        Info("Begin to create lua file cache: ");
        Engine.ResourceManager.CreateLuaFileCache(Engine.LuaBundleName, GameConst.folderLuaName, GameConst.folderLuaPath);
        if (Engine.DevelopMode)
        {
            initLua();
            return;
        }
        Info("Begin to load preload bundles: ");
        Engine.ResourceManager.LoadBundles([Engine.LuaBundleName], loadBundlesHandler, null, false);
    }

    private void loadBundlesHandler(object? sender)
    {
        if (sender is not LoadBundleTask task)
        {
            Fail("GameInit.loadBundlesHandler: Null LoadBundleTask");
            return;
        }
        // Keep the script bundle loaded, because scripts are read from it when they are first required.
        foreach (BundleProxy bundle in task.LoadedBundleList.Values) bundle.IncRefCount();
        task.Clean();
        initLua();
    }

    private void initLua()
    {
        EngineLoop.Current!.EndLoading();
        GameLog.Init();
        if (Engine.DevelopMode) LockstepManager.WatchScripts();
        DcUtils.Dc(5, 12345, 20, "", "", 0);
        Info("GameInit.initLua: Start " + Launcher);
        LuaScriptMgr scripts = Engine.LuaScriptManager;
        // Initialize the event manager before loading the scripts, since they may add listeners immediately.
        GameMain.s_eventManager.Init();
        string? problem = null;
        try
        {
            scripts.DoFile(Launcher);
        }
        catch (LuaException e)
        {
            problem = e.Message;
            Error(problem);
        }

        gameInit = scripts.GetFunction(nameof(gameInit));
        gamePause = scripts.GetFunction(nameof(gamePause));
        gameFocus = scripts.GetFunction(nameof(gameFocus));
        gameRelease = scripts.GetFunction(nameof(gameRelease));
        gameUpdate = scripts.GetFunction(nameof(gameUpdate));
        gameLateUpdate = scripts.GetFunction(nameof(gameLateUpdate));
        gameFixedUpdate = scripts.GetFunction(nameof(gameFixedUpdate));
        if (gameInit == null || gamePause == null || gameFocus == null || gameRelease == null ||
            gameUpdate == null || gameLateUpdate == null || gameFixedUpdate == null)
        {
            Fail($"GameInit.initLua: Load '{Launcher}' failed, initLua call failed!", problem ?? scripts.LastError);
            return;
        }

        // Initialize the scripts. The argument is the number of fixed engine steps per second.
        gameInit.Run((int)(1 / Time.FixedStep));

        try
        {
            GameMain.s_gameConfig.config.Load();
            GameMain.s_gameConfig.config.loadHoleMetas();
        }
        catch (ConfigException e)
        {
            Fail("GameInit.initLua: " + e.Message, e.Message);
            return;
        }
        GameMain.s_pool.Init();
        GameMain.s_triggerManager.Init();
        GameMain.s_filters.Init();
        GameMain.s_conditions.Init();
        GameMain.s_effects.Init();
        GameMain.s_states.Init();
    }

    private static IEnumerator<Wait?> WatchLoading()
    {
        float longest = 0;
        while (EngineLoop.Current!.IsLoading)
        {
            yield return null;
            longest = Math.Max(longest, Time.Delta);
        }
        // The scripts have already opened their first screen, in their first "update" event. Wait until it has been shown.
        yield return Wait.EndOfFrame;
        Info($"The first screen shows. The longest frame before it took {longest * 1000:0} ms");
    }

    /// <summary>Whether the loading screen shows that the game can't start.</summary>
    public bool ShowsFailure => GameInitPanel?.Child("Failure") is { Active: true };

    /// <summary>Shows on the loading screen that the game can't start. Used while no other screen exists yet.</summary>
    /// <param name="problem">The cause, of which the first line is shown, or null for a general message.</param>
    public void ShowFailure(string? problem)
    {
        if (GameInitPanel?.Child("Failure") is not { } message) return;
        message.Active = true;
        if (problem != null) message.Get<Label>()!.Text = "The game can't start:\n" + problem.Split('\n')[0].TrimEnd(':');
    }

    /// <summary>Logs a fatal start-up error and shows it on the screen.</summary>
    /// <param name="problem">The cause of the error. Only shown in development mode, as players can't fix it.</param>
    private void Fail(string line, string? problem = null)
    {
        Error(line);
        ShowFailure(Engine.DevelopMode ? problem : null);
    }

    private static void Banner(string step) => Info($"########## {step} ##########");

    private static void Info(string line) => GameUtil.LogInfo(line, GameUtil.CHANNEL_MAIN, true);

    private static void Error(string line) => GameUtil.LogError(line, GameUtil.CHANNEL_MAIN, true);
}
