namespace Game;

/// <summary>A role's spawn point at the start of the battle.</summary>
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
