using System;
using System.Collections.Generic;

namespace Game;

/// <summary>
/// The obstacles and terrain areas that an object touches at its next position. Every check overwrites the previous result.
/// </summary>
public sealed class CollisionResult
{
    public enum CollideType
    {
        HighLand = 0,
        Water = 1,
        Dive = 2,
        Bridge = 3,
        Hole = 4,
        Climb = 5,
        Victory = 6,
        Count = 7,
    }

    public delegate BaseConfig_Fix? getCol_CallBack(PosInfo posInfo, GridCellConfig cell);

    /// <summary>The functions that find the terrain that an object touches, indexed by <see cref="CollideType"/>.</summary>
    public static readonly getCol_CallBack[] s_getColCallBacks =
    [
        GetCollideHighLand, GetCollideWater, GetCollideDive, GetCollideBridge, GetCollideHole, GetCollideClimb, GetCollideVictory,
    ];

    /// <summary>The types of terrain to search for: one flag for each <see cref="CollideType"/>.</summary>
    public readonly bool[] aToChecks = new bool[(int)CollideType.Count];
    /// <summary>The area found for each type of terrain, or null if the object touches none. Indexed by <see cref="CollideType"/>.</summary>
    public readonly BaseConfig_Fix?[] aCollides = new BaseConfig_Fix?[(int)CollideType.Count];

    /// <summary>The obstacles that the object breaks.</summary>
    public readonly List<CollideConfig_Fix> listDestroyCollides = [];

    /// <summary>The obstacles that stop the object.</summary>
    public readonly List<CollideConfig_Fix> listNormalCollides = [];

    /// <summary>Whether water stops the object like an obstacle. Has no effect during a dash, because water never stops a dash.</summary>
    public bool isCheckWaterAsCollide = true;

    /// <summary>The object's current dash, or null.</summary>
    public WorldObjectStateShift? shiftState;

    private readonly PosInfo _posInfoWater = new();

    public void Clear()
    {
        Array.Clear(aToChecks);
        Array.Clear(aCollides);
        listDestroyCollides.Clear();
        listNormalCollides.Clear();
        isCheckWaterAsCollide = true;
        shiftState = null;
    }

    public void SetIsToCheck(CollideType type, bool isToCheck) => aToChecks[(int)type] = isToCheck;
    public bool IsToCheck(CollideType type) => aToChecks[(int)type];

    public BaseConfig_Fix? GetCollide(CollideType type) => aCollides[(int)type];
    public CollideConfig_Fix? GetCollide_HighLand() => GetCollide(CollideType.HighLand) as CollideConfig_Fix;
    public CollideConfig_Fix? GetCollide_Water() => GetCollide(CollideType.Water) as CollideConfig_Fix;
    public CollideConfig_Fix? GetCollide_Bridge() => GetCollide(CollideType.Bridge) as CollideConfig_Fix;
    public CollideConfig_Fix? GetCollide_Hole() => GetCollide(CollideType.Hole) as CollideConfig_Fix;
    public DiveConfig_Fix? GetCollide_Dive() => GetCollide(CollideType.Dive) as DiveConfig_Fix;
    public ClimbConfig_Fix? GetCollide_Climb() => GetCollide(CollideType.Climb) as ClimbConfig_Fix;
    public VictoryConfig_Fix? GetCollide_Victory() => GetCollide(CollideType.Victory) as VictoryConfig_Fix;

    /// <summary>Finds the obstacles that the object breaks and those that stop it.</summary>
    /// <param name="destroyValue">The object breaks obstacles whose firmness is between 1 and this value.</param>
    public void CheckCollides(PosInfo posInfo, GridCellConfig cell, int destroyValue)
    {
        listDestroyCollides.Clear();
        listNormalCollides.Clear();
        CollisionManager map = GameLogic.s_collision;
        if (cell.listCollideConfigs != null)
        {
            foreach (CollideConfig_Fix col in cell.listCollideConfigs)
            {
                if (!map.CheckColCfg(posInfo, col)) continue;
                int firmness = col.cc.firmness;
                (firmness > 0 && destroyValue >= firmness ? listDestroyCollides : listNormalCollides).Add(col);
            }
        }

        if (!isCheckWaterAsCollide || shiftState != null || cell.GetTerrains(AreaTerrainType.Water) is not { } waters) return;
        _posInfoWater.Set(posInfo.x, posInfo.z, 0);
        foreach (CollideConfig_Fix water in waters)
        {
            if (map.CheckColCfg(_posInfoWater, water)) listNormalCollides.Add(water);
        }
    }

    /// <summary>Searches for terrain of the types that <see cref="SetIsToCheck"/> has enabled.</summary>
    public void CheckCollidesEx(PosInfo posInfo, GridCellConfig cell)
    {
        for (int kind = 0; kind < aToChecks.Length; kind++)
        {
            if (aToChecks[kind]) aCollides[kind] = s_getColCallBacks[kind](posInfo, cell);
        }
    }

    /// <summary>Returns the climbable obstacle that the object touches, or null. Even destroyed obstacles can be climbed.</summary>
    public static BaseConfig_Fix? GetCollideHighLand(PosInfo posInfo, GridCellConfig cell)
    {
        if (cell.listCollideConfigs == null) return null;
        foreach (CollideConfig_Fix col in cell.listCollideConfigs)
        {
            if (col.cc.canClimb && GameLogic.s_collision.CheckBaseCfg(posInfo, col, col.cc.gridAreaType)) return col;
        }
        return null;
    }

    public static BaseConfig_Fix? GetCollideWater(PosInfo posInfo, GridCellConfig cell) => GetCollideByTerrain(posInfo, cell, AreaTerrainType.Water);
    public static BaseConfig_Fix? GetCollideBridge(PosInfo posInfo, GridCellConfig cell) => GetCollideByTerrain(posInfo, cell, AreaTerrainType.Bridge);

    public static BaseConfig_Fix? GetCollideByTerrain(PosInfo posInfo, GridCellConfig cell, AreaTerrainType type)
    {
        if (cell.GetTerrains(type) is not { } areas) return null;
        foreach (CollideConfig_Fix area in areas)
        {
            if (GameLogic.s_collision.CheckColCfg(posInfo, area)) return area;
        }
        return null;
    }

    public static BaseConfig_Fix? GetCollideDive(PosInfo posInfo, GridCellConfig cell) => First(posInfo, cell.listDiveConfigs, static area => area.dc);
    public static BaseConfig_Fix? GetCollideHole(PosInfo posInfo, GridCellConfig cell) => First(posInfo, cell.listHoleConfigs, static area => area.cc);
    public static BaseConfig_Fix? GetCollideClimb(PosInfo posInfo, GridCellConfig cell) => First(posInfo, cell.listClimbConfigs, static area => area.cc);
    public static BaseConfig_Fix? GetCollideVictory(PosInfo posInfo, GridCellConfig cell) => First(posInfo, cell.listVictoryConfigs, static area => area.vc);

    private static T? First<T>(PosInfo posInfo, List<T>? areas, Func<T, BaseConfig> config) where T : BaseConfig_Fix
    {
        if (areas == null) return null;
        foreach (T area in areas)
        {
            if (GameLogic.s_collision.CheckBaseCfg(posInfo, area, config(area).gridAreaType)) return area;
        }
        return null;
    }
}
