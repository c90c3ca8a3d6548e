using System;
using System.Collections.Generic;
using System.Numerics;
using Zorva.Engine;

namespace Game;

// Visual effects on the ground below a role. They stay on the ground while the role jumps.
public partial class RoleView
{
    /// <summary>Speed at which ground effects move up or down when the role jumps onto or off high ground, in units per second.</summary>
    private const float GroundSpeed = 15;

    private static readonly PosInfo s_point = new();

    private float _ground;

    private void RenderGround(float dt)
    {
        if (!GoHolder.Exists() || !GoGround.Exists()) return;
        Vector3 feet = GoHolder.Transform.LocalPosition;
        float most = GroundSpeed * dt;
        _ground = Flight == null ? feet.Y : _ground + Math.Clamp(MathF.Min(feet.Y, GroundBelow(feet)) - _ground, -most, most);
        GoGround.Transform.LocalPosition = new Vector3(0, (_ground - feet.Y) / GoHolder.Transform.LocalScale.Y, 0);
    }

    private static float GroundBelow(Vector3 place)
    {
        CollisionManager map = GameLogic.s_collision;
        s_point.Set(Fix.Ratio((int)(place.X * 100), 100), Fix.Ratio((int)(place.Z * 100), 100), 0);
        List<CollideConfig_Fix>? obstacles = map.GetAllCols(s_point);
        for (int i = 0; i < obstacles?.Count; i++)
        {
            if (map.CheckColCfg(s_point, obstacles[i])) return obstacles[i].f_heightClimb.toFloat();
        }
        TerInfo ground = map.GetPosTerrain(s_point.x, s_point.z, aboveCol: false);
        return ground.type switch
        {
            AreaTerrainType.Water => TerrainParam.WaterLevel,
            AreaTerrainType.Bridge => ground.body!.heightY.toFloat(),
            _ => ground.grid?.height_fix.toFloat() ?? 0,
        };
    }
}
