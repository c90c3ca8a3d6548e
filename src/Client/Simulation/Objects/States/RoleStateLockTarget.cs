namespace Game;

/// <summary>A role has another one in its sights, until that one dies, hides in grass or gets too far away.</summary>
public sealed class RoleStateLockTarget : WorldObjectStateLockTarget
{
    public new RoleModel? self;
    public new RoleModel? lockTarget;

    public override void Init(WorldObjectModel self, WorldObjectModel target)
    {
        base.Init(self, target);
        this.self = (RoleModel)self;
        lockTarget = (RoleModel)target;
    }

    public override void Reset()
    {
        base.Reset();
        self = null;
        lockTarget = null;
    }

    public override void Simulate()
    {
        if (self == null || lockTarget == null || IsSeen(self, lockTarget)) return;
        self.EndLockTarget();
    }

    private static bool IsSeen(RoleModel self, RoleModel target)
    {
        if (!target.Alive || target.HasState(StateType.Grass)) return false;
        Fix dx = self.coord.x - target.coord.x, dz = self.coord.z - target.coord.z;
        return dx * dx + dz * dz <= self.meta.vision * self.meta.vision;
    }
}
