namespace Game;

/// <summary>What an object comes into where it lands, and how high it stands there.</summary>
public static class LandingPlace
{
    /// <param name="height">The object's own.</param>
    /// <param name="y">Kept when the ground has no height.</param>
    /// <returns>Water, a bridge or high land, else nothing.</returns>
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
