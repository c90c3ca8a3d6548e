namespace Game;

/// <summary>A role has one context for each of these, which all senders of its events share.</summary>
public enum RoleMsgContextType
{
    RoleCommon = 0,
    RoleHP = 1,
    RoleEnergy = 2,
    Count = 3,
}
