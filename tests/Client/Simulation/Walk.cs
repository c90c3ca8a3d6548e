using System;
using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text;
using com.quorvanel.zorva.protocol.game;
using Game;
using QVEngine;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>
/// A battle that starts with one role. The test acts as the server: it supplies the players' actions for each frame. If the test fails, its
/// output lists the roles' routes.
/// </summary>
internal partial class Walk : IDisposable
{
    private static readonly Lazy<GameConfig> s_tables = new(() => LoadTables());

    private static readonly StateType[] s_binding =
        [StateType.Curve, StateType.Shift, StateType.Fly, StateType.HighLand, StateType.Hole, StateType.Water, StateType.Dead, StateType.Revive];

    /// <summary>The first exception that the game has logged.</summary>
    private string? _failure;

    // The players' actions for the next frame.
    private readonly List<FightPlayerAction> _actions = [];
    private readonly Dictionary<Role, List<FightAction>> _actionsOf = [];
    private readonly Dictionary<Role, List<string>> _routes = [];

    /// <param name="map">The name of one of the game's maps.</param>
    /// <param name="views">Whether to create the views, which are then rendered without a window.</param>
    /// <param name="rules">Changes the match settings before the role is created.</param>
    /// <param name="prepare">Additional setup that runs before the battle's scene is initialized.</param>
    /// <param name="tables">Tables to use instead of the game's own.</param>
    public Walk(
        string map = "Map1", bool views = false, Action<MatchMeta>? rules = null, int variant = 1, Action<Battle>? prepare = null, GameConfig? tables = null)
    {
        Battle = Begin(new GameConfig(), tables ?? s_tables.Value, views);
        string folder = "Prefab/Config/Environment/" + map;
        if (views) OpenScene($"{folder}_Scene_{variant}.prefab");
        Config.Build(Resources.Load<CollideConfigAsset>($"{folder}_Collide_{variant}.asset")!);
        SetUp(rules, false, prepare);
    }

    /// <param name="bake">Creates the map, given the game's tables.</param>
    public Walk(Func<GameConfig, CollideConfigAsset> bake, Action<Battle>? prepare = null)
    {
        Battle = Begin(new GameConfig(), s_tables.Value, false);
        Config.Build(bake(s_tables.Value));
        SetUp(null, false, prepare);
    }

    /// <param name="map">A map built by the test.</param>
    /// <param name="isEmpty">Whether to start without any role.</param>
    /// <param name="tables">Tables to use instead of the game's own.</param>
    public Walk(TestMap map, Action<MatchMeta>? rules = null, bool isEmpty = false, GameConfig? tables = null, Action<Battle>? prepare = null)
    {
        Battle = Begin(map.Config, tables ?? s_tables.Value, views: false);
        SetUp(rules, isEmpty, prepare);
    }

    public Battle Battle { get; }

    public GameConfig Config => Battle.config;

    /// <summary>The match settings. This battle has its own copy, which tests may change.</summary>
    public MatchMeta Match => Battle.match.matchMeta;

    /// <summary>The first role, which is the local player's.</summary>
    public Role Role { get; private set; } = null!;

    /// <summary>The direction in which each role is steered in every frame, in degrees. Roles that aren't listed aren't steered.</summary>
    public Dictionary<Role, int> Directions { get; } = [];

    /// <summary>Whether to record <see cref="Routes"/>. Turned off for benchmarks.</summary>
    public bool TellsRoutes { get; set; } = true;

    /// <summary>Makes a battle's config use the given tables. Battles can share tables, but not the rest of a GameConfig.</summary>
    public static GameConfig WithTablesOf(GameConfig tables, GameConfig config)
    {
        foreach (FieldInfo table in typeof(GameConfig).GetFields().Where(field => field.Name.EndsWith("Metas")))
            table.SetValue(config, table.GetValue(tables));
        return config;
    }

