namespace Game;

/// <summary>Makes one strength of the role greater or less. Several add up and end in any order.</summary>
public sealed class EffectAttributeState() : BaseEffectState(EffectStateType.EffectAttributeState)
{
    public new EffectAttributeStateMeta MetaEffectState => (EffectAttributeStateMeta)base.MetaEffectState;

    protected override void Change(bool isHeld) =>
        RoleAttribute.Find(MetaEffectState.attr)?.Add(owner.model, isHeld ? MetaEffectState.value : -MetaEffectState.value);
}
