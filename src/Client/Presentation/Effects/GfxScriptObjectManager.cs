using System.Collections.Generic;

namespace Game;

/// <summary>Knows which effects belong to which looks.</summary>
public static class GfxScriptObjectManager
{
    /// <summary>Names the files of a role's effects.</summary>
    public static void LoadRes_RoleGSO(Dictionary<string, int> mapNames, string name) { }

    /// <summary>Names the files of a bullet's effects.</summary>
    public static void LoadRes_BulletGSO(Dictionary<string, int> mapNames, string name) { }
}
