namespace Game;

/// <summary>Determines the state and height of an object after landing.</summary>
public static class LandingPlace
{
    /// <param name="height">The height of the object itself. It decides how deep the object sinks into water.</param>
    /// <param name="y">Set to the object's y position after landing. Unchanged if the terrain defines no height.</param>
    /// <returns>Water, Bridge or HighLand, otherwise Empty.</returns>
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
}
