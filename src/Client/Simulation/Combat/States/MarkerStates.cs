namespace Game;

// States that are only seen. Rules ask for them by name.

/// <summary>Nobody sees it or takes aim at it. The first of several to end makes its picture visible again.</summary>
public sealed class EffectInvisibleState() : BaseEffectState(EffectStateType.EffectInvisibleState)
{
    protected override void Change(bool isHeld) => owner.view.Try(isHeld, static (view, isHeld) => view.SetInvisible(isHeld));
}

/// <summary>Burnt.</summary>
public sealed class EffectScorchState() : BaseEffectState(EffectStateType.EffectScorchState);

/// <summary>Frozen, or turned to stone.</summary>
public sealed class EffectFreezeState() : BaseEffectState(EffectStateType.EffectFreezeState)
{
    public new EffectFreezeStateMeta MetaEffectState => (EffectFreezeStateMeta)base.MetaEffectState;
}

/// <summary>Flattened.</summary>
public sealed class EffectFlatState() : BaseEffectState(EffectStateType.EffectFlatState);
