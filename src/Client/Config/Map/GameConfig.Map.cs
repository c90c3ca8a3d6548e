using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

// The map of the current battle. Each type of object has a list in the order of the map file, and a dictionary with the IDs as keys.
public sealed partial class GameConfig
{
    /// <summary>True if the map has obstacles that roles can climb.</summary>
    public bool hasHighLand;

    public List<CollideConfig_Fix> listCollides = [];
    public Dictionary<int, CollideConfig_Fix> mapCollides = [];
    public List<CollideConfig_Fix> listHoles = [];
    public Dictionary<int, CollideConfig_Fix> mapHoles = [];
    public List<RoleGeneraterConfig_Fix> listRoleGeneraters = [];
    public Dictionary<int, RoleGeneraterConfig_Fix> mapRoleGeneraters = [];
    public List<DynamicConfig_Fix> listDynamics = [];
    public Dictionary<int, DynamicConfig_Fix> mapDynamics = [];

    /// <summary>Climb areas from which roles can jump. <see cref="mapClimbs"/> also contains those that are only for landing.</summary>
    public List<ClimbConfig_Fix> listClimbs = [];
    public Dictionary<int, ClimbConfig_Fix> mapClimbs = [];

    public List<DiveConfig_Fix> listDives = [];
    public Dictionary<int, DiveConfig_Fix> mapDives = [];
    public List<VictoryConfig_Fix> listVictories = [];
    public Dictionary<int, VictoryConfig_Fix> mapVictories = [];
    public List<CollideConfig_Fix> listTerrains = [];
    public Dictionary<int, CollideConfig_Fix> mapTerrains = [];

    // Terrain areas, indexed by AreaTerrainType. The entries are null while no map is loaded.
    public List<CollideConfig_Fix>?[] aListTerrains = new List<CollideConfig_Fix>?[(int)AreaTerrainType.Count];
    public Dictionary<int, CollideConfig_Fix>?[] aMapTerrains = new Dictionary<int, CollideConfig_Fix>?[(int)AreaTerrainType.Count];

    public List<GrassConfig_Fix> listGrasses = [];
    public Dictionary<int, GrassConfig_Fix> mapGrasses = [];

    /// <summary>Walkability grids for objects of different sizes, starting with the smallest.</summary>
    public List<GridMap> listGridMap = [];

    /// <summary>The cells of the collision grid, ordered by x, then z.</summary>
    public List<GridCellConfig> listGridCell = [];

    public TerrainGrid? terrainGrid;

    public int GetCollideCount() => mapCollides.Count;
    public CollideConfig_Fix? GetCollideConfigByID(int id) => mapCollides.GetValueOrDefault(id);
    public CollideConfig_Fix? GetCollideConfigByIndex(int index) => At(listCollides, index);
    public bool HasHighLand() => hasHighLand;

    public bool HasHoles() => GetHoleCount() > 0;
    public int GetHoleCount() => mapHoles.Count;
    public CollideConfig_Fix? GetHoleConfigByID(int id) => mapHoles.GetValueOrDefault(id);
    public CollideConfig_Fix? GetHoleConfigByIndex(int index) => At(listHoles, index);

    public int GetRoleGeneraterCount() => mapRoleGeneraters.Count;
    public int GetRoleReneraterCount() => listRoleGeneraters.Count;
    public RoleGeneraterConfig_Fix? GetRoleGeneraterByID(int id) => mapRoleGeneraters.GetValueOrDefault(id);
    public RoleGeneraterConfig_Fix? GetRoleGeneraterByIndex(int index) => At(listRoleGeneraters, index);

    /// <summary>Swaps two spawn points in the list. Game modes use this to shuffle the list, so that roles start at random points.</summary>
    public void SwapRoleGeneraterByIndex(int a, int b) =>
        (listRoleGeneraters[a], listRoleGeneraters[b]) = (listRoleGeneraters[b], listRoleGeneraters[a]);

    public int GetDynamicCount() => listDynamics.Count;
    public DynamicConfig_Fix? GetDynamicByID(int id) => mapDynamics.GetValueOrDefault(id);
    public DynamicConfig_Fix? GetDynamicByIndex(int index) => At(listDynamics, index);

