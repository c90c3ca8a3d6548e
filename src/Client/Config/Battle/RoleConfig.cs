using System.Collections.Generic;

namespace Game;

/// <summary>The players' roles in the current battle.</summary>
public sealed class RoleConfig
{
    public List<RoleItemConfig> listRoleItems = [];

    public void Clear() => listRoleItems.Clear();
}

/// <summary>The bots' roles in the current battle.</summary>
public sealed class AIConfig
{
    public List<RoleItemConfig> listRoleItems = [];

    public void Clear() => listRoleItems.Clear();
}
