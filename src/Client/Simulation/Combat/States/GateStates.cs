namespace Game;

// States with a single purpose: to restrict or protect a role, or to give it an ability.

/// <summary>Rooted: the role can't walk or pick anything up, but it can turn and use skills.</summary>
public sealed class EffectMoveLockState() : BaseEffectState(EffectStateType.EffectMoveLockState)
{
    protected override void Change(bool isHeld) => owner.model.Hold(isHeld, Gate.Move, Gate.Food, Gate.Star);
}

/// <summary>Silenced: the role can't use skills.</summary>
public sealed class EffectTiredState() : BaseEffectState(EffectStateType.EffectTiredState)
{
    protected override void Change(bool isHeld) => owner.model.Hold(isHeld, Gate.Skill);
}

/// <summary>Other roles' skills can't hit the role.</summary>
public sealed class EffectInvincibleState() : BaseEffectState(EffectStateType.EffectInvincibleState)
{
    protected override void Change(bool isHeld) => owner.model.Hold(isHeld, Gate.Invincible);
}

/// <summary>The role can't be interrupted by stuns, sleep or the animations of other roles' skills.</summary>
public sealed class EffectNoInterruptState() : BaseEffectState(EffectStateType.EffectNoInterruptState)
{
    protected override void Change(bool isHeld) => owner.model.Hold(isHeld, Gate.NoInterrupt);
}

/// <summary>The role flattens the grass it walks through.</summary>
public sealed class EffectSquashState() : BaseEffectState(EffectStateType.EffectSquashState)
{
    public new EffectSquashStateMeta MetaEffectState => (EffectSquashStateMeta)base.MetaEffectState;

    protected override void Change(bool isHeld)
    {
        if (isHeld) owner.model.StartSquash(MetaEffectState.squashDuration);
        else owner.model.StopSquash();
    }
}
