namespace Game;

/// <summary>The types of reusable event contexts. Each role has one context of each type.</summary>
public enum RoleMsgContextType
{
    RoleCommon = 0,
    RoleHP = 1,
    RoleEnergy = 2,
    Count = 3,
}
