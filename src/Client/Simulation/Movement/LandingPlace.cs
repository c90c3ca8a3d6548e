namespace Game;

/// <summary>Determines the state and height of an object after landing.</summary>
public static class LandingPlace
{
    /// <summary>Returns the state that an object enters when it lands on this terrain.</summary>
    /// <param name="height">The object's own height, which determines how deep it sinks into water.</param>
    /// <param name="y">Set to the object's y position after landing. Unchanged if the terrain defines no height.</param>
    /// <returns>Water, Bridge or HighLand, or Empty for all other terrain.</returns>
    public static StateType On(TerInfo ground, Fix height, ref Fix y)
    {
        if (ground.body is { } body)
        {
            switch (ground.type)
            {
                case AreaTerrainType.Water:
                    y = height * LogicConst.g_flopBili;
                    return StateType.Water;
                case AreaTerrainType.Bridge:
                    y = body.heightY;
                    return StateType.Bridge;
                case AreaTerrainType.HighLand:
                    y = body.f_heightClimb;
                    return StateType.HighLand;
            }
        }
        if (ground.grid != null) y = ground.grid.height_fix;
        return StateType.Empty;
    }

    /// <summary>Starts the state that <see cref="On"/> has returned.</summary>
    /// <param name="body">The water, bridge or high land that the object has landed on.</param>
    public static void Enter(WorldObjectModel model, StateType state, CollideConfig_Fix? body)
    {
        if (body == null) return;
        switch (state)
        {
            case StateType.HighLand: model.EnterHighLand(body); break;
            case StateType.Water: model.EnterWater(body); break;
            case StateType.Bridge: model.EnterBridge(body); break;
        }
    }
}