    public bool HasClimbs() => GetClimbCount() > 0;
    public int GetClimbCount() => listClimbs.Count;
    public ClimbConfig_Fix? GetClimbByID(int id) => mapClimbs.GetValueOrDefault(id);
    public ClimbConfig_Fix? GetClimbByIndex(int index) => At(listClimbs, index);

    /// <summary>Shows or hides the markers of all climb areas.</summary>
    public void EnableClimbs(bool enable)
    {
        foreach (ClimbConfig_Fix climb in listClimbs)
        {
            if (climb.cc.goConfig.Exists()) climb.cc.goConfig.Active = enable;
        }
    }

    public bool HasDives() => GetDiveCount() > 0;
    public int GetDiveCount() => listDives.Count;
    public DiveConfig_Fix? GetDiveByID(int id) => mapDives.GetValueOrDefault(id);
    public DiveConfig_Fix? GetDiveByIndex(int index) => At(listDives, index);

    public bool HasVictories() => GetVictoryCount() > 0;
    public int GetVictoryCount() => listVictories.Count;
    public VictoryConfig_Fix? GetVictoryByID(int id) => mapVictories.GetValueOrDefault(id);
    public VictoryConfig_Fix? GetVictoryByIndex(int index) => At(listVictories, index);

    public int GetTerrainCount() => mapTerrains.Count;
    public CollideConfig_Fix? GetTerrainConfigByID(int id) => mapTerrains.GetValueOrDefault(id);
    public CollideConfig_Fix? GetTerrainConfigByIndex(int index) => At(listTerrains, index);

    public bool HasTerrainType(AreaTerrainType type) => GetTerrainTypeCount(type) > 0;
    public int GetTerrainTypeCount(AreaTerrainType type) => aMapTerrains[(int)type]?.Count ?? 0;
    public CollideConfig_Fix? GetTerrainTypeConfigByID(AreaTerrainType type, int id) => aMapTerrains[(int)type]?.GetValueOrDefault(id);
    public CollideConfig_Fix? GetTerrainTypeConfigByIndex(AreaTerrainType type, int index) => At(aListTerrains[(int)type], index);

    public bool HasGrasses() => GetGrassCount() > 0;
    public int GetGrassCount() => mapGrasses.Count;
    public GrassConfig_Fix? GetGrassConfigByID(int id) => mapGrasses.GetValueOrDefault(id);
    public GrassConfig_Fix? GetGrassConfigByIndex(int index) => At(listGrasses, index);

    public int GetGridMapByLvCount() => listGridMap.Count;

    /// <summary>Returns the walkability grid for objects of a certain size.</summary>
    /// <param name="lv">The result of <see cref="CollisionManager.GetRadiusLv"/> for the radius of the object.</param>
    public GridMap? GetGridMapByLv(int lv) => At(listGridMap, lv - 1);

    public GridCellConfig? GetGridCellByIndex(int index) => At(listGridCell, index);

    /// <summary>Returns a cell of the collision grid. Indices outside the map are clamped to the nearest cell.</summary>
    public GridCellConfig? GetGridCellByIndexXZ(int xIndex, int zIndex) =>
        GetGridCellByIndex(Inside(zIndex, TerrainParam.s_gridCellNumZ) + Inside(xIndex, TerrainParam.s_gridCellNumX) * TerrainParam.s_gridCellNumZ);

    /// <summary>Returns the cell of the collision grid that contains a point. Coordinates are in hundredths of a unit.</summary>
    public GridCellConfig? GetGridCellByCoord(int x, int z)
    {
        TerrainParam.getGridCellIndex(x, z, out int xIndex, out int zIndex);
        return GetGridCellByIndexXZ(xIndex, zIndex);
    }

    /// <summary>Returns a cell's terrain type, or 0 outside the map. See <see cref="GetTerrainGridInfo"/> for its properties.</summary>
    public byte GetTerrainGrid(int x, int y) => terrainGrid?.Get(x, y) ?? 0;

    public TerrainGridInfo? GetTerrainGridInfo(byte type)
    {
        if (terrainGrid != null) return At(terrainGrid.listTerrainGridInfo, type);
        GameUtil.LogWarning("Warning: terrainGrid is null", GameUtil.CHANNEL_COMMON, true);
        return null;
    }

    private static T? At<T>(List<T>? list, int index) where T : class => (uint)index < (uint)(list?.Count ?? 0) ? list![index] : null;

    private static int Inside(int index, int count) => index < 0 ? 0 : index < count ? index : count - 1;
}
