#pragma warning disable RS0030 // For views.
using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

/// <summary>
/// The battle root. Scripts enter a battle through <see cref="PreInit"/> and <see cref="Init"/>, start a source of frames,
/// and leave through <see cref="Destroy"/> and, after the results, <see cref="AfterAccount"/>.
/// </summary>
public sealed partial class GameMain : Behaviour
{
    // Read when the camera is set up.
    public static bool s_post;
    public static bool s_depth;

    public static readonly PoolManager s_pool = new();
    public static readonly EventManager s_eventManager = new();
    public static readonly TriggerManager s_triggerManager = new();
    public static readonly FilterManager s_filters = new();
    public static readonly ConditionManager s_conditions = new();
    public static readonly EffectManager s_effects = new();
    public static readonly AssetsManager s_assetsManager = new();

    // These belong to the current battle.
    public static EffectStateManager s_states => Battle.Current.states;
    public static FramerManager s_framers => Battle.Current.framers;
    public static GameScene s_gameScene => Battle.Current.scene;
    public static GameRole s_gameRole => Battle.Current.gameRole;
    public static GameLogic s_gameLogic => Battle.Current.logic;
    public static GameServer s_gameServer => Battle.Current.server;

    /// <summary>Set when the boot scene is made, which has both components on one object.</summary>
    public static GameConfig s_gameConfig { get => Battle.Current.config; set => Battle.Current.config = value; }

    /// <summary>Nothing in a battle that no scene belongs to.</summary>
    public static GameMain? s_gameMain;

    /// <summary>The last number that a file of the battle got.</summary>
    public static int s_resNumber;

    // What the battle loads: by path, then in that order.
    public static readonly Dictionary<string, int> s_mapRes = [];
    public static readonly List<string> s_listRes = [];

    public static SceneObject? s_goErrorCatcher;
    public static ErrorCatcher? s_errorCatcher;

    public static int GetNextResNum() => ++s_resNumber;

    /// <summary>Names a file that the battle needs. The second time it changes nothing.</summary>
    public static void AddRes(Dictionary<string, int> mapNames, string? path)
    {
        if (!string.IsNullOrEmpty(path) && !mapNames.ContainsKey(path)) mapNames.Add(path, GetNextResNum());
    }

    /// <summary>Shows a picture of the atlas at its own size.</summary>
    public static void SetSpriteAsAtlasSize(Sprite? sprite, string name)
    {
        if (sprite == null) return;
        sprite.SpriteName = name;
        if (sprite.Atlas?.Find(name) is not { } picture) return;
        sprite.Width = (int)picture.Width;
        sprite.Height = (int)picture.Height;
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
        // A frame that is here shows in this picture.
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
