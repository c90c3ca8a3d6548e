/*
 * Turns the records of a map file into the lists and dictionaries that are queried during a
 * battle. LoadRes must run first, because it sets the path from which Init loads the asset. Init
 * passes the asset to Build, which validates it and wraps the object records in their fixed-point
 * counterparts. The order inside Build matters: climbs look up obstacles, and the grid cells come
 * last because they resolve IDs through the dictionaries filled before. Build appends to shared
 * lists, so ClearAll has to run before another map is built.
 */
using System;
using System.Collections;
using System.Collections.Generic;

namespace Game;

// Builds the map before a battle and clears it afterwards.
public sealed partial class GameConfig
{
    /// <summary>Path of the map file.</summary>
    public string prefabConfigPath = "";

    public static string MapPath(string sceneName, int variant) => $"Prefab/Config/Environment/{sceneName}_Collide_{variant}.asset";

    /// <summary>Adds the map file to the resources to load for the battle.</summary>
    public void LoadRes(Dictionary<string, int> mapNames)
    {
        // Kept in the field because Init needs it later, once the file has been loaded. For a
        // scene named Lake and variant 2, the path is
        // Prefab/Config/Environment/Lake_Collide_2.asset.
        prefabConfigPath = MapPath(sceneConfig.sceneName, sceneConfig.cfgIndex);
        GameMain.AddRes(mapNames, prefabConfigPath);
    }

    /// <summary>
    /// Builds the map from its file, which must have been preloaded. If that fails, notifies the scripts and returns false.
    /// </summary>
    public bool Init()
    {
        // A missing asset and a failed build end the same way, with the notification below.
        // Objects that were added before a failure stay in the lists until ClearAll.
        if (CollideConfigAsset.LoadAsset(prefabConfigPath, false) is { } asset && Build(asset)) return true;
        GameUtil.SendNotification_StrObject(GameNotification.C2L_MapInitFailed, null, false);
        return false;
    }

    /// <summary>
    /// Resets the other configs of the battle together with the map. prefabConfigPath and
    /// TerrainParam aren't touched here; LoadRes and Build set them again.
    /// </summary>
    public void ClearAll()
    {
        commonConfig.Clear();
        roleConfig.Clear();
        aiConfig.Clear();
        neutralConfig.Clear();
        summonConfig.Clear();
        sceneConfig.Clear();

        hasHighLand = false;
        // The non-generic interfaces allow collections with different element types to be cleared
        // in one loop. A new list or dictionary has to be added here too, or its objects carry
        // over into the next battle.
        IList[] lists =
        [
            listCollides, listHoles, listRoleGeneraters, listDynamics, listClimbs, listDives, listVictories, listTerrains, listGrasses,
            listGridMap, listGridCell,
        ];
        foreach (IList list in lists) list.Clear();
        IDictionary[] maps =
        [
            mapCollides, mapHoles, mapRoleGeneraters, mapDynamics, mapClimbs, mapDives, mapVictories, mapTerrains, mapGrasses,
        ];
        foreach (IDictionary map in maps) map.Clear();
        // Sets the entries to null instead of emptying the lists in them. The getters treat null
        // as no terrain of that type, and BuildTerrains creates new lists.
        Array.Clear(aListTerrains);
        Array.Clear(aMapTerrains);
        // Only the reference is dropped, because the grid is the asset's own object and not a
        // copy.
        terrainGrid = null;
    }

