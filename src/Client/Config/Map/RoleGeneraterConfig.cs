namespace Game;

/// <summary>Where a role begins the battle.</summary>
public class RoleGeneraterConfig : BaseConfig
{
    public int teamID;
    public int roleID;

    public RoleGeneraterConfig() => MakeDefault();

    public void MakeDefault()
    {
        teamID = 0;
        roleID = -1;
    }
}

public sealed class RoleGeneraterConfig_Fix(RoleGeneraterConfig rgc) : BaseConfig_Fix(rgc)
{
    public readonly RoleGeneraterConfig rgc = rgc;
}
