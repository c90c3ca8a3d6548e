/*
 * Loads a small map built in memory and checks what GameConfig makes of it, including its messages
 * for damaged or incomplete maps. A test first changes the asset in _map, then calls Build, which
 * places it in the engine's asset cache and runs Init. xUnit creates a new instance for each test,
 * so the asset starts out intact each time.
 */
using System;
using System.Collections.Generic;
using System.Linq;
using Game;
using Xunit;
using Zorva.Engine;

namespace Zorva.Tests;

/// <summary>Tests how the game loads a map. The map has 4 × 3 cells.</summary>
public sealed class MapBuildTests : IDisposable
{
    private readonly FrameworkRun _run = new();
    private readonly GameConfig _config = new();
    private readonly CollideConfigAsset _map = new() { gridLenX = 800, gridLenZ = 600 };

    public MapBuildTests()
    {
        GameMain.s_gameConfig = _config;
        _config.sceneConfig.sceneName = "Map3";
        _config.sceneConfig.cfgIndex = 2;
        for (int x = 0; x < 4; x++)
        {
            for (int z = 0; z < 3; z++) _map.listGridCell.Add(new GridCell { row = x, col = z });
        }
        for (int level = 0; level < CollisionManager.Levels; level++) _map.listGridMap.Add(new GridMap { map = new byte[40 * 30] });
    }

    public void Dispose()
    {
        Battle.Current.hasViews = false;
        _run.Dispose();
    }

    /// <summary>
    /// The constructor adds the cells of one x after the other, so Cell(3, 2) is entry 3 * 3 + 2 =
    /// 11, the last of 12.
    /// </summary>
    private GridCell Cell(int x, int z) => _map.listGridCell[x * 3 + z];

    private bool Build()
    {
        Dictionary<string, int> files = [];
        _config.LoadRes(files);
        // Asking twice must not add a second file: Assert.Single below fails unless the dictionary
        // has exactly one key, the path under which the asset is then cached.
        _config.LoadRes(files);
        _run.Engine.ResourceManager.AssetCache[Assert.Single(files).Key] = _map;
        return _config.Init();
    }

    [Fact]
    public void Cells_also_list_the_obstacles_of_their_neighbours()
    {
        for (int id = 1; id <= 4; id++) _map.listCollideConfigs.Add(new CollideConfig { id = id, canClimb = id == 3 });
        _map.listTerrainConfigs.Add(new CollideConfig { id = 1, terrainAreaType = AreaTerrainType.Water });
        _map.listTerrainConfigs.Add(new CollideConfig { id = 2, terrainAreaType = AreaTerrainType.Bridge });
        Cell(2, 1).listCollideIDs = [3];
        Cell(2, 2).listCollideIDs = [2, 3];
        Cell(3, 1).listCollideIDs = [4];
        Cell(3, 2).listCollideIDs = [1, 4];
        Cell(3, 2).listTerrainIDs = [2, 1];

        Assert.True(Build());
        Assert.Equal("Prefab/Config/Environment/Map3_Collide_2.asset", _config.prefabConfigPath);
        // The cell's own obstacle 3 comes first, then those of the neighbours with a higher x or
        // z: 2 from cell (2, 2), where 3 is a duplicate, 4 from (3, 1) and 1 from (3, 2).
        Assert.Equal([3, 2, 4, 1], _config.GetGridCellByIndexXZ(2, 1)!.listCollideConfigs!.Select(thing => thing.cc.id));
        // Neighbours with a lower x don't count: the obstacles 3 and 2 of cells (2, 1) and (2, 2)
        // are absent.
        Assert.Equal([4, 1], _config.GetGridCellByIndexXZ(3, 1)!.listCollideConfigs!.Select(thing => thing.cc.id));
        // Coordinates beyond the map are clamped: 9000 / 200 = 45 becomes the last x index 3,
        // while 590 / 200 = 2.95 gives z index 2.
        GridCellConfig last = _config.GetGridCellByCoord(9000, 590)!;
        Assert.Equal([1, 4], last.listCollideConfigs!.Select(thing => thing.cc.id));
        Assert.Same(_config.GetTerrainTypeConfigByID(AreaTerrainType.Bridge, 2), Assert.Single(last.GetTerrains(AreaTerrainType.Bridge)!));
        Assert.Equal((2, 0, 4), (last.GetCollideConfigCount(), last.GetHoleConfigCount(), last.GetCollideConfigByIndex(1).cc.id));
        // Index -3 is clamped to 0. The list is null, not empty, if neither the cell nor its
        // neighbours have obstacles.
        Assert.Null(_config.GetGridCellByIndexXZ(-3, 0)!.listCollideConfigs);
        Assert.True(_config.HasHighLand());
        Assert.False(_config.HasTerrainType(AreaTerrainType.Snow));
        Assert.Equal(0, _config.GetTerrainGrid(3, 2));
    }

