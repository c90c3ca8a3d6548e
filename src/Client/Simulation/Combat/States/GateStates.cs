namespace Game;

// This file contains simple states that restrict or protect a role, or give it an ability.

/// <summary>Rooted: the role can't walk, eat food or collect stars, but it can turn and use skills.</summary>
public sealed class EffectMoveLockState() : BaseEffectState(EffectStateType.EffectMoveLockState)
{
    protected override void Change(bool isHeld) => owner.model.Hold(isHeld, Gate.Move, Gate.Food, Gate.Star);
}

/// <summary>Silenced: the role can't use skills.</summary>
public sealed class EffectTiredState() : BaseEffectState(EffectStateType.EffectTiredState)
{
    internal override bool PreventsSkills => true;

    protected override void Change(bool isHeld) => owner.model.Hold(isHeld, Gate.Skill);
}

/// <summary>Invincible: other roles' skills can't hit the role.</summary>
public sealed class EffectInvincibleState() : BaseEffectState(EffectStateType.EffectInvincibleState)
{
    protected override void Change(bool isHeld) => owner.model.Hold(isHeld, Gate.Invincible);
}

/// <summary>Protects the role from interruption: other roles' skills can't stun it, put it to sleep or push it away.</summary>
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
