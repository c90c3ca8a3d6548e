namespace Game;

/// <summary>Makes one strength of the role greater or less. Several add up and end in any order.</summary>
public sealed class EffectAttributeState() : BaseEffectState(EffectStateType.EffectAttributeState)
{
    public new EffectAttributeStateMeta MetaEffectState => (EffectAttributeStateMeta)base.MetaEffectState;

    public override void OnAdd()
    {
        base.OnAdd();
        RoleAttribute.Find(MetaEffectState.attr)?.Add(owner.model, MetaEffectState.value);
    }

    public override void OnRemove()
    {
        base.OnRemove();
        RoleAttribute.Find(MetaEffectState.attr)?.Add(owner.model, -MetaEffectState.value);
    }
}