    [Fact]
    public void Landing_points_are_not_climbing_areas()
    {
        _map.listCollideConfigs.Add(new CollideConfig { id = 7 });
        _map.listClimbConfigs.Add(new ClimbConfig { id = 1, climbTargetID = 2, linkCollideID = 7, nameGO = "Here" });
        // Climb 2 has no target, which is accepted for the type Fall, whereas BrokenMaps shows
        // that a climb of the default type is rejected without one. It can be found by id but
        // isn't counted, and EnableClimbs leaves its object active.
        _map.listClimbConfigs.Add(new ClimbConfig { id = 2, climbAreaType = ClimbAreaType.Fall, nameGO = "There" });
        SceneObject here = new("Here"), there = new("There");

        Assert.True(Build());
        ClimbConfig_Fix climb = _config.GetClimbByIndex(0)!;
        Assert.Equal((1, _config.GetClimbByID(2), _config.GetCollideConfigByID(7)), (_config.GetClimbCount(), climb.climb_Target, climb.link_Collide));
        _config.EnableClimbs(false);
        Assert.Equal((false, true), (here.Active, there.Active));
    }

    [Fact]
    public void Spawn_points_can_be_shuffled()
    {
        for (int id = 1; id <= 3; id++) _map.listRoleGeneraterConfigs.Add(new RoleGeneraterConfig { id = id });
        Assert.True(Build());
        _config.SwapRoleGeneraterByIndex(0, 2);
        Assert.Equal([3, 2, 1], _config.listRoleGeneraters.Select(point => point.rgc.id));
        Assert.Equal(1, _config.GetRoleGeneraterByID(1)!.rgc.id);
    }

    /// <summary>
    /// Each entry damages an otherwise valid map in one way and gives the whole log line. The climb
    /// in the second entry targets itself, so that it passes the target check and fails at the
    /// missing obstacle 5.
    /// </summary>
    public static TheoryData<Action<CollideConfigAsset>, string> BrokenMaps => new()
    {
        { map => map.listClimbConfigs.Add(new ClimbConfig { id = 1 }), "GameConfig.Init: Can not find climb target climb by id: 0, Climb ID: 1" },
        { map => map.listClimbConfigs.Add(new ClimbConfig { id = 1, climbTargetID = 1, linkCollideID = 5 }), "GameConfig.Init: Can not find climb link collide by id: 5, Climb ID: 1" },
        { map => map.listGridCell.RemoveAt(0), "GameConfig.Init: Grid cell [numX, numZ]: [4,3] is not equal to listGridCell's count: 11 !" },
        { map => map.gridLenX = 0, "GameConfig.Init: The map has an invalid size: 0 x 600 !" },
        { map => map.gridCell = 0, "GameConfig.Init: The cell sizes of all grids must be above 0: 20, 0, 50 !" },
        { map => map.listGridMap.RemoveAt(5), "GameConfig.Init: The map has grids for only 5 radius levels !" },
        { map => map.listGridMap[3].map = new byte[100], "GameConfig.Init: A grid map has 100 cells instead of 1200 !" },
        { map => map.terrainGrid.map = new byte[47], "GameConfig.Init: The terrain grid has 47 cells instead of 48 !" },
        { map => map.listTerrainConfigs.Add(new CollideConfig { id = 4, terrainAreaType = AreaTerrainType.Count }), "GameConfig.Init: Terrain 4 has the unknown type 13 !" },
        { map => map.listGridCell[0].row = -1, "GameConfig.Init: Grid cell -1,0 is outside the grid of 4 x 3 cells !" },
    };

    /// <summary>
    /// Delegates can't be serialized for test discovery, so the cases are enumerated only when the
    /// test runs.
    /// </summary>
    [Theory(DisableDiscoveryEnumeration = true), MemberData(nameof(BrokenMaps))]
    public void Corrupted_maps_are_rejected_and_scripts_are_notified(Action<CollideConfigAsset> damage, string message)
    {
        List<string> heard = [];
        _run.Engine.SendNotification += sender => heard.Add(((GameNotificationParam)sender!).name);
        // Nothing is loaded yet, so Init fails and sends the first of the two expected
        // notifications. The log is opened later and doesn't contain this failure.
        Assert.False(_config.Init());

        _map.listCollideConfigs.Add(new CollideConfig { id = 1 });
        damage(_map);
        using LogLines log = new();
        Assert.False(Build());
        Assert.Equal([message], log);
        Assert.Equal(["MapInitFailed", "MapInitFailed"], heard);

        // ClearAll must leave neither obstacles nor a terrain grid, whichever check stopped Init.
        _config.ClearAll();
        Assert.Equal((0, null), (_config.GetCollideCount(), _config.terrainGrid));
    }

    [Fact]
    public void Missing_objects_are_reported_and_the_map_still_loads()
    {
        Battle.Current.hasViews = true;
        Cell(3, 2).listHoleIDs = [9];
        _map.listGrassConfigs.Add(new GrassConfig { id = 1, row = 1, col = 2, listGrasses = [new("Tuft") { col = 1 }] });
        using LogLines log = new();
        Assert.True(Build());
        Assert.Equal("GameConfig.Init: Can not find Grass's GameObject: Tuft, Row: 0, Col: 1", log[0]);
        Assert.Equal("GameConfig.Init: Can not find hole by id: 9 !", log[1]);
    }
}
