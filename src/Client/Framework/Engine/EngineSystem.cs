using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;
using Zorva.Engine;

namespace QVEngine;

/// <summary>The root of the framework: its managers, what content is chosen for, and where content lies.</summary>
public sealed class EngineSystem
{
    // Tests start their own.
    internal static EngineSystem? s_ins;

    private readonly HashSet<EngineObject> _persistObjects = [];

    public EngineSystem() => UpdateDefaultUrl();

    /// <summary>The system that was initialised first.</summary>
    public static EngineSystem? Instance => s_ins;

    // The managers exist from Init on.
    public TaskManager TaskManager { get; private set; } = null!;
    public BaseResourceManager ResourceManager { get; private set; } = null!;
    public LuaScriptMgr LuaScriptManager { get; private set; } = null!;
    public FileManager FileManager { get; private set; } = null!;

    [AllowNull]
    public Language Language { get; set => field = value ?? Language.Invariant; } = Language.Invariant;

    [AllowNull]
    public QvResolution Resolution { get; set => field = value ?? QvResolution.Autofit; } = QvResolution.Autofit;

    /// <summary>Version of the content that came with the app.</summary>
    [AllowNull]
    public Version AppBundleVersion { get; set => field = value ?? Version.Empty; } = Version.Empty;

    /// <summary>Version of the patches in the persistent data folder.</summary>
    [AllowNull]
    public Version DynamicUpdatedVersion { get; set => field = value ?? Version.Empty; } = Version.Empty;

    /// <summary>The version that content is chosen for.</summary>
    [AllowNull]
    public Version RequiredVersion { get; set => field = value ?? Version.Empty; } = Version.Empty;

    /// <summary>Whether content comes from the project's folders instead of bundles.</summary>
    public bool DevelopMode { get; private set; }

    /// <summary>The platform's folder below those of the shipped and of the patched content. Setting null changes nothing.</summary>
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

    /// <summary>Takes the place of the folder of the shipped content, unless it is empty.</summary>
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

    /// <summary>The folder inside every bundle below which its assets are named.</summary>
    public string? RelativeAssetPath { get; set; }

    public string InternetProxy { get; set; } = "";
    public bool DynamicUpdateEnabled { get; set; } = true;
    public bool DecryptLuaBytecodeEnabled { get; set; } = true;
    public string Platform { get; set; } = "";
    public int CpuBit { get; set; }

    /// <summary>Takes the notifications of the game to the scripts, which set it.</summary>
    public EngineEventHandler? SendNotification { get; set; }

    /// <summary>The script bundle made for this device.</summary>
    public string LuaBundleName =>
        $"lua_{(Platform == "Android" ? 32 : CpuBit)}{EngineConfig.AssetBundle_Suffix}";

    /// <summary>Makes the managers, which run on <paramref name="behaviour"/>. What isn't given fits every device.</summary>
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

    /// <summary>The game is over. The next one starts its own.</summary>
    internal void Close()
    {
        LuaScriptManager.Close();
        s_ins = null;
    }

    /// <summary>Keeps the object for the whole run, one of the scene also when another scene is loaded.</summary>
    public void AddPersistObject(EngineObject? obj)
    {
        if (!obj.Exists()) return;
        _persistObjects.Add(obj);
        if (obj is SceneObject o) Scene.Keep(o);
    }

    /// <summary>Called every frame; nothing is due in one yet.</summary>
    public void Tick() { }

    [MemberNotNull(nameof(StreamAssetsUrl), nameof(PersisDataUrl), nameof(PersisDataPath))]
    private void UpdateDefaultUrl()
    {
        // Inside an Android package the folder is an address already.
        string shipped = !string.IsNullOrEmpty(ForceLoadURL) ? ForceLoadURL
            : Folders.StreamingAssets.Contains("://") ? Folders.StreamingAssets
            : FileUtil.PathCombine("file://", Folders.StreamingAssets);
        StreamAssetsUrl = FileUtil.PathCombine(shipped, RelativePath);
        PersisDataUrl = FileUtil.PathCombine("file://", Folders.PersistentData, RelativePath);
        PersisDataPath = FileUtil.PathCombine(Folders.PersistentData, RelativePath);
    }
}
