namespace Game;

public enum ClimbAreaType
{
    Climb = 0,

    /// <summary>Only a place to land.</summary>
    Fall = 1,
}

public enum ClimbType
{
    Flat = 0,
    Up = 1,
}

/// <summary>An area from which a role can leap to the centre of another one.</summary>
public class ClimbConfig : BaseConfig
{
    public ClimbAreaType climbAreaType;
    public ClimbType climbType;
    public int climbTargetID;

    /// <summary>The obstacle that is climbed over, or 0.</summary>
    public int linkCollideID;

    public void MakeDefault()
    {
        climbAreaType = ClimbAreaType.Climb;
        climbType = ClimbType.Flat;
        climbTargetID = 0;
        linkCollideID = 0;
    }
}

public sealed class ClimbConfig_Fix(ClimbConfig cc) : BaseConfig_Fix(cc)
{
    public readonly ClimbConfig cc = cc;

    // Set when the map is built, once all records are there.
    public ClimbConfig_Fix? climb_Target;
    public CollideConfig_Fix? link_Collide;
}
