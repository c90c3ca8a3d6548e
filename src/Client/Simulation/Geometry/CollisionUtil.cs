namespace Game;

/// <summary>Questions about places and objects that need no map.</summary>
public static partial class CollisionUtil
{
    /// <summary>Whether a point lies on the map; x and z are the nearest that do.</summary>
    public static bool CheckBorder(FixVec3 coord, out Fix x, out Fix z)
    {
        bool inX = Keep(coord.x, TerrainParam.s_gridLenXFix, TerrainParam.s_borderMin_X, TerrainParam.s_borderMax_X, out x);
        bool inZ = Keep(coord.z, TerrainParam.s_gridLenZFix, TerrainParam.s_borderMin_Z, TerrainParam.s_borderMax_Z, out z);
        return inX && inZ;
    }

    private static bool Keep(Fix value, Fix length, Fix min, Fix max, out Fix kept)
    {
        kept = value < 0 ? min : value > length ? max : value;
        return value >= 0 && value <= length;
    }
}