    internal bool Build(CollideConfigAsset asset)
    {
        // Runs before any field changes, so a rejected file leaves the current state as it was.
        // The steps below rely on these checks for valid array indices.
        if (FindMistake(asset) is { } mistake) return Report(mistake + " !");
        terrainGrid = asset.terrainGrid;
        terrainGrid.Init();
        // Must come before BuildCells, which gets the number of cells from TerrainParam.
        TerrainParam.Init(asset.gridStartX, asset.gridStartZ, asset.gridLenX, asset.gridLenZ, asset.gridDynamic, asset.gridMap, asset.gridCell);

        foreach (CollideConfig record in asset.listCollideConfigs)
        {
            record.SearchGO();
            // One climbable obstacle is enough, and later ones can't reset the flag.
            hasHighLand |= record.canClimb;
            Add(new(record), record, listCollides, mapCollides);
        }
        foreach (CollideConfig record in asset.listHoleConfigs) Add(new(record), record, listHoles, mapHoles);
        foreach (RoleGeneraterConfig record in asset.listRoleGeneraterConfigs) Add(new(record), record, listRoleGeneraters, mapRoleGeneraters);
        foreach (DynamicConfig record in asset.listDynamicConfigs) Add(new(record), record, listDynamics, mapDynamics);
        // Must follow the loop over the obstacles, because a climb can link to an entry of
        // mapCollides.
        if (!BuildClimbs(asset.listClimbConfigs)) return false;
        foreach (DiveConfig record in asset.listDiveConfigs) Add(new(record), record, listDives, mapDives);
        foreach (VictoryConfig record in asset.listVictoryConfigs)
        {
            record.SearchGO();
            Add(new(record), record, listVictories, mapVictories);
        }
        BuildTerrains(asset.listTerrainConfigs);
        foreach (GrassConfig record in asset.listGrassConfigs) BuildGrass(record);
        // Copies the references into a separate list, so that ClearAll doesn't empty the list of
        // the asset.
        listGridMap.AddRange(asset.listGridMap);
        return BuildCells(asset.listGridCell);
    }

    /// <summary>
    /// Registers an object in both collections. If two records share the ID 7, the list keeps both,
    /// but the dictionary only the later one.
    /// </summary>
    private static void Add<T>(T thing, BaseConfig record, List<T> list, Dictionary<int, T> map)
    {
        list.Add(thing);
        map[record.id] = thing;
    }

    /// <summary>
    /// Works in two passes, because a climb can target one that comes later in the file. The first
    /// pass registers all climbs by ID, the second resolves targets and links. An area that is only
    /// for landing is missing from listClimbs, so it can be a target but needs none itself.
    /// </summary>
    private bool BuildClimbs(List<ClimbConfig> records)
    {
        foreach (ClimbConfig record in records)
        {
            record.SearchGO();
            ClimbConfig_Fix climb = new(record);
            if (record.climbAreaType == ClimbAreaType.Climb) listClimbs.Add(climb);
            mapClimbs[record.id] = climb;
        }
        foreach (ClimbConfig_Fix climb in listClimbs)
        {
            ClimbConfig record = climb.cc;
            climb.climb_Target = GetClimbByID(record.climbTargetID);
            if (climb.climb_Target == null) return Report($"Can not find climb target climb by id: {record.climbTargetID}, Climb ID: {record.id}");
            // An ID of 0 or less means that there is no linked obstacle. A positive ID must exist,
            // or the whole build fails.
            if (record.linkCollideID <= 0) continue;
            climb.link_Collide = GetCollideConfigByID(record.linkCollideID);
            if (climb.link_Collide == null) return Report($"Can not find climb link collide by id: {record.linkCollideID}, Climb ID: {record.id}");
        }
        return true;
    }

    /// <summary>
    /// Each area is one object, shared by the overall list and the list of its type. FindMistake
    /// has already rejected unknown types, so the type can serve as an index.
    /// </summary>
    private void BuildTerrains(List<CollideConfig> records)
    {
        for (int type = 0; type < (int)AreaTerrainType.Count; type++)
        {
            aListTerrains[type] = [];
            aMapTerrains[type] = [];
        }
        foreach (CollideConfig record in records)
        {
            record.SearchGO();
            record.SearchGfx();
            CollideConfig_Fix area = new(record);
            Add(area, record, listTerrains, mapTerrains);
            Add(area, record, aListTerrains[(int)record.terrainAreaType]!, aMapTerrains[(int)record.terrainAreaType]!);
        }
    }

