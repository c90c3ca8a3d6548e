#pragma warning disable RS0030 // Only used for rendering.
using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

/// <summary>
/// The entry point to battles. Scripts start one with <see cref="PreInit"/> and <see cref="Init"/>, then start a source of logic
/// frames, such as <see cref="GameServer"/>. They end it with <see cref="Destroy"/>, and call <see cref="AfterAccount"/> when the player
/// closes the results screen.
/// </summary>
public sealed partial class GameMain : Behaviour
{
    /// <summary>Whether the camera has post-processing effects. Must be set before the camera is set up.</summary>
    public static bool s_post;
    /// <summary>Whether the camera keeps its depth buffer, so that shaders can use it. Must be set before the camera is set up.</summary>
    public static bool s_depth;

    public static readonly PoolManager s_pool = new();
    public static readonly EventManager s_eventManager = new();
    public static readonly TriggerManager s_triggerManager = new();
    public static readonly FilterManager s_filters = new();
    public static readonly ConditionManager s_conditions = new();
    public static readonly EffectManager s_effects = new();
    public static readonly AssetsManager s_assetsManager = new();

    // Shortcuts to the members of the current battle.
    public static EffectStateManager s_states => Battle.Current.states;
    public static FramerManager s_framers => Battle.Current.framers;
    public static GameScene s_gameScene => Battle.Current.scene;
    public static GameRole s_gameRole => Battle.Current.gameRole;
    public static GameLogic s_gameLogic => Battle.Current.logic;
    public static GameServer s_gameServer => Battle.Current.server;

    /// <summary>
    /// The configuration tables, and the current battle's map and players. Null until the boot scene has been created, although its type
    /// isn't nullable.
    /// </summary>
    public static GameConfig s_gameConfig { get => Battle.Current.config; set => Battle.Current.config = value; }

    /// <summary>The GameMain component of the boot scene, or null if a battle runs without a scene.</summary>
    public static GameMain? s_gameMain;

    /// <summary>The number that was last assigned to an asset. Each battle numbers its assets from 1.</summary>
    public static int s_resNumber;

    /// <summary>
    /// The number of each asset that must be loaded, by path (see <see cref="GetNextResNum"/>). Only used while the assets for a battle are
    /// being collected.
    /// </summary>
    public static readonly Dictionary<string, int> s_mapRes = [];
    /// <summary>The paths of the assets that must be loaded for the battle, in the order in which they were added.</summary>
    public static readonly List<string> s_listRes = [];

    public static SceneObject? s_goErrorCatcher;
    public static ErrorCatcher? s_errorCatcher;

    public static int GetNextResNum() => ++s_resNumber;

    /// <summary>Adds an asset to those that must be loaded, unless it is already among them.</summary>
    public static void AddRes(Dictionary<string, int> mapNames, string? path)
    {
        if (!string.IsNullOrEmpty(path) && !mapNames.ContainsKey(path)) mapNames.Add(path, GetNextResNum());
    }

    /// <summary>Sets a sprite's image, and resizes the sprite to the image's size in the atlas.</summary>
    public static void SetSpriteAsAtlasSize(Sprite? sprite, string name)
    {
        if (sprite == null) return;
        sprite.SpriteName = name;
        if (sprite.Atlas?.Find(name) is not { } image) return;
        sprite.Width = (int)image.Width;
        sprite.Height = (int)image.Height;
    }

    protected override void OnCreate()
    {
        s_gameMain = this;
        s_gameConfig = Owner.Get<GameConfig>()!;
        Scene.Keep(Owner);
        FindObjects(Owner);
        AudioManager.Instance.Init(s_goAudioRoot);
        AddEndpoints();
    }

    protected override void OnUpdate()
    {
        // Process the received packets first, so that a new logic frame is already visible in this rendered frame.
        s_netFight?.TakePackets();
        s_gameLogic.RenderFrame(Time.Delta);
    }

    protected override void OnDestroy()
    {
        if (s_gameMain != this) return;
        Battle.Current.Leave();
        Battle.Forget();
        s_gameMain = null;
        FindObjects(null);
        s_cameraMain = null;
        s_lightMain = null;
        s_cameraController = null;
        s_post = s_depth = false;
        s_netHttp = null;
        s_netFight = s_netGame = s_netFight_Tcp = null;
        s_netFight_Udp = null;
        s_eventManager.RemoveAllListeners();
        AudioManager.s_Instance = null;
        AudioManager.s_goAudioRoot = null;
    }
}
