using System.Collections.Generic;

namespace Game;

/// <summary>A creature that belongs to nobody.</summary>
public partial class Neutral : Role
{
    /// <summary>Names the files that a creature of that kind needs.</summary>
    public static void LoadRes(Dictionary<string, int> mapNames, RoleItemConfig item) => LoadResByMeta(mapNames, item.metaSkin, false);
}
