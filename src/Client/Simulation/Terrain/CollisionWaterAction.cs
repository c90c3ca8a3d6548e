namespace Game;

/// <summary>Handles a role that reaches the shore: it stops there or jumps into the water.</summary>
public sealed class CollisionWaterAction : CollisionAction
{
    private readonly AfterAction _cbEnterWater;

    /// <summary>Whether the map has any water.</summary>
    public bool bNeedCheckWater;

    /// <summary>Whether roles jump into the water. Otherwise they stop at the shore.</summary>
    public bool bDirectInWater;

    private CollideConfig_Fix? _callbackCol;

    public CollisionWaterAction() => _cbEnterWater = cb_enterWater;

    /// <returns>True if the role jumps into the water. Otherwise, it can still enter other terrain at the shore, such as a hole.</returns>
    public bool CheckEnterWater(CollideConfig_Fix? cc)
    {
        if (model.GetWaterState() is { } state)
        {
            if (cc == null) model.ExitWater(state.body);
            return false;
        }
        if (cc == null || !bDirectInWater) return false;

        // Use wantedCoord here, because the collision check has already moved nextCoord back to the shore.
        FixVec3 aim = collision.wantedCoord;
        if (manager.GetPosTerrain(aim.x, aim.z, false) is not { type: AreaTerrainType.Water, body: { } water }) return false;
        enterWater(model.coord, aim, water);
        return true;
    }

    public void enterWater(FixVec3 srcPos, FixVec3 aimPos, CollideConfig_Fix col)
    {
        CurveMoveParam param = MoveParamManager.GetCurveMoveParam(CurveLineType.Flop, srcPos, aimPos, 10, _cbEnterWater);
        if (!model.StartCurve(param)) return;
        _callbackCol = col;
        collision.ClearGrass();
    }

    public void cb_enterWater()
    {
        if (_callbackCol is { } col) model.EnterWater(col);
        _callbackCol = null;
    }
}