    private static Battle Begin(GameConfig config, GameConfig tables, bool views)
    {
        WithTablesOf(tables, config);
        GameMain.s_eventManager.Init();
        // An empty battle would become this one, with everything that earlier tests have changed in it. So begin it, then replace it.
        if (Game.Battle.Current.IsLeft) Game.Battle.Begin();
        Battle battle = Game.Battle.Begin();
        battle.hasViews = views;
        battle.config = config;
        GameMain.s_triggerManager.Init();
        MathUtil.SetRandomSeed(7, null);
        return battle;
    }

    private void SetUp(Action<MatchMeta>? rules, bool isEmpty, Action<Battle>? prepare)
    {
        EngineLog.Received += Note;
        GameLogic.s_standAlone = true;
        Battle.match.matchMeta = Copy(Config.matchMetas.Get(1)!);
        prepare?.Invoke(Battle);
        rules?.Invoke(Match);
        foreach (HoleMeta hole in Config.holeMetas.All()) Config.sceneConfig.holeConfig.listHoleItems.Add(new HoleItemConfig { cfg_id = hole.id });
        foreach (BulletViewMeta bullet in Config.bulletViewMetas.All()) Config.sceneConfig.bulletConfig.AddBulletItem(bullet.id, Config.skinMetas.First()!, 10);
        Dictionary<string, int> files = [];
        Battle.scene.LoadRes(files);
        LoadFiles(files);
        Battle.framers.Init();
        Battle.scene.Init();
        Battle.collision.bl = Resources.Load<SceneObject>("Prefab/Config/Line.prefab")!.Get<BaseLine>()!;
        if (!isEmpty) Role = AddRole();
    }

    /// <summary>Loads the files that additional views need. Does nothing in a battle without views.</summary>
    protected void Load(Dictionary<string, int> files) => LoadFiles(files);

    protected static MatchMeta Copy(MatchMeta meta)
    {
        MatchMeta copy = new();
        foreach (FieldInfo field in typeof(MatchMeta).GetFields()) field.SetValue(copy, field.GetValue(meta));
        return copy;
    }

    /// <param name="standIn">Returns a replacement for the game's script module with the given name, or null to use the original.</param>
    protected static GameConfig LoadTables(Func<string, byte[]?>? standIn = null)
    {
        Func<string, byte[]?>? loader = LuaState.Loader;
        LuaState.Loader = module => standIn?.Invoke(module) ?? File.ReadAllBytes($"{Folders.ApplicationData}/Zorva/LuaScript/{module.Replace('.', '/')}.lua");
        using LuaState scripts = new();
        scripts.Load("require 'Config.Tables'"u8, "walk.lua").Call();
        GameConfig tables = new();
        ConfigManager manager = new(tables, scripts);
        manager.Load();
        manager.loadHoleMetas();
        LuaState.Loader = loader;
        return tables;
    }

    /// <param name="skin">The id of a skin in the game's tables.</param>
    /// <param name="bot">The AI that controls the role. By default, the test controls it.</param>
    public Role AddRole(int team = 0, int skin = 1, AIType bot = AIType.Count)
    {
        int id = Battle.roles.Count() + 1;
        RoleItemConfig item = new()
        {
            id = id,
            name = "Role " + id,
            skin_id = skin,
            groupIndex = team,
            roleType = bot != AIType.Count ? RoleType.AI : id == 1 ? RoleType.Player : RoleType.Role,
            aiType = bot,
        };
        item.Init();
        return AddRole(item, Battle.hasViews ? new RoleView { GoHolder = new SceneObject(item.name) } : null);
    }

    protected Role AddRole(RoleItemConfig item, RoleView? view)
    {
        Battle.Enter();
        Role role = item.IsAI() ? Battle.gameRole.newAI() : Battle.gameRole.newRole();
        (role.id, role.name, role.config, role.model.TeamID) = (item.id, item.name, item, item.groupIndex);
        if (view != null)
        {
            (view.owner, view.model) = (role, role.model);
            role.view = role.model.view = view;
        }
        Battle.roles.Add(role);
        Battle.roles.RoleCount++;
        role.Init(null);
        Battle.lockstep.simulation.Init();
        FightPlayerAction player = new() { roleIndex = item.id };
        _actions.Add(player);
        _actionsOf.Add(role, player.actions);
        _routes.Add(role, []);
        return role;
    }

