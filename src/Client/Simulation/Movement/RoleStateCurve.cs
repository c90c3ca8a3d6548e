namespace Game;

/// <summary>A role's flight. At its end it is in what it landed on, and no longer in what it left.</summary>
public sealed class RoleStateCurve : WorldObjectStateCurve
{
    public override void callBackCurve()
    {
        // It may have come down too close to an obstacle. On its way out, its steering doesn't tell on which side it stands.
        if (model.collision != null) model.collision.CheckStrength = true;
        Leave(model.terrainInfo);
        if (endTerInfo.body is not { } body) return;
        switch (endStateType)
        {
            case StateType.HighLand: model.EnterHighLand(body); break;
            case StateType.Water: model.EnterWater(body); break;
            case StateType.Bridge: model.EnterBridge(body); break;
        }
    }

    private void Leave(TerInfo ground)
    {
        if (model.GetHighLandState() != null)
        {
            if (ground is { type: AreaTerrainType.HighLand, body: { } rock }) model.EnterHighLand(rock);
            else model.ExitHighLand();
        }
        if (model.GetWaterState() is { } water)
        {
            if (ground is { type: AreaTerrainType.Water, body: { } next } && !model.HasState(StateType.Fly)) model.EnterWater(next);
            else model.ExitWater(water.body);
        }
    }
}
