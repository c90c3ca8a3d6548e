using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

/// <summary>A map file for the simulation, created by the content tool. Lengths are in hundredths of a unit.</summary>
public sealed class CollideConfigAsset : DataAsset
{
    public string name = "_Collide.asset";

    public int gridStartX;
    public int gridStartZ;
    public int gridLenX = 4000;
    public int gridLenZ = 4000;

    // Cell sizes of the walkability grids, the collision grid and the spawn grid, in hundredths of a unit.
    public int gridMap = 20;
    public int gridCell = 200;
    public int gridDynamic = 50;

    // Highest assigned ID of each type of object.
    public int collideMaxID;
    public int holeMaxID;
    public int roleGeneraterMaxID;
    public int dynamicMaxID;
    public int climbMaxID;
    public int diveMaxID;
    public int victoryMaxID;
    public int terrainMaxID;
    public int grassMaxID;

    public List<CollideConfig> listCollideConfigs = [];
    public List<CollideConfig> listHoleConfigs = [];
    public List<RoleGeneraterConfig> listRoleGeneraterConfigs = [];
    public List<DynamicConfig> listDynamicConfigs = [];
    public List<ClimbConfig> listClimbConfigs = [];
    public List<DiveConfig> listDiveConfigs = [];
    public List<VictoryConfig> listVictoryConfigs = [];
    public List<CollideConfig> listTerrainConfigs = [];
    public List<GrassConfig> listGrassConfigs = [];

    /// <summary>Walkability grids for objects of different sizes, starting with the smallest.</summary>
    public List<GridMap> listGridMap = [];

    /// <summary>The cells of the collision grid, ordered by x, then z.</summary>
    public List<GridCell> listGridCell = [];

    public TerrainGrid terrainGrid = new();

    [NotStored] public Dictionary<byte, TerrainGridInfo> dictTerrainGridInfo = [];

    /// <summary>Returns the map at this path, or null if it hasn't been loaded. Always returns null if bEditor is true.</summary>
    public static CollideConfigAsset? LoadAsset(string assetPath, bool bEditor) =>
        bEditor ? null : ResourceManagerUtil.GetAsset(assetPath) as CollideConfigAsset;

    /// <summary>Does nothing and returns false, because only the content tool can save maps.</summary>
    public static bool SaveAsset(CollideConfigAsset asset) => false;

    /// <summary>Removes obstacles, terrain areas and grass, and the grids generated from them.</summary>
    public void Clear()
    {
        listCollideConfigs.Clear();
        listTerrainConfigs.Clear();
        listGrassConfigs.Clear();
        listGridMap.Clear();
        listGridCell.Clear();
    }

    public int GetCollideConfigCount() => listCollideConfigs.Count;
    public int GetHoleConfigCount() => listHoleConfigs.Count;
    public int GetRoleGeneraterConfigCount() => listRoleGeneraterConfigs.Count;
    public int GetDynamicConfigCount() => listDynamicConfigs.Count;
    public int GetClimbConfigCount() => listClimbConfigs.Count;
    public int GetDiveConfigCount() => listDiveConfigs.Count;
    public int GetVictoryConfigCount() => listVictoryConfigs.Count;
    public int GetTerrainConfigCount() => listTerrainConfigs.Count;
    public int GetGrassConfigCount() => listGrassConfigs.Count;
    public int GetGridMapCount() => listGridMap.Count;
    public int GetGridCellCount() => listGridCell.Count;

    public CollideConfig GetCollideConfigByIndex(int index) => listCollideConfigs[index];
    public CollideConfig GetHoleConfigByIndex(int index) => listHoleConfigs[index];
    public RoleGeneraterConfig GetRoleGeneraterConfigByIndex(int index) => listRoleGeneraterConfigs[index];
    public DynamicConfig GetDynamicConfigByIndex(int index) => listDynamicConfigs[index];
    public ClimbConfig GetClimbConfigByIndex(int index) => listClimbConfigs[index];
    public DiveConfig GetDiveConfigByIndex(int index) => listDiveConfigs[index];
    public VictoryConfig GetVictoryConfigByIndex(int index) => listVictoryConfigs[index];
    public CollideConfig GetTerrainConfigByIndex(int index) => listTerrainConfigs[index];
    public GrassConfig GetGrassConfigByIndex(int index) => listGrassConfigs[index];
    public GridMap GetGridMapByIndex(int index) => listGridMap[index];
    public GridCell GetGridCellByIndex(int index) => listGridCell[index];

    public int GetNextCollideID() => ++collideMaxID;
    public int GetNextHoleID() => ++holeMaxID;
    public int GetNextRoleGeneraterID() => ++roleGeneraterMaxID;
    public int GetNextDynamicID() => ++dynamicMaxID;
    public int GetNextClimbID() => ++climbMaxID;
    public int GetNextDiveID() => ++diveMaxID;
    public int GetNextVictoryID() => ++victoryMaxID;
    public int GetNextTerrainID() => ++terrainMaxID;
    public int GetNextGrassID() => ++grassMaxID;

    public void SetCollideMaxID(int id) => collideMaxID = id;
    public void SetHoleMaxID(int id) => holeMaxID = id;
    public void SetRoleGeneraterMaxID(int id) => roleGeneraterMaxID = id;
    public void SetDynamicMaxID(int id) => dynamicMaxID = id;
    public void SetClimbMaxID(int id) => climbMaxID = id;
    public void SetDiveMaxID(int id) => diveMaxID = id;
    public void SetVictoryMaxID(int id) => victoryMaxID = id;
    public void SetTerrainMaxID(int id) => terrainMaxID = id;
    public void SetGrassMaxID(int id) => grassMaxID = id;
}
