/*
 * Starts squashing on the role's model with the configured duration when added, and stops it on
 * removal, even if that duration hasn't run out.
 */
namespace Game;

/// <summary>It flattens the grass that it crosses.</summary>
public sealed class EffectSquashState() : BaseEffectState(EffectStateType.EffectSquashState)
{
    public new EffectSquashStateMeta MetaEffectState => (EffectSquashStateMeta)base.MetaEffectState;

    public override void OnAdd()
    {
        base.OnAdd();
        owner.model.StartSquash(MetaEffectState.squashDuration);
    }

    public override void OnRemove()
    {
        base.OnRemove();
        owner.model.StopSquash();
    }
}
