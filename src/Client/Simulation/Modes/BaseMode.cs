using System.Collections.Generic;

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
}
