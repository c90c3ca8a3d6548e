namespace Game;

/// <summary>A role at the shore: water stops it, or it jumps in.</summary>
public sealed class CollisionWaterAction : CollisionAction
{
    private readonly AfterAction _cbEnterWater;

    /// <summary>The map has any.</summary>
    public bool bNeedCheckWater;

    /// <summary>It jumps in.</summary>
    public bool bDirectInWater;

    private CollideConfig_Fix? _callbackCol;

    public CollisionWaterAction() => _cbEnterWater = cb_enterWater;

    /// <returns>True at the shore, even when it stops there.</returns>
    public bool CheckEnterWater(CollideConfig_Fix? cc)
    {
        if (model.GetWaterState() is { } state)
        {
            if (cc == null) model.ExitWater(state.body);
            return false;
        }
        if (cc == null) return false;

        // The shore has already held it back, so what counts is where it wanted to be.
        FixVec3 aim = collision.wantedCoord;
        if (bDirectInWater && manager.GetPosTerrain(aim.x, aim.z, false) is { type: AreaTerrainType.Water, body: { } water })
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
