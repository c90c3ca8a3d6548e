namespace Game;

/// <summary>Increases or decreases one of the role's attributes. The changes of several such states add up.</summary>
public sealed class EffectAttributeState() : BaseEffectState(EffectStateType.EffectAttributeState)
{
    public new EffectAttributeStateMeta MetaEffectState => (EffectAttributeStateMeta)base.MetaEffectState;

    protected override void Change(bool isHeld) =>
        RoleAttribute.Find(MetaEffectState.attr)?.Add(owner.model, isHeld ? MetaEffectState.value : -MetaEffectState.value);
}
