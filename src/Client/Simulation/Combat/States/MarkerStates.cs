namespace Game;

// These do nothing by themselves. They are seen, and rules ask for them by name.

/// <summary>Burnt.</summary>
public sealed class EffectScorchState() : BaseEffectState(EffectStateType.EffectScorchState);

/// <summary>Frozen, or turned to stone.</summary>
public sealed class EffectFreezeState() : BaseEffectState(EffectStateType.EffectFreezeState)
{
    public new EffectFreezeStateMeta MetaEffectState => (EffectFreezeStateMeta)base.MetaEffectState;
}

/// <summary>Flattened.</summary>
public sealed class EffectFlatState() : BaseEffectState(EffectStateType.EffectFlatState);
