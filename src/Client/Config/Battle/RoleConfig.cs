using System.Collections.Generic;

namespace Game;

/// <summary>The players.</summary>
public sealed class RoleConfig
{
    public List<RoleItemConfig> listRoleItems = [];

    public void Clear() => listRoleItems.Clear();
}

/// <summary>The bots.</summary>
public sealed class AIConfig
{
    public List<RoleItemConfig> listRoleItems = [];

    public void Clear() => listRoleItems.Clear();
}
