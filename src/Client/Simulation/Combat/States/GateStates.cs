namespace Game;

// States that take something from their role, and nothing else.

/// <summary>Rooted: it can neither walk nor pick anything up, but turn and fight.</summary>
public sealed class EffectMoveLockState() : BaseEffectState(EffectStateType.EffectMoveLockState)
{
    protected override void Change(bool isHeld) => owner.model.Hold(isHeld, Gate.Move, Gate.Food, Gate.Star);
}

/// <summary>Too tired for skills.</summary>
public sealed class EffectTiredState() : BaseEffectState(EffectStateType.EffectTiredState)
{
    protected override void Change(bool isHeld) => owner.model.Hold(isHeld, Gate.Skill);
}

/// <summary>The skills of others don't reach it.</summary>
public sealed class EffectInvincibleState() : BaseEffectState(EffectStateType.EffectInvincibleState)
{
    protected override void Change(bool isHeld) => owner.model.Hold(isHeld, Gate.Invincible);
}

/// <summary>Nothing interrupts it: no stun, no sleep, no animation of another's skill.</summary>
public sealed class EffectNoInterruptState() : BaseEffectState(EffectStateType.EffectNoInterruptState)
{
    protected override void Change(bool isHeld) => owner.model.Hold(isHeld, Gate.NoInterrupt);
}

/// <summary>It flattens the grass that it crosses.</summary>
public sealed class EffectSquashState() : BaseEffectState(EffectStateType.EffectSquashState)
{
    public new EffectSquashStateMeta MetaEffectState => (EffectSquashStateMeta)base.MetaEffectState;

    protected override void Change(bool isHeld)
    {
        if (isHeld) owner.model.StartSquash(MetaEffectState.squashDuration);
        else owner.model.StopSquash();
    }
}
