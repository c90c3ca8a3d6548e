namespace Game;

/// <summary>
/// This state is active while an object stands on raised ground, such as the top of a climbable obstacle. An object that walks over the
/// edge falls.
/// </summary>
public class WorldObjectStateHighLand : WorldObjectStateCollision
{
    private readonly AfterAction _cbExitHighLand;
    private readonly PosInfo _centre = new();

    public WorldObjectStateHighLand() : base(StateType.HighLand) => _cbExitHighLand = cb_exitHighLand;

    public override void Simulate()
    {
        if (body is not { } area || model.HasState(StateType.Curve)) return;
        // A script may have moved the object, or stopped its jump next to the high land.
        if (!IsOn(area))
        {
            model.ExitHighLand();
            return;
        }
        if (!IsLeaving(area, out FixVec3 aim)) return;
        if (model.HasState(StateType.Fly))
        {
            // A flying object leaves the high land without falling to the ground.
            model.ExitHighLand();
            return;
        }
        TerInfo ground = GameLogic.s_collision.GetPosTerrain(aim.x, aim.z, true);
        if (ground is { type: AreaTerrainType.HighLand, body: { } next }) aim.y = next.f_heightClimb;
        else if (ground.grid is { } grid) aim.y = grid.height_fix;
        exitHighLand(model.coord, aim);
    }

    private bool IsOn(CollideConfig_Fix area)
    {
        // The smallest radius, so that the edge counts as high land.
        _centre.Set(model.coord.x, model.coord.z, Fix.Epsilon);
        return GameLogic.s_collision.CheckBaseCfg(_centre, area, area.cc.gridAreaType);
    }

    /// <param name="aim">Receives the landing point, which is next to the high land. Its Y value isn't set yet.</param>
    private bool IsLeaving(CollideConfig_Fix area, out FixVec3 aim)
    {
        Fix radius = model.IsScaleEnable() ? model.MaxRadius : model.RealRadius;
        CollisionManager map = GameLogic.s_collision;
        aim = FixVec3.Zero;
        if (area.cc.gridAreaType == AreaShapeType.Rect)
        {
            if (map.GetRectPoint(area, 0, model.coord, model.nextCoord, out int dir, false) is not { } edge) return false;
            aim = new(edge.x, 0, edge.z);
            switch (dir)
            {
                case 1: aim.x = area.x - area.w - radius; break;
                case 2: aim.x = area.x + area.w + radius; break;
                case 3: aim.z = area.z - area.h - radius; break;
                case 4: aim.z = area.z + area.h + radius; break;
            }
            return true;
        }
        if (area.cc.gridAreaType != AreaShapeType.Sphere) return false;

        if (map.GetCirclePoint(area, area.r, model.coord, model.nextCoord) is not { } rim) return false;
        Fix dx = area.x - rim.x, dz = area.z - rim.z;
        Fix length = FixMath.Sqrt(dx * dx + dz * dz);
        Fix away = radius + area.r + LogicConst.g_jumpRaw;
        aim = new(area.x + (0 - dx) / length * away, 0, area.z + (0 - dz) / length * away);
        return true;
    }

    public void exitHighLand(FixVec3 srcPos, FixVec3 aimPos)
    {
        // End any dash before taking the shared CurveMoveParam. The dash's callbacks may start another movement, which would overwrite it.
        WorldObjectStateShift? shift = model.GetShiftState();
        shift?.Complete();

        CurveMoveParam param = MoveParamManager.GetCurveMoveParam(CurveLineType.Flop, srcPos, aimPos, 6, _cbExitHighLand);
        if (shift != null) param.animEffectType = AnimationEffectType.HitBack;
        param.isDown = true;
        param.isFog = true;
        model.StartCurve(param);
    }

    public void cb_exitHighLand()
    {
        // The object may have landed on other high land or in water.
        if (model.terrainInfo is { type: AreaTerrainType.HighLand, body: { } next })
        {
            model.EnterHighLand(next);
            return;
        }
        model.ExitHighLand();
        if (model.terrainInfo is { type: AreaTerrainType.Water, body: { } water }) model.EnterWater(water);
    }
}
