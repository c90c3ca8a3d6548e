namespace Game;

/// <summary>
/// Base class for states that take control of a role's movement away from its player. The role also can't use skills, eat food or collect
/// stars.
/// </summary>
public abstract class SteeredState(EffectStateType type) : BaseEffectState(type)
{
    internal override bool PreventsSkills => true;

    protected override void Change(bool isHeld) => owner.model.Hold(isHeld, Gate.Joystick, Gate.Food, Gate.Star, Gate.Skill);
}

/// <summary>Confused: the role walks in random directions.</summary>
public sealed class EffectChaosState() : SteeredState(EffectStateType.EffectChaosState)
{
    /// <summary>Logic frames until the next change of direction.</summary>
    public int randomDirCounter;
    public int randomAngle = -1;

    public override void OnAdd()
    {
        base.OnAdd();
        randomDirCounter = 0;
        randomAngle = -1;
    }

    // The angle must be set in this method, which runs after the role's direction has been reset and before the role moves.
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
/// Charmed: the role always faces the caster and usually stands still. If another state, such as fear, forces it to walk, it walks toward
/// the caster.
/// </summary>
public sealed class EffectFascinatedState() : SteeredState(EffectStateType.EffectFascinatedState)
{
    public override void Simulate()
    {
        base.Simulate();
        if (owner == null) return;
        FixVec3 offset = TriggerRole.model.Coord - owner.model.Coord;
        owner.model.Angle = MathUtil.FAtan2(offset.z, offset.x);
    }
}

/// <summary>
/// The role is afraid: it can't use skills or pick up tools. It also can't stop walking, unless the configuration allows it.
/// </summary>
public sealed class EffectFearState() : BaseEffectState(EffectStateType.EffectFearState)
{
    public new EffectFearStateMeta MetaEffectState => (EffectFearStateMeta)base.MetaEffectState;
    internal override bool PreventsSkills => true;

    protected override void Change(bool isHeld)
    {
        RoleModel model = owner.model;
        model.Hold(isHeld, Gate.Skill, Gate.Tool);
        if (MetaEffectState.canStop) return;
        model.Hold(isHeld, Gate.ResetAngle);
        if (isHeld) model.Angle = model.Facing2Angle();
    }
}
