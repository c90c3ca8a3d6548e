using System.Collections.Generic;
using QVEngine.LuaType;

namespace Game;

/// <summary>What the battle is about.</summary>
public partial class BaseMode
{
    public virtual bool IsTimeUp() => false;
    public virtual void BeforeSimulate() { }
    public virtual void Simulate() { }
    public virtual void AfterSimulate() { }
    public virtual void RoleStartDeadHandler(Role role) { }
    public virtual void RoleEndDeadHandler(Role role) { }
    public virtual void updateStarCount(int roleId) { }
    public virtual List<int>? GetSkillToolIDs() => null;
    public virtual PoisonManager? GetPoisionManager() => null;

    /// <summary>Whoever is hurt in the grass is seen there for a while.</summary>
    public virtual void RoleDamageHPHandler(ObjectDictionary data)
    {
        if (!data.TryGetInt(EventKey.RoleID, out int id) || GameLogic.s_roles.Get(id) is not { } role) return;
        role.model.GetGrassState()?.SetVisibleFromAttack(true);
        roleDamageHP(data, role);
    }

    protected virtual void roleDamageHP(ObjectDictionary data, Role role) { }

    public virtual void RoleStarCommitHandler(Role role, ObjectDictionary data) { }
    public virtual void RoleUseStarSkillHandler(Role role, ObjectDictionary data) { }

    /// <summary>The time is up, but nobody has won.</summary>
    public virtual void MatchStartExtraHandler() { }
}
