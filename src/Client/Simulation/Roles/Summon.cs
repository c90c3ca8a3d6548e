using System.Collections.Generic;

namespace Game;

/// <summary>A creature that a role calls.</summary>
public partial class Summon : Role
{
    /// <summary>Whose it is.</summary>
    public Role? triggerRole;

    /// <summary>Names the files that a creature of that kind needs.</summary>
    public static void LoadRes(Dictionary<string, int> mapNames, RoleItemConfig item) { }
}