    /// <summary>All obstacles and areas on the map.</summary>
    protected IEnumerable<BaseConfig_Fix> Things => Config.listCollides.Concat<BaseConfig_Fix>(Config.listTerrains).Concat(Config.listGrasses)
        .Concat(Config.listHoles).Concat(Config.listClimbs).Concat(Config.listDives).Concat(Config.listVictories);

    /// <summary>Returns the first obstacle or area on the map whose name starts with <paramref name="name"/>.</summary>
    public BaseConfig_Fix Find(string name)
    {
        foreach (BaseConfig_Fix thing in Things)
        {
            if (NameOf(thing).StartsWith(name)) return thing;
        }
        throw new ArgumentException($"The map has no {name}.");
    }

    // Returns an obstacle's name in the map, such as "Ledge_5". Everything else is named after its type.
    public static string NameOf(BaseConfig_Fix thing) => thing switch
    {
        CollideConfig_Fix { cc: { nameGO: "", terrainAreaType: AreaTerrainType.Empty } } => "Hole",
        CollideConfig_Fix { cc: { nameGO: "" } cc } => cc.terrainAreaType.ToString(),
        CollideConfig_Fix { cc: var cc } => cc.nameGO,
        GrassConfig_Fix => "Grass",
        ClimbConfig_Fix => "Climb",
        DiveConfig_Fix => "Dive",
        _ => "Victory",
    };

    public CollideConfig_Fix Collider(string name) => (CollideConfig_Fix)Find(name);

    public Walk Place(Fix x, Fix z) => Place(Role, x, z);

    public Walk Place(Role role, Fix x, Fix z)
    {
        Battle.Enter();
        Fix y = Battle.collision.GetPosTerrain(x, z, false).grid?.height_fix ?? 0;
        role.ChangePos(new FixVec3(x, y, z));
        role.model.NextAimY = y;
        return this;
    }

    /// <summary>Places the role half a unit west (-x) of a map object.</summary>
    public Walk PlaceWestOf(string name)
    {
        BaseConfig_Fix thing = Find(name);
        bool isRound = thing is CollideConfig_Fix { cc.gridAreaType: AreaShapeType.Sphere };
        return Place(thing.x - (isRound ? thing.r : thing.w) - Role.model.RealRadius - Fix.Ratio(1, 2), thing.z);
    }

    public Walk PlaceOn(string name) => Place(Find(name).x, Find(name).z);

    /// <summary>Returns whether no state restricts a role's abilities or lets it overlap obstacles.</summary>
    public static bool IsFree(Role role) => !s_binding.Any(role.model.HasState);

    /// <summary>Returns the obstacle or water in which a free role is stuck, or null.</summary>
    public CollideConfig_Fix? FindTrap(Role role)
    {
        RoleModel model = role.model;
        // If a role has just landed in an obstacle, only its next position has been corrected so far.
        PosInfo body = new(model.NextCoord.x, model.NextCoord.z, model.RealRadius - Fix.Ratio(1, 100)), centre = new(body.x, body.z, 0);
        return Config.listCollides.Find(obstacle => Battle.collision.CheckColCfg(body, obstacle) && !IsBreaking(obstacle))
            ?? Config.listTerrains.Find(area => area.cc.terrainAreaType == AreaTerrainType.Water && Battle.collision.CheckColCfg(centre, area));

        bool IsBreaking(CollideConfig_Fix obstacle) => obstacle.cc.firmness > 0 && model.EnableDestroyCollider >= obstacle.cc.firmness;
    }

    /// <summary>Steers the first role for a number of frames.</summary>
    /// <param name="degrees">0 is toward +x, 90 toward +z; -1 for no steering.</param>
    public Walk Steer(int degrees, int frames) => Steer(degrees, null, frames);