    /// <summary>
    /// A tuft without a scene object is only logged: the result of Report is ignored and the build
    /// goes on. Without views, the tufts aren't looked up at all.
    /// </summary>
    private void BuildGrass(GrassConfig record)
    {
        record.GenerateMapGrasses();
        Add(new(record), record, listGrasses, mapGrasses);
        if (!Battle.Current.hasViews) return;
        foreach (GrassOneConfig tuft in record.listGrasses)
        {
            tuft.SearchGO();
            if (tuft.goConfig == null) Report($"Can not find Grass's GameObject: {tuft.name}, Row: {tuft.row}, Col: {tuft.col}");
        }
    }

    private bool BuildCells(List<GridCell> cells)
    {
        int numX = TerrainParam.getGridCellNumX(), numZ = TerrainParam.getGridCellNumZ();
        // Neighbours are found by their position in the list, so a different count would lead to
        // wrong cells or past the end.
        if (cells.Count != numX * numZ) return Report($"Grid cell [numX, numZ]: [{numX},{numZ}] is not equal to listGridCell's count: {cells.Count} !");
        List<GridCell> block = [];
        foreach (GridCell cell in cells)
        {
            // Collects the objects in a 2 x 2 block that starts at this cell, so that a role only needs to check one GridCellConfig.
            block.Clear();
            // Expects the cells ordered by row, then col. With numZ = 5, cell (1, 2) collects the
            // cells at 7, 8, 12 and 13. In the last row or column the block shrinks to two cells,
            // and in the corner where they meet to one.
            for (int row = cell.row; row <= cell.row + 1 && row < numX; row++)
            {
                for (int col = cell.col; col <= cell.col + 1 && col < numZ; col++) block.Add(cells[row * numZ + col]);
            }
            GridCellConfig built = new(cell.row, cell.col)
            {
                listCollideConfigs = Find(block, static (from, ids) => from.MergeCollideIDs(ids), mapCollides, "collide"),
                listHoleConfigs = Find(block, static (from, ids) => from.MergeHoleIDs(ids), mapHoles, "hole"),
                listRoleGeneraterConfigs = Find(block, static (from, ids) => from.MergeRoleGeneraterIDs(ids), mapRoleGeneraters, "role generater"),
                listTerrainConfigs = Find(block, static (from, ids) => from.MergeTerrainIDs(ids), mapTerrains, "terrain"),
                listGrassConfigs = Find(block, static (from, ids) => from.MergeGrassIDs(ids), mapGrasses, "grass"),
                listClimbConfigs = Find(block, static (from, ids) => from.MergeClimbIDs(ids), mapClimbs, "climb"),
                listDiveConfigs = Find(block, static (from, ids) => from.MergeDiveIDs(ids), mapDives, "dive"),
                listVictoryConfigs = Find(block, static (from, ids) => from.MergeVictoryIDs(ids), mapVictories, "victory"),
            };
            // Must follow the initializer, because it groups the areas in listTerrainConfigs.
            built.SortTerrains();
            listGridCell.Add(built);
        }
        return true;
    }

    /// <summary>Looks up the objects of one type in a block of cells. Returns null if there are none.</summary>
    private static List<T>? Find<T>(List<GridCell> block, Action<GridCell, List<int>> merge, Dictionary<int, T> map, string kind)
    {
        List<int> ids = [];
        // An object that overlaps several cells of the block is listed in each of them. Merging
        // adds its ID once, so it isn't returned twice.
        foreach (GridCell cell in block) merge(cell, ids);
        if (ids.Count == 0) return null;
        List<T> found = [];
        foreach (int id in ids)
        {
            // An unknown ID is logged and left out, but doesn't fail the build.
            if (map.TryGetValue(id, out T? thing)) found.Add(thing);
            else Report($"Can not find {kind} by id: {id} !");
        }
        return found;
    }

    /// <summary>Logs that the map file contains an error. Always returns false, so that callers can return the result.</summary>
    private static bool Report(string message)
    {
        GameUtil.LogError("GameConfig.Init: " + message, GameUtil.CHANNEL_COMMON, true);
        return false;
    }
}
