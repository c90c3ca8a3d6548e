namespace Game;

/// <summary>The role is locked on to a target. The lock ends when the target dies, hides in grass or is too far away.</summary>
public sealed class RoleStateLockTarget : WorldObjectStateLockTarget
{
    public new RoleModel? self => (RoleModel?)base.self;
    public new RoleModel? lockTarget => (RoleModel?)base.lockTarget;

    public override void Simulate()
    {
        if (self is { } seer && lockTarget is { } target && !IsSeen(seer, target)) seer.EndLockTarget();
    }

    private static bool IsSeen(RoleModel self, RoleModel target)
    {
        if (!target.Alive || target.HasState(StateType.Grass)) return false;
        Fix dx = self.coord.x - target.coord.x, dz = self.coord.z - target.coord.z;
        return dx * dx + dz * dz <= self.meta.vision * self.meta.vision;
    }

    /// <summary>Ends this role's lock-on, then those of all roles that target it, and so on recursively.</summary>
    public override void Leave()
    {
        base.Leave();
        RoleManager roles = GameLogic.s_roles;
        for (int i = 0; i < roles.Count(); i++)
        {
            RoleModel other = roles.GetByIndex(i)!.model;
            if (other.lockTargetState.lockTarget == model) other.RemoveLockTargetState();
        }
    }
}
