namespace Game;

// States without an effect of their own, other than visual ones. Conditions and filters check for them.

/// <summary>Others can't see or target the role. If there are several such states, the first one that ends makes the role visible again.</summary>
public sealed class EffectInvisibleState() : BaseEffectState(EffectStateType.EffectInvisibleState)
{
    protected override void Change(bool isHeld) => owner.view.Try(isHeld, static (view, isHeld) => view.SetInvisible(isHeld));
}

public sealed class EffectScorchState() : BaseEffectState(EffectStateType.EffectScorchState);

/// <summary>Frozen or petrified.</summary>
public sealed class EffectFreezeState() : BaseEffectState(EffectStateType.EffectFreezeState)
{
    public new EffectFreezeStateMeta MetaEffectState => (EffectFreezeStateMeta)base.MetaEffectState;
}

public sealed class EffectFlatState() : BaseEffectState(EffectStateType.EffectFlatState);
