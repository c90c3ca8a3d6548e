using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;
using Zorva.Engine;

namespace QVEngine;

/// <summary>
/// The root of the framework. Owns the managers and stores the global settings, such as the content folders, language and version.
/// </summary>
public sealed class EngineSystem
{
    // Internal, because tests replace the instance.
    internal static EngineSystem? s_ins;

    private readonly HashSet<EngineObject> _persistObjects = [];

    public EngineSystem() => UpdateDefaultUrl();

    /// <summary>The current instance. Null before <see cref="Init"/> and after <see cref="Close"/>.</summary>
    public static EngineSystem? Instance => s_ins;

    // Created by Init.
    public TaskManager TaskManager { get; private set; } = null!;
    public BaseResourceManager ResourceManager { get; private set; } = null!;
    public LuaScriptMgr LuaScriptManager { get; private set; } = null!;
    public FileManager FileManager { get; private set; } = null!;

    [AllowNull]
    public Language Language { get; set => field = value ?? Language.Invariant; } = Language.Invariant;

    [AllowNull]
    public QvResolution Resolution { get; set => field = value ?? QvResolution.Autofit; } = QvResolution.Autofit;

    /// <summary>The version of the content shipped with the app.</summary>
    [AllowNull]
    public Version AppBundleVersion { get; set => field = value ?? Version.Empty; } = Version.Empty;

    /// <summary>The version of the downloaded patches in the persistent data folder.</summary>
    [AllowNull]
    public Version DynamicUpdatedVersion { get; set => field = value ?? Version.Empty; } = Version.Empty;

    /// <summary>
    /// The content version to use. If a file exists in several versions, the newest one that doesn't exceed this version is preferred.
    /// </summary>
    [AllowNull]
    public Version RequiredVersion { get; set => field = value ?? Version.Empty; } = Version.Empty;

    /// <summary>Whether content is loaded from the project's folders instead of bundles.</summary>
    public bool DevelopMode { get; private set; }

    /// <summary>
    /// The name of the platform-specific subfolder, which is the same for shipped and for downloaded content. In development mode, the name
    /// of the project's asset folder. Setting null has no effect.
    /// </summary>
    [AllowNull]
    public string RelativePath
    {
        get;
        set
        {
            if (value == null) return;
            field = value;
            UpdateDefaultUrl();
        }
    } = "";

    /// <summary>If not empty, shipped content is loaded from this URL instead of its default folder.</summary>
    public string? ForceLoadURL
    {
        get;
        set
        {
            field = value;
            UpdateDefaultUrl();
        }
    }

    public string StreamAssetsUrl { get; private set; }
    public string PersisDataUrl { get; private set; }
    public string PersisDataPath { get; private set; }

    /// <summary>The root folder of the assets in the bundles. Asset names are relative to it.</summary>
    public string? RelativeAssetPath { get; set; }

    public string InternetProxy { get; set; } = "";
    public bool DynamicUpdateEnabled { get; set; } = true;
    public bool DecryptLuaBytecodeEnabled { get; set; } = true;
    public string Platform { get; set; } = "";
    public int CpuBit { get; set; }

    /// <summary>Passes the game's notifications to scripts. Set by scripts.</summary>
    public EngineEventHandler? SendNotification { get; set; }

    /// <summary>The name of the script bundle for this device.</summary>
    public string LuaBundleName =>
        $"lua_{(Platform == "Android" ? 32 : CpuBit)}{EngineConfig.AssetBundle_Suffix}";

    /// <summary>Creates the managers. If the language, resolution or version is null, a default is used.</summary>
    /// <param name="behaviour">The component that runs the managers' coroutines.</param>
    public void Init(Behaviour? behaviour, bool DevelopMode, Language? language, QvResolution? resolution, Version? requiredVersion)
    {
        if (s_ins != null) EngineLog.Write(LogKind.Error, "Repeat Init");
        else s_ins = this;

        if (!behaviour.Exists())
        {
            EngineLog.Write(LogKind.Error, "Empty Behaviour");
            return;
        }

        this.DevelopMode = DevelopMode;
        Language = language;
        Resolution = resolution;
        RequiredVersion = requiredVersion;

        TaskManager = new TaskManager(behaviour);
        TaskManager.Init(this);
        ResourceManager = DevelopMode ? new DevResourceManager() : new ResourceManager();
        ResourceManager.Init(this);
        LuaScriptManager = new LuaScriptMgr();
        LuaScriptManager.Init(this);
        FileManager = new FileManager();
        FileManager.Init(this);
    }

    /// <summary>Shuts the framework down, so that a new instance can be created in the same process.</summary>
    internal void Close()
    {
        LuaScriptManager.Close();
        s_ins = null;
    }

    /// <summary>Keeps an object alive until the program exits. Scene objects also survive loading another scene.</summary>
    public void AddPersistObject(EngineObject? obj)
    {
        if (!obj.Exists()) return;
        _persistObjects.Add(obj);
        if (obj is SceneObject o) Scene.Keep(o);
    }

    /// <summary>Called once per rendered frame. Currently does nothing.</summary>
    public void Tick() { }

    [MemberNotNull(nameof(StreamAssetsUrl), nameof(PersisDataUrl), nameof(PersisDataPath))]
    private void UpdateDefaultUrl()
    {
        // On Android, StreamingAssets is already a URL, because the folder is inside the app's package.
        string shipped = !string.IsNullOrEmpty(ForceLoadURL) ? ForceLoadURL
            : Folders.StreamingAssets.Contains("://") ? Folders.StreamingAssets
            : FileUtil.PathCombine("file://", Folders.StreamingAssets);
        StreamAssetsUrl = FileUtil.PathCombine(shipped, RelativePath);
        PersisDataUrl = FileUtil.PathCombine("file://", Folders.PersistentData, RelativePath);
        PersisDataPath = FileUtil.PathCombine(Folders.PersistentData, RelativePath);
    }
}
