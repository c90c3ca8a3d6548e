using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

/// <summary>
/// The simulation's map queries: nearby obstacles, the terrain under a point, free positions, and what a move collides with.
/// Everything is tested on the ground plane; heights are ignored.
/// </summary>
public sealed partial class CollisionManager
{
    /// <summary>The number of walkability maps, each for objects up to a certain radius.</summary>
    public const int Levels = 6;

    private GameConfig _config = null!;

    /// <summary>The height curves of jumps, throws and other flights.</summary>
    public BaseLine bl = new();

    // One walkability map for each size class of objects. The size classes are numbered from 1, so index 0 is unused.
    private readonly GridMap?[] map = new GridMap?[Levels + 1];

    // Scratch objects that every query overwrites.
    private readonly PosInfo tempPI = new();
    private readonly TerInfo tempTI = new();
    private readonly List<CollideConfig_Fix> tempCols = [];
    private readonly List<CollideConfig_Fix> tempTers = [];

    // The number of area queries so far. See BaseConfig_Fix.gathering.
    private int _gathering;

    /// <summary>Loads the walkability maps and the flight curves for a new battle.</summary>
    public void Init()
    {
        _config = GameMain.s_gameConfig;
        for (int lv = 1; lv <= Levels; lv++) map[lv] = _config.GetGridMapByLv(lv);
        bl = LoadLines(_config.sceneConfig.linePrefabPath);
    }

    private static BaseLine LoadLines(string path)
    {
        if (GameMain.s_assetsManager.GetAsset(path) is SceneObject template && template.Get<BaseLine>() is { } lines) return lines;
        if (path != "") GameUtil.LogError($"CollisionManager.Init: {path} isn't a loaded template with a BaseLine component, so jumps use the default curve. Check the scene's linePrefabPath.", GameUtil.CHANNEL_COMMON, true);
        return new BaseLine();
    }

    public GridMap? GetMap(int lv) => map[lv];

    /// <summary>Returns the index of the grid column or row that contains a coordinate.</summary>
    /// <param name="gridRaw">The side length of a grid square.</param>
    public void TransferToGridIndex(Fix x, Fix gridRaw, out int indexX) => indexX = FixMath.Floor(x / gridRaw).toInt();

    public void TransferToGridIndexXZ(Fix x, Fix z, Fix gridRaw, out int indexX, out int indexZ)
    {
        TransferToGridIndex(x, gridRaw, out indexX);
        TransferToGridIndex(z, gridRaw, out indexZ);
    }

    /// <summary>
    /// Returns the indices of the grid square that contains the position (x - r, z - r). This is a corner of the bounding box of a circle
    /// with the centre (x, z) and the radius r.
    /// </summary>
    public void TransferToGridIndexXZ(Fix x, Fix z, Fix r, Fix gridRaw, out int indexX, out int indexZ) =>
        TransferToGridIndexXZ(x - r, z - r, gridRaw, out indexX, out indexZ);

    public void TransferToGridIndexXZ(PosInfo posInfo, Fix gridRaw, out int indexX, out int indexZ) =>
        TransferToGridIndexXZ(posInfo.x, posInfo.z, posInfo.r, gridRaw, out indexX, out indexZ);

    public void TransferToGridIndexXZ(FixVec3 vec3, Fix r, Fix gridRaw, out int indexX, out int indexZ) =>
        TransferToGridIndexXZ(vec3.x, vec3.z, r, gridRaw, out indexX, out indexZ);

    /// <summary>
    /// Returns the map objects in a block of 2 x 2 cells of the collision grid. The indices are those of the block's cell with the lowest x
    /// and z. If they are outside the grid, the nearest block is used.
    /// </summary>
    public GridCellConfig? GetGridCellByIndexXZ(int indexX, int indexZ) => _config.GetGridCellByIndexXZ(indexX, indexZ);

    /// <summary>
    /// Returns the grid cell at a position. It lists all map objects that a role standing there can touch, and possibly others nearby.
    /// </summary>
    public GridCellConfig? GetGridCell(PosInfo posInfo)
    {
        TransferToGridIndexXZ(posInfo, TerrainParam.s_gridCellFix, out int indexX, out int indexZ);
        return GetGridCellByIndexXZ(indexX, indexZ);
    }

    // The following three methods return the map's own lists, which callers must not modify.
    public List<CollideConfig_Fix>? GetAllCols(PosInfo posInfo) => GetGridCell(posInfo)?.listCollideConfigs;
    public List<CollideConfig_Fix>? GetAllTers(PosInfo posInfo, AreaTerrainType type) => GetGridCell(posInfo)?.GetTerrains(type);
    public List<GrassConfig_Fix>? GetAllGrasses(PosInfo posInfo) => GetGridCell(posInfo)?.listGrassConfigs;

    /// <summary>
    /// Finds everything in the grid cells that the circle's bounding box touches, and adds it to the lists without duplicates. Pass null
    /// for lists that aren't needed.
    /// </summary>
    public void GetAllColsOverRadius(PosInfo posInfo, List<CollideConfig_Fix>? cols, List<CollideConfig_Fix>? ters, List<GrassConfig_Fix>? grasses)
    {
        Fix size = TerrainParam.s_gridCellFix;
        TransferToGridIndexXZ(posInfo, size, out int lowX, out int lowZ);
        TransferToGridIndexXZ(posInfo.x + posInfo.r, posInfo.z + posInfo.r, size, out int highX, out int highZ);
        _gathering++;
        for (int x = lowX; x <= highX; x++)
        {
            for (int z = lowZ; z <= highZ; z++)
            {
                if (GetGridCellByIndexXZ(x, z) is not { } cell) continue;
                Gather(cell.listCollideConfigs, cols);
                Gather(cell.listTerrainConfigs, ters);
                Gather(cell.listGrassConfigs, grasses);
            }
        }
    }

    private void Gather<T>(List<T>? here, List<T>? found) where T : BaseConfig_Fix
    {
        if (here == null || found == null) return;
        foreach (T thing in here)
        {
            if (thing.gathering == _gathering) continue;
            thing.gathering = _gathering;
            found.Add(thing);
        }
    }
}
