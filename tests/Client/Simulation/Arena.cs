using System;
using System.Linq;
using Game;

namespace Zorva.Tests;

/// <summary>A complete battle in a game mode, with all its items and creatures. Roles are added to teams 0 and 1 alternately.</summary>
internal sealed class Arena : Walk
{
    /// <param name="map">The name of one of the game's maps.</param>
    /// <param name="views">Whether to create the views, which are then rendered without a window.</param>
    public Arena(string map, GameModeType mode, int roles, bool views = false, Action<MatchMeta>? rules = null)
        : base(map, views, variant: mode == GameModeType.Star ? 1 : 2, prepare: battle => Prepare(battle, mode, rules)) => Begin(roles);

    /// <param name="map">A map built by the test.</param>
    /// <param name="items">Additional item types that the game's tables don't have.</param>
    public Arena(TestMap map, GameModeType mode, int roles, Action<MatchMeta>? rules = null, params DynamicMeta[] items)
        : base(map, prepare: battle => Prepare(battle, mode, rules, items)) => Begin(roles);

    /// <param name="bake">Creates the map, given the game's tables.</param>
    /// <param name="bot">The AI that controls all roles except the first one.</param>
    public Arena(Func<GameConfig, CollideConfigAsset> bake, GameModeType mode, int roles, AIType bot)
        : base(bake, battle => Prepare(battle, mode, null)) => Begin(roles, bot);

    private static void Prepare(Battle battle, GameModeType mode, Action<MatchMeta>? rules, params DynamicMeta[] items)
    {
        Configure(battle, mode, rules, items);
        // Fills the pools of creatures. The roles are added later, one at a time.
        battle.gameRole.LoadRes([]);
        battle.gameRole.Init();
    }

    /// <summary>Configures the battle as the game's scripts do.</summary>
    internal static void Configure(Battle battle, GameModeType mode, Action<MatchMeta>? rules, params DynamicMeta[] items)
    {
        GameConfig config = battle.config;
        BaseDataManager<DynamicMeta> kinds = new();
        foreach (DynamicMeta kind in config.dynamicMetas.All().Concat(items)) kinds.Add(kind);
        config.dynamicMetas = kinds;
        MatchMeta match = Copy(config.matchMetas.All().First(row => (GameModeType)row.mode_type == mode));
        rules?.Invoke(match);
        config.matchMetas = new();
        config.matchMetas.Add(match);
        battle.match.matchID = match.id;
        battle.match.Init();

        SceneConfig scene = config.sceneConfig;
        foreach (DynamicMeta item in config.dynamicMetas.All())
        {
            switch (item.type)
            {
                case DynamicItemType.Food: scene.foodConfig.listFoodItems.Add(new() { cfg_id = item.id }); break;
                case DynamicItemType.Star: scene.starConfig.listStarItems.Add(new() { cfg_id = item.id }); break;
                case DynamicItemType.Tool: scene.toolConfig.listToolItems.Add(new() { cfg_id = item.id }); break;
                default: config.neutralConfig.AddNeutralItem(item.skin_id); break;
            }
        }
    }

    private void Begin(int roles, AIType bot = AIType.Count)
    {
        for (int i = 1; i < roles; i++) AddRole(team: i % 2, bot: bot);
        GameMatch match = Battle.match;
        match.ProcessTeams();
        match.ProcessRoles();
        Battle.roles.InitStatus();
        match.AdjustRoles();
        // The next frame must be frame 0, in which many items spawn.
        Battle.logicFrame = -1;
    }

    public StarMode StarMode => (StarMode)Battle.match.mode;
    public JediMode JediMode => (JediMode)Battle.match.mode;

    public new Role Role(int id) => Battle.roles.Get(id)!;

    /// <summary>Returns the centre of the base to which a team delivers its stars.</summary>
    public FixVec3 VictoryArea(int team)
    {
        VictoryConfig_Fix area = Config.listVictories.First(area => area.vc.teamID == team);
        return new(area.x, 0, area.z);
    }

    /// <summary>Steers a role straight to a position. Fails if it doesn't arrive within <paramref name="atMost"/> frames.</summary>
    public Arena Walk(int role, FixVec3 to, int atMost = 100)
    {
        RoleModel walker = Role(role).model;
        Wait(() =>
        {
            FixVec3 way = to - walker.Coord;
            Directions[walker.owner] = MathUtil.FAtan2(way.z, way.x);
            return CollisionUtil.CheckCircleCollision(walker.Coord, to, Fix.Ratio(1, 2), Fix.Ratio(1, 2));
        }, atMost, $"role {role} gets to {to}");
        Directions.Remove(walker.owner);
        return this;
    }
}
