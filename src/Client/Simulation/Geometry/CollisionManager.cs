using System.Collections.Generic;
using Zorva.Engine;

namespace Game;

/// <summary>
/// Answers the simulation's questions about the map: what stands near, what the ground is, where one can stand and what
/// a move runs into. All of it lies on the ground plane; heights don't count.
/// </summary>
public sealed partial class CollisionManager
{
    /// <summary>The walkability maps of a battle.</summary>
    public const int Levels = 6;

    private GameConfig _config = null!;

    /// <summary>The shapes of all flights.</summary>
    public BaseLine bl = new();

    // Where a circle can stand, by radius level from 1.
    private readonly GridMap?[] map = new GridMap?[Levels + 1];

    // Each question uses them anew.
    private readonly PosInfo tempPI = new();
    private readonly TerInfo tempTI = new();
    private readonly List<CollideConfig_Fix> tempCols = [];
    private readonly List<CollideConfig_Fix> tempTers = [];

    private static int s_gathering;

    /// <summary>Takes over the map of a new battle.</summary>
    public void Init()
    {
        _config = GameMain.s_gameConfig;
        for (int lv = 1; lv <= Levels; lv++) map[lv] = _config.GetGridMapByLv(lv);
        bl = LoadLines(_config.sceneConfig.linePrefabPath);
    }

    private static BaseLine LoadLines(string path)
    {
        if (GameMain.s_assetsManager.GetAsset(path) is SceneObject template && template.Get<BaseLine>() is { } lines) return lines;
        if (path != "") GameUtil.LogError($"CollisionManager.Init: {path} is no loaded template with a BaseLine, so jumps take a plain curve.", GameUtil.CHANNEL_COMMON, true);
        return new BaseLine();
    }

    public GridMap? GetMap(int lv) => map[lv];

    /// <summary>The square of a grid in which a coordinate lies.</summary>
    public void TransferToGridIndex(Fix x, Fix gridRaw, out int indexX) => indexX = FixMath.Floor(x / gridRaw).toInt();

    public void TransferToGridIndexXZ(Fix x, Fix z, Fix gridRaw, out int indexX, out int indexZ)
    {
        TransferToGridIndex(x, gridRaw, out indexX);
        TransferToGridIndex(z, gridRaw, out indexZ);
    }

    /// <summary>The square in which the lower corner of the circle lies.</summary>
    public void TransferToGridIndexXZ(Fix x, Fix z, Fix r, Fix gridRaw, out int indexX, out int indexZ) =>
        TransferToGridIndexXZ(x - r, z - r, gridRaw, out indexX, out indexZ);

    public void TransferToGridIndexXZ(PosInfo posInfo, Fix gridRaw, out int indexX, out int indexZ) =>
        TransferToGridIndexXZ(posInfo.x, posInfo.z, posInfo.r, gridRaw, out indexX, out indexZ);

    public void TransferToGridIndexXZ(FixVec3 vec3, Fix r, Fix gridRaw, out int indexX, out int indexZ) =>
        TransferToGridIndexXZ(vec3.x, vec3.z, r, gridRaw, out indexX, out indexZ);

    /// <summary>What lies beyond an edge belongs to the cell at that edge.</summary>
    public GridCellConfig? GetGridCellByIndexXZ(int indexX, int indexZ) => _config.GetGridCellByIndexXZ(indexX, indexZ);

    /// <summary>The cell of the circle's lower corner. It knows all that stands within two cells from there: enough for a role.</summary>
    public GridCellConfig? GetGridCell(PosInfo posInfo)
    {
        TransferToGridIndexXZ(posInfo, TerrainParam.s_gridCellFix, out int indexX, out int indexZ);
        return GetGridCellByIndexXZ(indexX, indexZ);
    }

    // These lists are the map's own: nobody changes them.
    public List<CollideConfig_Fix>? GetAllCols(PosInfo posInfo) => GetGridCell(posInfo)?.listCollideConfigs;
    public List<CollideConfig_Fix>? GetAllTers(PosInfo posInfo, AreaTerrainType type) => GetGridCell(posInfo)?.GetTerrains(type);
    public List<GrassConfig_Fix>? GetAllGrasses(PosInfo posInfo) => GetGridCell(posInfo)?.listGrassConfigs;

    /// <summary>Appends what the cells know that the circle's square touches, each thing once; a kind without a list is left out.</summary>
    public void GetAllColsOverRadius(PosInfo posInfo, List<CollideConfig_Fix>? cols, List<CollideConfig_Fix>? ters, List<GrassConfig_Fix>? grasses)
    {
        Fix size = TerrainParam.s_gridCellFix;
        TransferToGridIndexXZ(posInfo, size, out int lowX, out int lowZ);
        TransferToGridIndexXZ(posInfo.x + posInfo.r, posInfo.z + posInfo.r, size, out int highX, out int highZ);
        s_gathering++;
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

    private static void Gather<T>(List<T>? here, List<T>? found) where T : BaseConfig_Fix
    {
        if (here == null || found == null) return;
        foreach (T thing in here)
        {
            if (thing.gathering == s_gathering) continue;
            thing.gathering = s_gathering;
            found.Add(thing);
        }
    }
}
