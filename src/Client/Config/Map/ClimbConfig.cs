namespace Game;

public enum ClimbAreaType
{
    Climb = 0,

    /// <summary>Roles can only land in the area, not jump from it.</summary>
    Fall = 1,
}

public enum ClimbType
{
    Flat = 0,
    Up = 1,
}

/// <summary>
/// A climb area. Roles can jump from it to the centre of another climb area, its target. Areas of the type <see cref="ClimbAreaType.Fall"/>
/// are only for landing.
/// </summary>
public class ClimbConfig : BaseConfig
{
    public ClimbAreaType climbAreaType;
    public ClimbType climbType;
    public int climbTargetID;

    /// <summary>ID of the obstacle to climb over, or 0 if there is none.</summary>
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

    // The climb area and the obstacle with the IDs climbTargetID and linkCollideID. Looked up when the map is built.
    public ClimbConfig_Fix? climb_Target;
    public CollideConfig_Fix? link_Collide;
}
