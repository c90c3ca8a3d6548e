using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

/// <summary>The battle root: it holds what battles share, from before anything else of the game exists.</summary>
public sealed class GameMain : Behaviour
{
    public static readonly PoolManager s_pool = new();
    public static readonly EventManager s_eventManager = new();
    public static readonly TriggerManager s_triggerManager = new();
    public static readonly FilterManager s_filters = new();
    public static readonly ConditionManager s_conditions = new();
    public static readonly EffectManager s_effects = new();
    public static readonly AssetsManager s_assetsManager = new();

    public static GameMain? s_gameMain;
    public static NetHttpUtil? s_netHttp;

    // These belong to the current battle.
    public static EffectStateManager s_states => Battle.Current.states;
    public static FramerManager s_framers => Battle.Current.framers;
    public static GameScene s_gameScene => Battle.Current.scene;
    public static GameRole s_gameRole => Battle.Current.gameRole;
    public static GameLogic s_gameLogic => Battle.Current.logic;

    /// <summary>Set when the boot scene is made, which has both components on one object.</summary>
    public static GameConfig s_gameConfig { get => Battle.Current.config; set => Battle.Current.config = value; }

    /// <summary>Of the battle that is being shown.</summary>
    public static CameraController? s_cameraController;

    /// <summary>The last number that a file of the battle got.</summary>
    public static int s_resNumber;

    /// <summary>The endpoint that carries the battle; none in a battle without fight server.</summary>
    public static NetBaseUtil? s_netFight;
    public static readonly GameServer s_gameServer = new();

    public static SceneObject? s_goErrorCatcher;
    public static ErrorCatcher? s_errorCatcher;

    public static int GetNextResNum() => ++s_resNumber;

    /// <summary>Names a file that the battle needs. The second time it changes nothing.</summary>
    public static void AddRes(Dictionary<string, int> mapNames, string? path)
    {
        if (!string.IsNullOrEmpty(path) && !mapNames.ContainsKey(path)) mapNames.Add(path, GetNextResNum());
    }

    /// <summary>Takes the battle down. The root itself stays.</summary>
    public new void Destroy() { }

    protected override void OnCreate()
    {
        s_gameMain = this;
        s_gameConfig = Owner.Get<GameConfig>()!;
        Scene.Keep(Owner);
    }
}