    /// <summary>Steers the first role until it enters a state. Fails if that takes more than <paramref name="atMost"/> frames.</summary>
    public Walk Steer(int degrees, StateType until, int atMost = 60) => Steer(degrees, () => Role.model.HasState(until), atMost, until.ToString());

    public Walk Steer(int degrees, Func<bool>? until, int atMost = 60, [CallerArgumentExpression(nameof(until))] string what = "")
    {
        Directions[Role] = degrees;
        for (int i = 0; i < atMost; i++)
        {
            Step();
            if (until?.Invoke() != true) continue;
            Directions.Remove(Role);
            return this;
        }
        Directions.Remove(Role);
        return until == null ? this : throw new InvalidOperationException($"Not within {atMost} frames: {what}.");
    }

    /// <summary>Runs frames in which the first role isn't steered. The others follow <see cref="Directions"/>.</summary>
    public Walk Wait(int frames) => Steer(-1, null, frames);

    public Walk Wait(Func<bool> until, int atMost = 60, [CallerArgumentExpression(nameof(until))] string what = "") => Steer(-1, until, atMost, what);

    /// <summary>Adds an action of a player to the next frame.</summary>
    public Walk Do(Role role, ActionType type, params int[] numbers)
    {
        FightAction action = new() { type = type };
        action.@params.AddRange(numbers);
        Do(role, action);
        return this;
    }

    protected void Do(Role role, FightAction action) => _actionsOf[role].Add(action);

    /// <summary>Runs one logic frame. Tests can interleave the frames of several battles.</summary>
    public void Step()
    {
        Battle.Enter();
        foreach ((Role role, int degrees) in Directions)
        {
            if (degrees >= 0) Move(_actionsOf[role], degrees);
        }
        Battle.logicFrame++;
        Battle.lockstep.simulation.ReceiveLockStepActions(Battle.logicFrame, _actions);
        GameLogic.s_renderDelay = 0;
        Battle.lockstep.Simulate();
        foreach (FightPlayerAction player in _actions) player.actions.Clear();
        if (_failure != null) throw new InvalidOperationException(_failure);
        if (TellsRoutes) Note();
    }

    // Move actions are reused, so that benchmarks only measure the memory that the game itself allocates.
    private readonly Dictionary<int, FightAction> _moves = [];

    private void Move(List<FightAction> actions, int degrees)
    {
        if (!_moves.TryGetValue(degrees, out FightAction? move))
        {
            _moves.Add(degrees, move = new FightAction { type = ActionType.Move });
            move.@params.Add(degrees);
        }
        actions.Add(move);
    }

    private void Note(string text, string trace, LogKind kind)
    {
        if (kind == LogKind.Exception) _failure ??= $"{text}\n{trace}";
    }

    // Records the position of each role in every fifth frame, and whenever its states change.
    private void Note()
    {
        foreach ((Role role, List<string> route) in _routes)
        {
            StringBuilder states = new();
            for (StateType type = StateType.Dead; type < StateType.Count; type++)
            {
                if (type != StateType.Recovery && role.model.HasState(type)) states.Append(' ').Append(type);
            }
            if (Battle.logicFrame % 5 != 1 && route.Count > 0 && route[^1].EndsWith(':' + states.ToString())) continue;
            route.Add($"  {Battle.logicFrame} {role.model.Coord}:{states}");
        }
    }

    /// <summary>The recorded routes of all roles, with frame, position and states.</summary>
    public string Routes => string.Concat(_routes.Select(route => $"{route.Key.name}\n{string.Join('\n', route.Value)}\n"));

    public virtual void Dispose()
    {
        EngineLog.Received -= Note;
        Battle.Enter();
        Battle.roles.Destroy();
        Battle.scene.Destroy();
        Close();
        GameLogic.s_standAlone = false;
        GameMain.s_eventManager.Init();
        Game.Battle.Begin();
    }

    partial void OpenScene(string name);
    partial void LoadFiles(Dictionary<string, int> names);
    partial void Close();
}
