namespace Game;

/// <summary>States of some tags can't be laid on it. The first of several to end takes its tags along.</summary>
public sealed class EffectImmuneState() : BaseEffectState(EffectStateType.EffectImmuneState)
{
    public new EffectImmuneStateMeta MetaEffectState => (EffectImmuneStateMeta)base.MetaEffectState;

    public override void OnAdd()
    {
        base.OnAdd();
        foreach (string tag in MetaEffectState.listStateTags) owner.model.mapImmuneStateTags[tag] = tag;
    }

    public override void OnRemove()
    {
        base.OnRemove();
        foreach (string tag in MetaEffectState.listStateTags) owner.model.mapImmuneStateTags.Remove(tag);
    }
}
