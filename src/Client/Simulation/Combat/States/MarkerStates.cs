namespace Game;

// States that don't restrict what a role can do. They change how it looks, or how skills treat it.

/// <summary>
/// Hides the role from other players and bots, and from actions and bullets that choose their own target. If the role has several such
/// states, other players see it again when the first of them ends.
/// </summary>
public sealed class EffectInvisibleState() : BaseEffectState(EffectStateType.EffectInvisibleState)
{
    protected override void Change(bool isHeld) => owner.view.Try(isHeld, static (view, isHeld) => view.SetInvisible(isHeld));
}

public sealed class EffectScorchState() : BaseEffectState(EffectStateType.EffectScorchState);

/// <summary>Makes the role look frozen or petrified, but doesn't prevent it from acting.</summary>
public sealed class EffectFreezeState() : BaseEffectState(EffectStateType.EffectFreezeState)
{
    public new EffectFreezeStateMeta MetaEffectState => (EffectFreezeStateMeta)base.MetaEffectState;
}

public sealed class EffectFlatState() : BaseEffectState(EffectStateType.EffectFlatState);
