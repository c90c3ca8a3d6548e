namespace Game;

/// <summary>Increases or decreases one of the role's attributes. Several such states add up, and may end in any order.</summary>
public sealed class EffectAttributeState() : BaseEffectState(EffectStateType.EffectAttributeState)
{
    public new EffectAttributeStateMeta MetaEffectState => (EffectAttributeStateMeta)base.MetaEffectState;

    protected override void Change(bool isHeld) =>
        RoleAttribute.Find(MetaEffectState.attr)?.Add(owner.model, isHeld ? MetaEffectState.value : -MetaEffectState.value);
}
