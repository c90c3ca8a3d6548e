namespace Game;

/// <summary>The types of a role's reusable event contexts. Each role has one of each.</summary>
public enum RoleMsgContextType
{
    RoleCommon = 0,
    RoleHP = 1,
    RoleEnergy = 2,
    Count = 3,
}
