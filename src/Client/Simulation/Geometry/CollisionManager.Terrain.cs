using System.Collections.Generic;

namespace Game;

// Finds the terrain under a point, and tests whether there is room for an object. An object that only touches the edge of an obstacle or
// terrain area doesn't overlap it.
public sealed partial class CollisionManager
{
    /// <summary>The number of parts into which <see cref="IsClear"/> divides a line. It checks the points between them.</summary>
    private const int SightChecks = 12;

    /// <summary>
    /// Returns whether a circle overlaps an area. This is inaccurate at the corners of rectangles, because the circle is treated as a
    /// square.
    /// </summary>
    public bool CheckBaseCfg(PosInfo posInfo, BaseConfig_Fix cfg, AreaShapeType type) => IsNear(posInfo, cfg, type, posInfo.r);

    /// <summary>Returns whether a circle overlaps an obstacle or terrain area that hasn't been destroyed.</summary>
    public bool CheckColCfg(PosInfo posInfo, CollideConfig_Fix cfg) => cfg.isWork && CheckBaseCfg(posInfo, cfg, cfg.cc.gridAreaType);

    /// <summary>
    /// Returns whether a circular object overlaps a climbable obstacle while its centre is still outside. If the centre is inside, the
    /// object stands on top of the obstacle. Unlike <see cref="CheckColCfg"/>, this also checks destroyed obstacles.
    /// </summary>
    public bool CheckColCfgAllowAbove(PosInfo posInfo, CollideConfig_Fix cfg) =>
        !IsNear(posInfo, cfg, cfg.cc.gridAreaType, 0) && CheckBaseCfg(posInfo, cfg, cfg.cc.gridAreaType);

    private static bool IsNear(PosInfo posInfo, BaseConfig_Fix cfg, AreaShapeType type, Fix distance) => type switch
    {
        AreaShapeType.Sphere =>
            FixMath.Pow2(posInfo.x - cfg.x) + FixMath.Pow2(posInfo.z - cfg.z) < FixMath.Pow2(cfg.r + distance),
        AreaShapeType.Rect =>
            cfg.x - cfg.w - distance < posInfo.x && posInfo.x < cfg.x + cfg.w + distance &&
            cfg.z - cfg.h - distance < posInfo.z && posInfo.z < cfg.z + cfg.h + distance,
        _ => false,
    };

    /// <summary>
    /// Returns whether a circle overlaps an obstacle. This is exact, whereas <see cref="CheckBaseCfg"/> treats the circle as a square if the
    /// obstacle is a rectangle.
    /// </summary>
    public bool IsCoverCol(PosInfo posInfo, CollideConfig_Fix cfg)
    {
        if (cfg.cc.gridAreaType != AreaShapeType.Rect) return CheckBaseCfg(posInfo, cfg, cfg.cc.gridAreaType);
        Fix dx = FixMath.Max(FixMath.Abs(posInfo.x - cfg.x) - cfg.w, 0);
        Fix dz = FixMath.Max(FixMath.Abs(posInfo.z - cfg.z) - cfg.h, 0);
        return dx * dx + dz * dz < posInfo.r * posInfo.r;
    }

    /// <summary>Returns the terrain under a point. The returned object is reused: the next call overwrites it.</summary>
    /// <param name="aboveCol">Whether a climbable obstacle counts as high land.</param>
    public TerInfo GetPosTerrain(Fix X, Fix Z, bool aboveCol)
    {
        tempTI.Clear();
        tempPI.Set(X, Z, 0);
        GridCellConfig? cell = GetGridCell(tempPI);

        if (FirstUnder(tempPI, cell?.GetTerrains(AreaTerrainType.Water), false) is { } water) return Answer(AreaTerrainType.Water, water);
        if (aboveCol && FirstUnder(tempPI, cell?.listCollideConfigs, true) is { } highLand) return Answer(AreaTerrainType.HighLand, highLand);
        if (FirstUnder(tempPI, cell?.GetTerrains(AreaTerrainType.Bridge), false) is { } bridge) return Answer(AreaTerrainType.Bridge, bridge);

        Fix square = TerrainParam.s_terrainGridFix;
        byte ground = _config.GetTerrainGrid((X / square).toInt(), (Z / square).toInt());
        if (_config.GetTerrainGridInfo(ground) is { } info)
        {
            tempTI.type = info.type;
            tempTI.grid = info;
        }
        return tempTI;
    }

    private TerInfo Answer(AreaTerrainType type, CollideConfig_Fix body)
    {
        tempTI.type = type;
        tempTI.body = body;
        return tempTI;
    }

    private CollideConfig_Fix? FirstUnder(PosInfo posInfo, List<CollideConfig_Fix>? areas, bool onlyClimbable)
    {
        if (areas == null) return null;
        foreach (CollideConfig_Fix area in areas)
        {
            if ((!onlyClimbable || area.cc.canClimb) && CheckColCfg(posInfo, area)) return area;
        }
        return null;
    }

    /// <summary>Returns whether an object can be at this position without overlapping an obstacle or a terrain area.</summary>
    /// <param name="aboveCol">Whether the object may stand on top of a climbable obstacle.</param>
    public bool IsPosLegal(PosInfo posInfo, bool aboveCol)
    {
        tempCols.Clear();
        tempTers.Clear();
        GetAllColsOverRadius(posInfo, tempCols, tempTers, null);
        foreach (CollideConfig_Fix col in tempCols)
        {
            if (aboveCol && col.cc.canClimb ? CheckColCfgAllowAbove(posInfo, col) : CheckColCfg(posInfo, col)) return false;
        }
        return FirstUnder(posInfo, tempTers, false) == null;
    }

    /// <summary>Returns whether an object can move in a straight line between two positions without touching an obstacle.</summary>
    public bool IsClear(FixVec3 from, FixVec3 to, Fix radius)
    {
        FixVec3 way = to - from;
        for (int i = 1; i < SightChecks; i++)
        {
            tempPI.Set(from.x + way.x * i / SightChecks, from.z + way.z * i / SightChecks, radius);
            if (FirstUnder(tempPI, GetAllCols(tempPI), false) != null) return false;
        }
        return true;
    }

    /// <summary>Returns whether a hole can spawn at a position, with enough room around it for a role.</summary>
    /// <param name="id">The hole's id in the config, which defines its radius.</param>
    public bool IsHoleLegal(Fix X, Fix Z, int id)
    {
        Fix radius = _config.holeMetas.Get(id)!.radius;
        foreach (Hole hole in GameLogic.s_holes.All())
        {
            HoleInfo other = hole.info;
            if (other.isWork && FixMath.Pow2(X - other.coord.x) + FixMath.Pow2(Z - other.coord.z) <= FixMath.Pow2(radius + other.r + LogicConst.g_holeRaw))
                return false;
        }
        tempPI.Set(X, Z, radius + LogicConst.g_maxRoleRadius + LogicConst.g_holeRaw);
        return IsPosLegal(tempPI, aboveCol: false);
    }
}
