using System.Collections.Generic;

namespace Game;

// What the ground is, and whether a circle can stand there. Touching never counts as overlapping.
public sealed partial class CollisionManager
{
    /// <summary>Whether the circle overlaps the area; it counts as a square at the corners of a rectangle.</summary>
    public bool CheckBaseCfg(PosInfo posInfo, BaseConfig_Fix cfg, AreaShapeType type) => IsNear(posInfo, cfg, type, posInfo.r);

    /// <summary>The same for an obstacle or an area of ground, unless it is ruined.</summary>
    public bool CheckColCfg(PosInfo posInfo, CollideConfig_Fix cfg) => cfg.isWork && CheckBaseCfg(posInfo, cfg, cfg.cc.gridAreaType);

    /// <summary>The same for an obstacle on which one can stand: only whoever reaches over its edge from outside overlaps it.</summary>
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

    /// <summary>Whether the circle overlaps the obstacle, round as it is.</summary>
    public bool IsCoverCol(PosInfo posInfo, CollideConfig_Fix cfg)
    {
        if (cfg.cc.gridAreaType != AreaShapeType.Rect) return CheckBaseCfg(posInfo, cfg, cfg.cc.gridAreaType);
        Fix dx = FixMath.Max(FixMath.Abs(posInfo.x - cfg.x) - cfg.w, 0);
        Fix dz = FixMath.Max(FixMath.Abs(posInfo.z - cfg.z) - cfg.h, 0);
        return dx * dx + dz * dz < posInfo.r * posInfo.r;
    }

    /// <summary>What a point stands on. The next call writes over the answer.</summary>
    /// <param name="aboveCol">Whether an obstacle on which one can stand counts as high land.</param>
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

    /// <summary>Whether a circle stands free of all obstacles and areas of ground.</summary>
    /// <param name="aboveCol">Whether it may stand on an obstacle that can be climbed.</param>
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

    /// <summary>Whether a hole of that kind can open there, with room for a role around it.</summary>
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
