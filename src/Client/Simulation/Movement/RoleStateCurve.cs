namespace Game;

/// <summary>
/// The state of a role that flies through the air, for example during a jump. When the role lands, it switches to the state that matches
/// the terrain, such as the water state.
/// </summary>
public sealed class RoleStateCurve : WorldObjectStateCurve
{
    public override void callBackCurve()
    {
        // The role may have landed partly inside an obstacle. CheckStrength makes sure that it is pushed out through the nearest side.
        // Otherwise, the side would depend on the steering direction, which is meaningless after a flight.
        if (model.collision != null) model.collision.CheckStrength = true;
        Leave(model.terrainInfo);
        LandingPlace.Enter(model, endStateType, endTerInfo.body);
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
