namespace Game;

// States that steer their role, or keep its player from stopping it.

/// <summary>Something else steers it, and it can do nothing but walk.</summary>
public abstract class SteeredState(EffectStateType type) : BaseEffectState(type)
{
    protected override void Change(bool isHeld) => owner.model.Hold(isHeld, Gate.Joystick, Gate.Food, Gate.Star, Gate.Skill);
}

/// <summary>Confused: it wanders about at random.</summary>
public sealed class EffectChaosState() : SteeredState(EffectStateType.EffectChaosState)
{
    /// <summary>Frames until it turns again.</summary>
    public int randomDirCounter;
    public int randomAngle = -1;

    public override void OnAdd()
    {
        base.OnAdd();
        randomDirCounter = 0;
        randomAngle = -1;
    }

    // After the role has let go of its steering, and before it moves.
    public override void BeforeSimulate()
    {
        if (randomDirCounter <= 0)
        {
            randomDirCounter = MathUtil.Random(1, 15, RandomType.Skill_EChaosState_Counter, WorldObjectType.Role, owner.id);
            randomAngle = MathUtil.Random(1, 360, RandomType.Skill_EChaosState_Angle, WorldObjectType.Role, owner.id);
        }
        else randomDirCounter--;
        owner.model.Angle = randomAngle;
    }
}

/// <summary>
/// Fascinated by whoever laid it: it turns toward that role. It also walks there when something keeps it from letting go
/// of its steering, as fear does.
/// </summary>
public sealed class EffectFascinatedState() : SteeredState(EffectStateType.EffectFascinatedState)
{
    public override void Simulate()
    {
        base.Simulate();
        if (owner == null) return;
        FixVec3 way = TriggerRole.model.Coord - owner.model.Coord;
        owner.model.Angle = MathUtil.FAtan2(way.z, way.x);
    }
}

/// <summary>Afraid: it runs on, and only a row that allows it lets it stop.</summary>
public sealed class EffectFearState() : BaseEffectState(EffectStateType.EffectFearState)
{
    public new EffectFearStateMeta MetaEffectState => (EffectFearStateMeta)base.MetaEffectState;

    protected override void Change(bool isHeld)
    {
        RoleModel model = owner.model;
        model.Hold(isHeld, Gate.Skill, Gate.Tool);
        if (MetaEffectState.canStop) return;
        model.Hold(isHeld, Gate.ResetAngle);
        if (isHeld) model.Angle = model.Facing2Angle();
    }
}
